// What a lord has done, counted for tasks: "build", "hurry", "use", "box", "stage" …
#pragma once

#include <string>

#include "practice/server/Server.h"

namespace qv {

void did(Call&, const std::string& deed, int times = 1);
int done(const Value& lord, const std::string& deed);
int doneToday(const Value& lord, const std::string& deed, double now);
int dayOf(double now);  // days begin at midnight, as the player's clock tells

}  // namespace qv
