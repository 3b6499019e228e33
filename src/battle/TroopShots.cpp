#include "battle/TroopShots.h"

#include <algorithm>
#include <cmath>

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

}  // namespace qv::fight
