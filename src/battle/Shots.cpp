#include "battle/Shots.h"

namespace qv::fight {

namespace {

// Where the missiles of a unit start, on the field.
Point getNormalAttackPoint(const Unit& u) {
    if (!u.figure->shoots || u.hero) return centre(u);
    const double half = scaledWidth(u) / 2, in = u.scale * u.figure->atx * u.aniScale;
    const bool fromLeftEdge = (u.facing == Facing::Left) == u.record->fx;
    return {fromLeftEdge ? u.at.x - half + in : u.at.x + half - in, u.at.y + u.scale * u.figure->aty * u.aniScale};
}

}  // namespace

double shoot(Battle& b, const Attack& attack) {
    const Unit& shooter = b.unit(attack.attacker);
    const TroopShot* shot = findShot(shooter.record->attack_1.attack);
    if (!shot || attack.enemy < 0) return 0;

    // The missile belongs to its target, so both ends are measured from the target's lower left corner.
    const Unit& target = b.unit(attack.enemy);
    const Point launch = getNormalAttackPoint(shooter);
    const Point from{
        (launch.x - (target.at.x - scaledWidth(target) / 2)) / target.scale, (launch.y - target.at.y) / target.scale};
    const double quarter = target.width / 4;
    Point to{quarter, target.height / 2};
    to.x += b.randNumber(2 * quarter);
    to.y += b.randNumber(target.height / 4);

    const auto [arc, seconds] = shotCourse(*shot, from, to, (scaledWidth(shooter) + scaledWidth(target)) / 2);
    b.tell(
        {.kind = Event::Shot,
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
