#include "base/Entries.h"

namespace qv {

std::vector<Value> entriesOf(const Value& table) {
    std::vector<Value> entries;
    for (const std::string& key : table.keys()) entries.push_back(table[key]);
    for (std::size_t row = 0; table.isList() && row < table.size(); ++row) entries.push_back(table.at(row));
    return entries;
}

Value entryWithId(const Value& table, const Value& id) {
    for (const Value& entry : entriesOf(table))
        if (entry["id"].sameText(id)) return entry;
    return {};
}

}  // namespace qv
