// Members call each other to march together against a monster near their cities: `rallies` in the guild's record, by
// number. Whoever joins sends his own army there.
#pragma once

#include "practice/server/Server.h"

namespace qv {

inline constexpr int kJoining = 14;  // as the kind of a march: of one that belongs to a rally

void guildRallies(Server&);
bool rallyWaits(Call&, const Value& guild);  // for him
void joinRally(Call&, const Value& number);  // with the march that has just set out

}  // namespace qv
