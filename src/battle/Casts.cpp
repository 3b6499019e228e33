#include "battle/Casts.h"

#include <algorithm>

namespace qv::fight {

namespace {

bool isAlone(const Battle& b, const Army& army) { return army.count - army.dead == 1 && alive(b, army.hero); }

// Where the effect strikes a target; a hero who stands alone is struck at his feet.
Point effectPoint(const Battle& b, int target, bool isArmy) {
    if (!isArmy) return centre(b.unit(target));
    const Army& army = b.army(target);
    if (!isAlone(b, army)) return army.centre;
    const Point feet = b.unit(army.hero).at;
    return {feet.x, feet.y - 10};
}

// Targets that stand on one point are struck once.
int lastStruck(const Battle& b, const std::vector<int>& targets, bool areArmies) {
    std::vector<Point> struck;
    int last = 0;
    for (std::size_t i = 0; i < targets.size(); ++i) {
        const Point exact = effectPoint(b, targets[i], areArmies);
        const Point point{std::floor(exact.x), std::floor(exact.y)};
        if (std::ranges::any_of(struck, [&](Point p) { return p.x == point.x && p.y == point.y; })) continue;
        struck.push_back(point);
        last = static_cast<int>(i) + 1;
    }
    return last;
}

}  // namespace

EffectTimes castTimes(const Battle& b, const Attack& attack) {
    const FxCast* cast = findCast(b.unit(attack.attacker).record->attack_2.attack);
    if (!cast) return {};
    if (!cast->targets || !cast->inlined || cast->launched) return effectTimes(*cast, *b.art);
    const TargetSet& set = attack.targets;
    const bool elsewhere = set.drawnElsewhere && !cast->atDamaged;
    return effectTimes(*cast, *b.art,
                       elsewhere ? lastStruck(b, set.drawnAt, true) : lastStruck(b, set.list, set.armies));
}

}  // namespace qv::fight
