// What stands behind a Value. Only Value's own sources include this.
#pragma once

#include <unordered_map>

#include "base/Value.h"

namespace qv {

struct Value::Shared {
    enum class Kind { Bool, Whole, Real, Text, Record, List };
    struct Field {
        std::string key;
        Value value;
    };
    struct KeyHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view key) const { return std::hash<std::string_view>{}(key); }
    };
    using Index = std::unordered_map<std::string, std::size_t, KeyHash, std::equal_to<>>;
    static constexpr std::size_t kIndexed = 16;  // larger records look keys up in an index

    explicit Shared(Kind kind) : kind(kind) {}

    Kind kind;
    bool yes = false;
    std::int64_t whole = 0;
    double real = 0;
    std::string text;
    std::vector<Field> fields;
    std::vector<Value> rows;
    mutable Index index;  // empty until a large record is first searched

    std::size_t find(std::string_view key) const;  // fields.size() when absent
    void put(std::string_view key, Value value);
};

}  // namespace qv
