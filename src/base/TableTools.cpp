#include "base/TableTools.h"

#include <algorithm>

namespace qv::table {

namespace {

bool isTable(const Value& value) { return value.isRecord() || value.isList(); }

}  // namespace

std::optional<std::size_t> indexof(const Value& list, const Value& value, std::size_t from) {
    for (std::size_t row = from; row < list.size(); ++row)
        if (list.at(row).same(value)) return row;
    return {};
}

std::string keyof(const Value& record, const Value& value) {
    for (const std::string& key : record.keys())
        if (record[key].same(value)) return key;
    return {};
}

int removebyvalue(Value list, const Value& value, bool all) {
    int removed = 0;
    for (auto row = indexof(list, value); row && (all || removed == 0); row = indexof(list, value, *row)) {
        list.eraseAt(*row);
        ++removed;
    }
    return removed;
}

void insertto(Value to, const Value& from, int start) {
    std::size_t place = start > 0 ? static_cast<std::size_t>(start) - 1 : to.size();
    for (const Value& value : from.rows()) {
        place < to.size() ? to.setAt(place, value) : to.push(value);
        ++place;
    }
}

void walk(const Value& table, const Visit& visit) {
    for (std::size_t row = 0; table.isList() && row < table.size(); ++row) visit(table.at(row), static_cast<int>(row));
    for (const std::string& key : table.keys()) visit(table[key], key);
}

void map(Value table, const Change& change) {
    walk(table, [&](const Value& value, const Value& key) {
        const Value changed = change(value, key);
        key.isNumber() ? table.setAt(static_cast<std::size_t>(key.integer()), changed) : table.set(key.text(), changed);
    });
}

void filter(Value table, const Change& keeps) {
    const auto goes = [&](const Value& value, const Value& key) {
        const Value kept = keeps(value, key);
        return !kept.present() || kept.isFalse();
    };
    for (std::size_t row = table.isList() ? table.size() : 0; row-- > 0;)
        if (goes(table.at(row), static_cast<int>(row))) table.eraseAt(row);
    for (const std::string& key : table.keys())
        if (goes(table[key], key)) table.erase(key);
}

Value unique(const Value& table) {
    Value first = table.isList() ? Value::list() : Value::record(), met = Value::list();
    walk(table, [&](const Value& value, const Value& key) {
        if (indexof(met, value)) return;
        met.push(value);
        key.isNumber() ? first.push(value) : first.set(key.text(), value);
    });
    return first;
}

std::pair<Value, Value> getMaxAndMinArray(const Value& a, const Value& b) {
    return a.size() > b.size() ? std::pair{a, b} : std::pair{b, a};
}

std::string tableToString(const Value& bytes) {
    std::string text;
    for (const Value& byte : bytes.rows())
        if (byte.is(0))
            text += "'\\0'";
        else
            text += static_cast<char>(byte.integer());
    return text;
}

std::string table_print(const Value& value, int indent) {
    if (!isTable(value)) return value.text() + "\n";
    const std::string room(static_cast<std::size_t>(indent), ' ');
    std::string text;
    walk(value, [&](const Value& field, const Value& key) {
        text += room;
        if (isTable(field))
            text += key.text() + " = \n{\n" + table_print(field, indent + 2) + room + "}\n";
        else
            text += (key.isNumber() ? "" : key.text() + " = ") + "\"" + field.text() + "\"\n";
    });
    return text;
}

}  // namespace qv::table
