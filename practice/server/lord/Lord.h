// The lord himself: experience, levels, stamina and power.
#pragma once

#include "practice/server/Server.h"

namespace qv {

bool isUndead(const Value& lord);             // else of the living
std::string spokenNameOf(const Value& lord);  // for texts with mark-up
int castleLevel(const Value& lord);

void gainExperience(Call&, int amount);  // with the celebration when he reaches the next level
bool spendStamina(Call&, int points);
void addStamina(Call&, int points);

inline constexpr int kCells = 9;  // of a line-up
int opensAt(int cell);            // the lord's level that opens it

// The power shown beside the portrait is the sum of its parts: "city", "heroes", "troops" …
void addPower(Value lord, const char* part, double power);

void remind(Value lord, std::string_view key, int count);  // a red dot; 0 takes it away
void visited(Value lord, std::string_view key);            // from now on such a dot is shown

}  // namespace qv
