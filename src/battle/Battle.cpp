#include "battle/Battle.h"

#include <algorithm>

namespace qv::fight {

namespace {

bool later(const Step& a, const Step& b) { return a.at != b.at ? a.at > b.at : a.entry > b.entry; }

}  // namespace

void Battle::after(double seconds, Step step) {
    step.at = now + seconds;
    step.entry = stepsMade++;
    steps.push_back(step);
    std::ranges::push_heap(steps, later);
}

Step Battle::nextStep() {
    std::ranges::pop_heap(steps, later);
    const Step step = steps.back();
    steps.pop_back();
    return step;
}

int Battle::beginAttack(UnitId attacker, UnitId enemy, bool great) {
    int place;
    if (freeAttacks.empty()) {
        place = static_cast<int>(attacks.size());
        attacks.emplace_back();
    } else {
        place = freeAttacks.back();
        freeAttacks.pop_back();
    }
    Attack& attack = attacks[static_cast<std::size_t>(place)];
    attack.number = ++attacksMade;
    attack.attacker = attacker;
    attack.enemy = enemy;
    attack.great = great;
    attack.cancelled = false;
    attack.cast = -1;
    attack.targets.chosen = attack.targets.armies = attack.targets.drawnElsewhere = false;
    attack.targets.list.clear();  // keeps its memory
    attack.targets.drawnAt.clear();
    return place;
}

}  // namespace qv::fight
