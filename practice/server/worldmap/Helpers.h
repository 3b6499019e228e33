// Troops of guild members who help to defend a lord's city: `helpers` in his record, each with the `rival` who sent
// them and the moment when they are there.
#pragma once

#include "practice/server/Server.h"

namespace qv {

inline constexpr std::string_view kHelpers = "/world/helpers";  // the map's button at the lord's own city

int roomForHelpers(const Value& lord);       // soldiers
void sendAllHome(Call&);                     // whoever is there, or on the way
double helpPower(const Call&, double when);  // of those who were there then

Value helpersIn(const Call&, double when);  // the same, each with `name` and `soldiers`

// After a defeat those who were there go home, and some of them have fallen. Gives a line for each, for the report.
Value sendHelpersHome(Call&, double when, double fallen);

}  // namespace qv
