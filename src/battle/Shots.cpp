#include "battle/Shots.h"

#include <algorithm>

namespace qv::fight {

namespace {

// clang-format off
constexpr TroopShot kShots[] = {
    {201, "GongJianBingSkill201", 1225, "201/ani_rz_gj.plist",  0.25, 0.5,  true,  true},
    {202, "GongJianBingSkill202", 1225, "202/ani_bsz_gj.plist", 0.25, 0.5,  true,  true},
    {203, "GongJianBingSkill203", 1225, "203/pyjs.png",         0.25, 0.5,  true,  true},
    {204, "GongJianBingSkill204", 1400, "204/hsxgd.png",        0.15, 0.5,  false, false},
    {205, "GongJianBingSkill205", 1400, "204/hsxgd.png",        0.5,  0.5,  false, false},
    {401, "MoFaBingSkill401",     1575, "401/ani_rz_hdq.plist", 0.35, 0.5,  false, true},
    {402, "MoFaBingSkill402",     1575, "402/ani_rz_fq.plist",  0.35, 0.5,  false, true},
    {403, "MoFaBingSkill403",     1575, "403/ani_bsz_dq.plist", 0.35, 0.5,  false, true},
    {404, "MoFaBingSkill404",     1575, "404/ani_bsz_fq.plist", 0.35, 0.5,  false, true},
    {405, "MoFaBingSkill405",     1575, "405/bc.png",           0.35, 0.44, false, false},
};
// clang-format on

constexpr double kShortShot = 130;  // between two bodies; nearer shots fly straight

// Where the missiles of a unit start, on the field.
Point getNormalAttackPoint(const Unit& u) {
    if (!u.figure->shoots || u.hero) return centre(u);
    const double half = scaledWidth(u) / 2, in = u.scale * u.figure->atx * u.aniScale;
    const bool fromLeftEdge = (u.facing == Facing::Left) == u.record->fx;
    return {fromLeftEdge ? u.at.x - half + in : u.at.x + half - in, u.at.y + u.scale * u.figure->aty * u.aniScale};
}

}  // namespace

const TroopShot* findShot(int id) {
    const auto found = std::ranges::find(kShots, id, &TroopShot::id);
    return found == std::end(kShots) ? nullptr : &*found;
}

Point arcControl(Point from, Point to) {
    const double dx = to.x - from.x, across = std::abs(dx);
    const double before = across > 0 ? std::min(1600 / across, across / 2) : 0;
    return {dx < 0 ? to.x + before : to.x - before, to.y + 0.675 * across};
}

double shoot(Battle& b, const Attack& attack) {
    const Unit& shooter = b.unit(attack.attacker);
    const TroopShot* shot = findShot(shooter.record->attack_1.attack);
    if (!shot || attack.enemy < 0) return 0;

    // The missile belongs to its target, so both ends are measured from the target's lower left corner.
    const Unit& target = b.unit(attack.enemy);
    const Point launch = getNormalAttackPoint(shooter);
    const Point from{(launch.x - (target.at.x - scaledWidth(target) / 2)) / target.scale,
                     (launch.y - target.at.y) / target.scale};
    const double quarter = target.width / 4;
    Point to{quarter, target.height / 2};
    to.x += b.randNumber(2 * quarter);
    to.y += b.randNumber(target.height / 4);

    double path = distance(from, to);
    const bool arc = shot->arc && path - (scaledWidth(shooter) + scaledWidth(target)) / 2 > kShortShot;
    if (arc) {
        const Point control = arcControl(from, to);
        path = distance(from, control) + distance(control, to);
    }
    const double seconds = b.time(path / shot->speed);
    b.tell({.kind = Event::Shot,
            .arc = arc,
            .unit = attack.attacker,
            .other = attack.enemy,
            .id = shot->id,
            .seconds = seconds,
            .from = from,
            .to = to});
    return seconds;
}

}  // namespace qv::fight
