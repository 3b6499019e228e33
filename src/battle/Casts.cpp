#include "battle/Casts.h"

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

int lastStruck(const Battle& b, const std::vector<int>& targets, bool areArmies) {
    std::vector<std::optional<Point>> points;
    for (const int target : targets) points.push_back(effectPoint(b, target, areArmies));
    const std::vector<int> struck = struckTargets(points);
    return struck.empty() ? 0 : struck.back() + 1;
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
