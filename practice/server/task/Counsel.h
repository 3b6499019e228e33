// What a lord had better do before his tasks go on: whoever has lost a battle is shown what would help him most, and
// whoever is about to fight one waits for soldiers who are nearly there, or recruits some when he has none.
#pragma once

#include "practice/server/Server.h"

namespace qv {

inline constexpr std::string_view kStillToWait = "/task/still_to_wait";  // how long, `until` a moment

bool missesWounded(const Value& lord);  // so many that the infirmary is worth a walk
void noteBattle(Value lord, bool won);
// Rows like those of tasks.json; absent when he needs none.
Value counselFor(const Value& lord);
Value beforeFight(const Value& lord, double now);

}  // namespace qv
