// The whole course of a great skill in numbers: when and where every sprite appears, flies and goes, and when it
// sounds, shakes and darkens the ground. Whoever draws follows the plan and decides nothing.
// Times are seconds from the beginning of the cast at battle speed 1.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "battle/EffectTimes.h"
#include "battle/Event.h"

namespace qv::fight {

struct FxScene {
    FxBox caster, enemy;
    double aniScale = 1;                        // of the caster's record
    std::vector<std::optional<FxBox>> targets;  // in the order of the cast; empty: cannot be seen
    double top = 788, bottom = -148;            // edges of the screen, on the field
};

struct FxShown {
    const FxSprite* sprite = nullptr;
    int parent = -1;            // the sprite that carries it: its place in the plan
    int target = -1;            // its place in the scene
    double start = 0, end = 0;  // endless: stays until the battle ends
    double hit = 0;             // when it arrives at `to`
    Point from, to;             // on the field, or in what carries it; in a picture without the share of its size
    double scaleX = 1, scaleY = 1;
    double degrees = 0;            // clockwise
    std::optional<Point> heading;  // of an aimed sprite, instead of degrees
    double depth = 0;              // a place on the field, or an order inside what carries it
};

struct FxSignal {
    enum Kind : std::uint8_t { Sound, Shake, Darken, Lighten } kind = Sound;
    double at = 0;
    std::string_view key{};  // of the sound; empty: the skill's own
    int sideways = 0;        // a shake to the right (1) or left (−1)
};

struct FxPlan {
    EffectTimes times;
    double holderX = 1, holderY = 1;  // scale of the node before the caster
    std::vector<FxShown> sprites;
    std::vector<FxSignal> signals;
};
FxPlan planEffect(const FxCast&, const FxScene&, const BattleArt& = {});

}  // namespace qv::fight
