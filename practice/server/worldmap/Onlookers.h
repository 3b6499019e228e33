// Who looks at the map, and where: the map is one for all lords, so what one of them does there the others see.
// `looks_at` in a lord's record is the middle of what he saw last.
#pragma once

#include <functional>

#include "practice/server/Server.h"

namespace qv {

void lookAt(Call&, int place);
bool passes(int from, int to, int place);  // who looks at the place sees some of the way

// Tells the others who see the way. `news` is made for each of them, as a `world` record.
void tellOnlookers(Call&, int from, int to, const std::function<Value(Call& onlooker)>& news);
void tellPlace(Call&, int place);     // to the lord himself: how it stands there now
void showToOthers(Call&, int place);  // as it is now

}  // namespace qv
