#include "battle/Casts.h"

namespace qv::fight {

namespace {

FxBox boxAround(const Unit& u) { return {centre(u), u.width, u.height, u.scale}; }

FxBox boxAround(const Battle& b, const Army& army) { return {struckAt(b, army), kArmyWidth, kArmyHeight}; }

void addTargets(FxScene& scene, const Battle& b, const TargetSet& set, const FxCast& cast) {
    const bool elsewhere = set.drawnElsewhere && !cast.atDamaged;
    scene.armies = elsewhere || set.armies;
    scene.targetIds = elsewhere ? set.drawnAt : set.list;
    for (const int target : scene.targetIds)
        scene.targets.push_back(scene.armies ? boxAround(b, b.army(target)) : boxAround(b.unit(target)));
}

}  // namespace

Point struckAt(const Battle& b, const Army& army) {
    const bool alone = army.count - army.dead == 1 && alive(b, army.hero);
    if (!alone && standing(army)) return army.centre;
    const Point feet = b.unit(alone ? army.hero : army.lastFallen).at;
    return {feet.x, feet.y - 10};
}

EffectTimes castTimes(const Battle& b, const Attack& attack) {
    const FxCast* cast = findCast(b.unit(attack.attacker).record->attack_2.attack);
    if (!cast) return {};
    if (!cast->targets || !cast->inlined || cast->launched) return effectTimes(*cast, *b.art);
    FxScene scene;
    addTargets(scene, b, attack.targets, *cast);
    const std::vector<int> struck = struckTargets(scene.targets);
    return effectTimes(*cast, *b.art, struck.empty() ? 0 : struck.back() + 1);
}

FxScene castScene(const Battle& b, const Cast& cast) {
    const Unit& caster = b.unit(cast.caster);
    FxScene scene{
        .caster = boxAround(caster), .enemy = boxAround(b.unit(cast.enemy)), .aniScale = caster.record->ani_scale};
    if (const FxCast* effect = findCast(cast.skill)) addTargets(scene, b, cast.targets, *effect);
    return scene;
}

}  // namespace qv::fight
