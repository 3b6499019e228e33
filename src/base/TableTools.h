// Small operations on records and lists of server data. Values are equal as same() says: 7 is not "7".
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "base/Value.h"

namespace qv::table {

std::optional<std::size_t> indexof(const Value& list, const Value& value, std::size_t from = 0);
std::string keyof(const Value& record, const Value& value);           // of the first one; empty: there is none
int removebyvalue(Value list, const Value& value, bool all = false);  // how many were removed
void insertto(
    Value to, const Value& from, int start = 0);  // written over `to` from this place, counted from 1; 0: behind

// With every value and its key; of a list the key is the row.
using Visit = std::function<void(const Value& value, const Value& key)>;
using Change = std::function<Value(const Value& value, const Value& key)>;
void walk(const Value& table, const Visit&);
void map(Value table, const Change&);
void filter(Value table, const Change& keeps);  // absent or false: the entry goes
Value unique(const Value& table);               // of equal values the first

std::pair<Value, Value> getMaxAndMinArray(const Value& a, const Value& b);  // the longer list, then the other
std::string tableToString(const Value& bytes);          // a zero byte becomes '\0', as it is written
std::string table_print(const Value&, int indent = 0);  // line by line, for people

}  // namespace qv::table
