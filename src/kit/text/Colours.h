// Colours that data names: by quality, by arena rank, or written out as "#E7C67F". Pure red, green, cyan, magenta and
// yellow are read as the game's own tones.
#pragma once

#include "base/Colour.h"
#include "base/Value.h"

namespace qv::qvdisplay {

Colour nickNameColor(int grade);  // names of heroes and players, by quality
Colour arenaFontColor(int kind);

Colour hexToRGB(std::string_view text);                  // with or without "#"; what is missing counts as 0
Colour hexToRGB(const Value& colour, Colour otherwise);  // the same, or {"r", "g", "b"}; unless it is a whole colour

}  // namespace qv::qvdisplay
