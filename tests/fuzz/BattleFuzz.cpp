// Reads whatever it is given as a line-up and fights the battle. Nothing may crash, hang or leave the numbers.
#include <cmath>
#include <cstdlib>
#include <string_view>

#include "battle/BattleSim.h"

using namespace qv::fight;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const auto value = qv::Value::parse({reinterpret_cast<const char*>(data), size});
    if (!value) return -1;  // only texts that can be read are worth keeping
    const ReadRecord read = readFightRecord(*value);
    if (!read.record) return 0;

    constexpr double kLongest = 40;  // seconds of the battle
    BattleSim battle({.record = read.record, .seed = static_cast<std::uint32_t>(size)});
    battle.start();
    battle.advance(kLongest);
    if (!battle.outcome() && read.record->info.time < kLongest - 2) std::abort();
    for (const UnitState& unit : battle.units())
        if (!std::isfinite(unit.blood) || !std::isfinite(unit.at.x) || !std::isfinite(unit.at.y)) std::abort();
    return 0;
}
