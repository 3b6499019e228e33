#include "practice/server/Tables.h"

#include <cmath>
#include <string_view>

namespace qv {
namespace {

enum class Merge { Fields, Whole };

struct Table {
    const char* name;
    Merge merge;
};

constexpr Table kTables[] = {
    {"system", Merge::Fields},      {"userdata", Merge::Fields},   {"queue", Merge::Fields},
    {"homemap", Merge::Fields},     {"stagedata", Merge::Fields},  {"login_award", Merge::Fields},
    {"task", Merge::Whole},         {"world_task", Merge::Fields}, {"guide", Merge::Whole},
    {"task_list", Merge::Whole},    {"queue_index", Merge::Whole}, {"guild_war_que", Merge::Whole},
    {"data_version", Merge::Whole},
};

}  // namespace

Value outgoing(const Value& saved, double now) {
    if (saved.isList() && saved.size() > 0) {
        Value rows = Value::list();
        for (const Value& row : saved.rows()) rows.push(outgoing(row, now));
        return rows;
    }
    if (!saved.isRecord() || saved.size() == 0) return saved.copy();
    Value record = Value::record();
    for (const std::string& key : saved.keys()) {
        const std::string_view name = key;
        if (name.ends_with("_at"))
            record.set(name.substr(0, name.size() - 3), std::ceil(std::max(0.0, saved[key].num() - now - 0.001)));
        else if (name.ends_with("_since"))
            record.set(name.substr(0, name.size() - 6), std::floor(std::max(0.0, now - saved[key].num())));
        else
            record.set(key, outgoing(saved[key], now));
    }
    return record;
}

Value allTables(const Value& lord, double now) {
    Value tables = Value::record();
    for (const Table& table : kTables)
        if (lord[table.name].present()) tables.set(table.name, outgoing(lord[table.name], now));
    return tables;
}

TableWatch::TableWatch(const Value& lord) : lord_(lord) {
    for (const auto& [name, merge] : kTables) {
        const Value table = lord[name];
        if (merge == Merge::Whole) {
            before_[name] = table.json();
            continue;
        }
        for (const std::string& field : table.keys()) before_[std::string(name) + "/" + field] = table[field].json();
    }
}

Value TableWatch::changes(double now) const {
    Value result = Value::record();
    for (const auto& [name, merge] : kTables) {
        const Value table = lord_[name];
        if (merge == Merge::Whole) {
            if (table.present() && before_.at(name) != table.json()) result.set(name, outgoing(table, now));
            continue;
        }
        Value changed = Value::record();
        for (const std::string& field : table.keys()) {
            const auto before = before_.find(std::string(name) + "/" + field);
            if (before == before_.end() || before->second != table[field].json()) changed.set(field, table[field]);
        }
        if (changed.size() > 0) result.set(name, outgoing(changed, now));
    }
    return result;
}

}  // namespace qv
