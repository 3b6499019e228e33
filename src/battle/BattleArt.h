// What the rules must know of the art: sizes of the figures, the moments at which they strike,
// and how many frames an effect has. Everything has a default, so that a battle needs no art at all.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace qv::fight {

// How one figure sits in its box, in points of the art before it is scaled.
struct FigureRow {
    double w = 0, h = 0;            // box
    double ow = 0, oh = 0;          // one frame of a soldier
    double ox = 0, oy = 0;          // skeleton from the middle of the box; height of a soldier's feet
    double oc = 0, fx = 0, fw = 0;  // body centre, shadow centre, half the shadow's width; a soldier's in the frame
    bool shoots = false;            // a launch point is known
    double atx = 0, aty = 0;        // launch point, from the figure's back and feet
    double hit = 0.35, over = 0.6;  // a hero's strike lands, and ends, this many seconds into it
};

// Soldiers are narrower than their boxes, by which they keep away from those whom they fight.
struct BattleArt {
    FigureRow hero{.w = 120, .h = 275, .oy = -137, .oc = 60, .fx = 60, .fw = 70};
    FigureRow soldier{
        .w = 130,
        .h = 100,
        .ow = 144,
        .oh = 144,
        .oy = 20,
        .oc = 72,
        .fx = 72,
        .fw = 24,
        .shoots = true,
        .atx = 126,
        .aty = 70};
    FigureRow rider{
        .w = 170,
        .h = 130,
        .ow = 200,
        .oh = 200,
        .oy = 30,
        .oc = 100,
        .fx = 100,
        .fw = 44,
        .shoots = true,
        .atx = 165,
        .aty = 90};
    std::map<std::string, FigureRow, std::less<>> heroes, soldiers;  // by `ico`, where they differ
    std::map<std::string, int, std::less<>> frames;                  // by sheet, without folder "skill/" and ending

    const FigureRow& heroRow(std::string_view ico) const;
    const FigureRow& soldierRow(std::string_view ico, bool rides) const;
    int frameCount(std::string_view sheet) const;  // 8 when the sheet is not known
};

// {"heroes": {"304": {"w": 109, …}}, "soldiers": {…}, "frames": {"1010/ani_zj_gj": 8}}; "hero", "soldier" and
// "rider" replace the defaults. Values that make no sense are passed over.
BattleArt readBattleArt(const Value&);

// The pace of figures, in seconds.
inline constexpr double FRAME_ANI_STAND_TIME_DEFAULT = 0.6;
inline constexpr double FRAME_ANI_WALK_TIME_DEFAULT = 0.5;
inline constexpr double FRAME_ANI_ATTACK_TIME_DEFAULT = 0.5;
inline constexpr double ATTACK_DELAY_DEFAULT = 0.8;
inline constexpr double ATTACK_SPEED_DEFAULT = 1;  // the attack speed of this pace
inline constexpr double ANI_SCALE_MAX = 5;         // no attack is sped up more than this

}  // namespace qv::fight
