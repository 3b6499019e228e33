// When the damage of a great attack lands: what is drawn decides it.
#pragma once

#include "battle/BattleArt.h"
#include "battle/EffectTable.h"
#include "battle/Event.h"

namespace qv::fight {

inline constexpr double kBetweenTargets = 0.12;  // seconds from one struck target to the next
inline constexpr double kGlowFrame = 0.1;        // seconds of each frame of the glow
inline constexpr double kDarkAfter = 0.4;        // seconds into the glow the ground darkens

// Seconds from the beginning of a cast.
struct EffectTimes {
    double releaseAt = 0;  // from here on the caster's death no longer stops it
    double strikeAt = 0;   // what is launched begins
    double damageAt = 0;
};

// `lastTarget` is the place, from 1, of the last target that the effect is drawn at; 0: at none.
EffectTimes effectTimes(const FxCast&, const BattleArt&, int lastTarget = 1);

struct FxBox {
    Point centre;                  // on the field
    double width = 0, height = 0;  // before its scale
    double scale = 1;
};

// Which of the targets are struck: those that can be seen, and of several on one point the first.
std::vector<int> struckTargets(const std::vector<std::optional<FxBox>>&);

// How long a sprite is there, in units, when nothing about it depends on places.
double lifeOf(const FxSprite&, const BattleArt&);

}  // namespace qv::fight
