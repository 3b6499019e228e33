// Data from the server. A Value is a handle: copies mean the same record or list. What is read out of a constant one is
// constant too, so whoever changes a record says so where he takes it: `Value hero = …`.
// Reading never fails: what is absent reads as 0, "" or an absent Value. JSON null counts as absent.
// Records keep their keys in order of insertion; whole numbers stay exact; [] and {} pass for each other.
#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace qv {

class Value {
public:
    Value() noexcept;
    Value(const Value&);
    Value(Value&&) noexcept;
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;
    ~Value();
    Value(bool);
    Value(int);
    Value(std::int64_t);
    Value(std::size_t);
    Value(double);
    Value(const char*);
    Value(std::string);
    Value(std::string_view);
    Value(std::initializer_list<std::pair<const char*, Value>>);  // a record: {{"id", 7}, {"name", "…"}}
    static Value record(std::initializer_list<std::pair<const char*, Value>> = {});
    static Value list(std::vector<Value> = {});

    static std::optional<Value> parse(std::string_view json, std::string* error = nullptr);
    static constexpr std::string_view kTextAfterValue = "text after the value";  // begins the error of a sound value
    std::string json() const;

    bool present() const { return data_.index() != 0; }
    bool same(const Value& other) const;  // the very same record, or an equal scalar
    bool sameText(const Value&) const;    // 7 and "7"
    bool is(double) const;                // strictly this number
    bool isFalse() const;                 // strictly the JSON word false
    bool isNumber() const;
    bool isText() const;
    bool isRecord() const;  // an empty list passes
    bool isList() const;    // an empty record passes

    double num(double otherwise = 0) const;  // a number or a text that is one
    std::int64_t whole(std::int64_t otherwise = 0) const;
    int integer(int otherwise = 0) const;  // cut towards 0, within ±(2³¹ - 1): one less is still an int
    std::string text(std::string_view otherwise = "") const;  // 7 reads "7"

    const Value operator[](std::string_view key) const;
    Value operator[](std::string_view key);
    Value operator[](int) const = delete;    // rows of lists: at()
    const Value at(std::int64_t row) const;  // of a list; absent for any number that it does not have
    Value at(std::int64_t row);
    std::size_t size() const;
    std::vector<std::string> keys() const;

    // for (const Value& row : list.rows()): as it is at each step, so rows may come and go meanwhile.
    class Rows;
    Rows rows() const;

    // Writing changes the shared record. An absent Value becomes a record or list by it.
    void set(std::string_view key, Value);  // an absent value erases the key
    void erase(std::string_view key);
    void push(Value);
    void setAt(std::int64_t row, Value);
    void eraseAt(std::int64_t row);
    void merge(const Value& fields);  // top level only
    Value copy() const;               // deep

private:
    struct Shared;  // a record or a list
    explicit Value(std::shared_ptr<Shared> shared) : data_(std::move(shared)) {}
    Shared* shared() const;  // null for anything else
    bool has(std::int64_t row) const;
    friend class JsonBuilder;
    friend class JsonWriter;

    std::variant<std::monostate, bool, std::int64_t, double, std::string, std::shared_ptr<Shared>> data_;
};

class Value::Rows {
public:
    struct End {};
    struct Step {
        const Value& list;
        std::size_t row;
        const Value operator*() const { return list.at(row); }
        Step& operator++() { return ++row, *this; }
        bool operator!=(End) const { return row < list.size(); }
    };
    explicit Rows(Value list) : list_(std::move(list)) {}
    Step begin() const { return {list_, 0}; }
    End end() const { return {}; }

private:
    Value list_;
};
inline Value::Rows Value::rows() const { return Rows(*this); }

// The shortest text of a number with up to 14 digits: "3", "2.5".
std::string numberText(double);

}  // namespace qv
