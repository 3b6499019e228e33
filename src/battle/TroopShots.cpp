#include "battle/TroopShots.h"

#include <algorithm>
#include <cmath>

#include "battle/Battle.h"

namespace qv::fight {

namespace {

constexpr double kShortShot = 130;  // between two bodies; nearer shots fly straight

// clang-format off
constexpr TroopShot kShots[] = {
    {201, "GongJianBingSkill201", 1225, "201/ani_rz_gj.plist",  0.25, 0.5,  true},
    {202, "GongJianBingSkill202", 1225, "202/ani_bsz_gj.plist", 0.25, 0.5,  true},
    {203, "GongJianBingSkill203", 1225, "203/pyjs.png",         0.25, 0.5,  true},
    {204, "GongJianBingSkill204", 1400, "204/hsxgd.png",        0.15, 0.5,  false},
    {205, "GongJianBingSkill205", 1400, "204/hsxgd.png",        0.5,  0.5,  false},
    {401, "MoFaBingSkill401",     1575, "401/ani_rz_hdq.plist", 0.35, 0.5,  false},
    {402, "MoFaBingSkill402",     1575, "402/ani_rz_fq.plist",  0.35, 0.5,  false},
    {403, "MoFaBingSkill403",     1575, "403/ani_bsz_dq.plist", 0.35, 0.5,  false},
    {404, "MoFaBingSkill404",     1575, "404/ani_bsz_fq.plist", 0.35, 0.5,  false},
    {405, "MoFaBingSkill405",     1575, "405/bc.png",           0.35, 0.44, false},
};
// clang-format on

}  // namespace

const TroopShot* findShot(int id) {
    const auto found = std::ranges::find(kShots, id, &TroopShot::id);
    return found == std::end(kShots) ? nullptr : &*found;
}

const TroopShot* shotOnMap(Kind kind, bool hero, bool human) {
    if (kind == Kind::Archers) return findShot(!hero ? 203 : human ? 201 : 202);
    if (kind == Kind::Mages) return findShot(human ? (hero ? 401 : 402) : (hero ? 404 : 403));
    return nullptr;
}

ShotCourse shotCourse(const TroopShot& shot, Point from, Point to, double bodies) {
    const double straight = distance(from, to);
    if (!shot.arc || straight - bodies <= kShortShot) return {false, straight / shot.speed};
    const Point control = arcControl(from, to);
    return {true, (distance(from, control) + distance(control, to)) / shot.speed};
}

Point arcControl(Point from, Point to) {
    const double dx = to.x - from.x, across = std::abs(dx);
    const double before = across > 0 ? std::min(1600 / across, across / 2) : 0;
    return {dx < 0 ? to.x + before : to.x - before, to.y + 0.675 * across};
}

}  // namespace qv::fight
