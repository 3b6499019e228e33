#include "base/Entries.h"

namespace qv {

std::vector<Value> entriesOf(const Value& table) {
    std::vector<Value> entries;
    for (const std::string& key : table.keys()) entries.push_back(table[key]);
    for (std::size_t row = 0; table.isList() && row < table.size(); ++row) entries.push_back(table.at(row));
    return entries;
}

Value entryWith(const Value& table, std::string_view field, const Value& value) {
    for (const Value& entry : entriesOf(table))
        if (entry[field].sameText(value)) return entry;
    return {};
}

}  // namespace qv
