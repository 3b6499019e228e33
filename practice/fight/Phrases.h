// How a story speaks of what happens in a battle. Empty: not worth a word.
#pragma once

#include <string_view>

#include "battle/BattleSim.h"

namespace qv {

std::string_view kindName(fight::Kind);            // "步军"
std::string_view textPhrase(std::string_view);     // of a buffer's text, told of a unit
std::string_view markerPhrase(fight::Marker);      // of a marker that a hero carries from now on
std::string_view meetingPhrase(fight::Kind);       // of the first blow between two armies, between their names
std::string_view deathPhrase(fight::Kind, int n);  // of a hero's death

}  // namespace qv
