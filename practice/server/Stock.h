// What a lord owns: money and resources, stamina, and the goods in his bag.
// Kinds of money are those of moneySys; tables and awards write them as texts.
#pragma once

#include <string>

#include "constant/moneySys.h"
#include "practice/server/Server.h"

namespace qv {

// What the land gives, in the order in which prices name it: food, wood, stone, iron, mithril.
inline constexpr const char* kProduce[] = {"9", "5", "6", "7", "8"};

double moneyOf(const Value& lord, const std::string& kind);
void addMoney(Value lord, const std::string& kind, double amount);  // negative: takes; never below 0
bool pay(Value lord, const std::string& kind, double amount);       // all or nothing
std::string moneyName(const std::string& kind);
Value moneyFace(const std::string& kind, int quality = 1);  // as lists and awards show it
inline double moneyOf(const Value& lord, int kind) { return moneyOf(lord, std::to_string(kind)); }
inline void addMoney(Value lord, int kind, double amount) { addMoney(lord, std::to_string(kind), amount); }
inline bool pay(Value lord, int kind, double amount) { return pay(lord, std::to_string(kind), amount); }

// Before gems are paid of which no button has told: he is asked, but not twice for the same in one visit. Absent: pay.
Value askForGems(Call&, std::string_view path, double amount, const std::string& forWhat);
Value refuseMoney(const std::string& kind);  // there is too little of it; leads to where more can be had
inline Value refuseMoney(int kind) { return refuseMoney(std::to_string(kind)); }

int itemsOf(const Value& lord, int cid);
void addItems(Value lord, int cid, int number);  // negative: takes
void useItems(Call&, int cid, int number);       // takes them, and counts them as used

}  // namespace qv
