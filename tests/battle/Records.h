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

// The battle that "./run --fight" shows, too.
inline std::shared_ptr<const FightRecord> exampleBattle() {
    return recordOf(readWholeFile("practice/fight/example.json").value_or(""));
}

}  // namespace qv::fight
