// The whole course of a great attack in numbers: when and where every sprite appears, flies and goes, and when it
// sounds, shakes and darkens the ground. Whoever draws follows the plan and decides nothing.
// Times are seconds from the beginning of the cast.
//
// What is launched belongs where everybody stands at the launch, so a cast is planned twice: at Event::CastBegin for
// group I, at Event::CastStrike for the groups L and T.
#pragma once

#include <functional>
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
    bool armies = false;                        // the targets are armies, else units:
    std::vector<int> targetIds;                 // their places in the battle
    double top = 640, bottom = 0;               // edges of the screen, on the field
};

// What happens to a sprite after it has appeared, in order of time. Each change starts from where the last one ended.
struct FxChange {
    enum Kind : std::uint8_t {
        Fly,   // from `from` to `to`
        Fade,  // to the opacity `value`, 0 to 1
        Grow,  // to the scale `value`
        Turn   // to `value` degrees
    } kind = Fly;
    double at = 0, seconds = 0;
    double value = 0;
};

struct FxShown {
    const FxSprite* sprite = nullptr;
    int parent = -1;               // the sprite that carries it: its place in the plan
    int target = -1;               // its place in the scene
    double start = 0, end = 0;     // endless: stays until the battle ends
    double hit = 0;                // when it arrives at `to`
    double frame = 0;              // seconds that each of its frames shows
    Point from, to;                // on the field, or in what carries it; in a picture without the share of its size
    double width = 0, height = 0;  // of a node without a picture
    double scaleX = 1, scaleY = 1, opacity = 1;
    double degrees = 0;  // clockwise
    double z = 0;        // order among what the same node carries
    std::vector<FxChange> changes;
};

struct FxSignal {
    enum Kind : std::uint8_t { Sound, Shake, Darken, Lighten } kind = Sound;
    FxGroup group = FxGroup::Inline;
    double at = 0;
    std::string_view sound{};  // its file
    int sideways = 0;          // a shake to the right (1) or left (−1)
};

struct FxPlan {
    EffectTimes times;
    bool launched = false;                         // the groups L and T are planned anew when they begin
    double holderX = 1, holderY = 1, holderZ = 0;  // the node before the caster: scale, and order among his parts
    std::vector<FxShown> sprites;                  // the glow on the caster comes last
    std::vector<FxSignal> signals;
};
FxPlan planEffect(const FxCast&, const FxScene&, const BattleArt& = {});

// What monsters on the world map show of their skill, on their own view: a plan with sprites only. Empty for skills
// that are never shown there.
struct FxPreview {
    double width = 256, height = 128;               // of the view
    double sky = 640;                               // from where things fall
    double speed = 1;                               // of frames; flights and chance keep their time
    std::function<int(int)> chance;                 // 0 to n − 1
    std::function<int(std::string_view)> framesOf;  // a sheet
};
FxPlan planPreview(int skill, const FxPreview&);

}  // namespace qv::fight
