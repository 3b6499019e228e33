// Where an army meets its foe: who fights, what it costs, and what each lord takes home.
#pragma once

#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {

void lineUp(std::vector<Fighter>&, const Value& lord, const Value& march);  // behind or beside those who stand there
// Each hero loses as many of his men as have fallen around him; who was in no battle loses this share.
Fallen loseTroops(Call&, Value march, double share, const std::vector<Fighter>& fought = {});

void clash(Call&, Value march);                     // at its target; with all who came along
void honour(Call&);                                 // experience and deeds of battles that the map has shown by now
Fallen comeBack(Call&, Value march, double share);  // from another lord's city, where so many have fallen

}  // namespace qv
