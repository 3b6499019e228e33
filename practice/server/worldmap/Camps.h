// Camps of neutral soldiers. While an army of his stays there, a lord can hire those who wait, for tokens and gear;
// new ones come every hour. data/world.json names the camps.
#pragma once

#include "practice/server/worldmap/Lands.h"

namespace qv {

// Where the buttons for hiring send their requests.
inline constexpr std::string_view kRecruit = "/world/recruit_panel";

struct Camp {
    int soldier = 0;                       // his kind
    int waiting = 0, most = 0, comes = 0;  // now, at most, at a time
    int next = 0, every = 0;               // seconds
};
Camp campAt(Call&, int place);
Value marchAt(const Value& lord, int place);  // his army that is at work there; absent: none

inline constexpr double kStay = 8 * 3600;  // so long an army stays in a camp

}  // namespace qv
