// Whole battles a second, on one core, with nobody watching.
#include "base/WholeFile.h"
#include "battle/BattleSim.h"
#include "bench/Bench.h"

using namespace qv;

namespace {

Result battlesPerSecond(const char* lineup, int battles) {
    const auto record = fight::readFightRecord(*Value::parse(readWholeFile(lineup).value())).record;
    std::uint32_t seed = 0;
    volatile double kept = 0;
    const double ms = milliseconds([&] {
        for (int i = 0; i < battles; ++i)
            kept = fight::fightOut({.record = record, .seed = ++seed, .events = false}).curBlood;
    });
    return {.value = battles * 1000 / ms, .unit = "a second"};
}

const Bench example("battles", [] { return battlesPerSecond("practice/fight/example.json", 500); });
const Bench largest("battles-largest", [] { return battlesPerSecond("practice/fight/largest.json", 5); });

}  // namespace
