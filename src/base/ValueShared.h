// The records and lists behind Values. Only Value's own sources include this.
#pragma once

#include <span>

#include "base/Value.h"

namespace qv {

struct Value::Shared {
    struct Field {
        std::string key;
        Value value;
    };

    bool isRecord = false;
    std::vector<Field> fields;  // of a record
    std::vector<Value> rows;    // of a list

    std::size_t find(std::string_view key) const;  // fields.size() when absent
    void put(std::string_view key, Value value);   // new, or in place of the old one
    void erase(std::size_t place);

private:
    static constexpr std::size_t kIndexed = 32;  // larger records look their keys up in an index

    void buildIndex() const;
    std::size_t slotOf(std::string_view key) const;  // where it stands in the index, or the free slot for it

    mutable std::vector<std::uint32_t> index_;  // places + 1 by hash, 0 for free; empty until first searched
};

}  // namespace qv
