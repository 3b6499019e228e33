// Line-ups for the tests of battles.
#pragma once

#include <doctest/doctest.h>

#include <string>

#include "base/WholeFile.h"
#include "battle/BattleSim.h"

namespace qv::fight {

inline std::shared_ptr<const FightRecord> recordOf(const std::string& json) {
    std::string error;
    const std::optional<Value> value = Value::parse(json, &error);
    REQUIRE_MESSAGE(value, error);
    return readFightRecord(*value).record;
}

// Cases that are data: tests/battle/cases.
inline Value readCases(const std::string& file) {
    const std::string path = "tests/battle/cases/" + file;
    std::string error = "cannot be read";
    const std::optional<Value> cases = Value::parse(readWholeFile(path).value_or(""), &error);
    REQUIRE_MESSAGE(cases, (path + ": " + error));
    return *cases;
}

// Writes changes into a record, down to the single fields; false takes a field away.
inline void change(Value record, const Value& changes) {
    for (const std::string& key : changes.keys()) {
        const Value now = record[key], wanted = changes[key];
        if (wanted.isFalse())
            record.erase(key);
        else if (now.isRecord() && wanted.isRecord() && wanted.size() > 0)
            change(now, wanted);
        else
            record.set(key, wanted);
    }
}

// The battle that "./run --fight" shows, too.
inline std::shared_ptr<const FightRecord> exampleBattle() {
    return recordOf(readWholeFile("practice/fight/example.json").value_or(""));
}

}  // namespace qv::fight
