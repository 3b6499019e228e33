// What a lord owns: money and resources, stamina, and the goods in his bag.
// Kinds of money: "1" gold, "3" gems, "4" war stars, "5" wood, "6" stone, "7" iron, "8" mithril, "9" food, "50" the
// guild's credit.
#pragma once

#include <string>

#include "practice/server/Server.h"

namespace qv {

double moneyOf(const Value& lord, const std::string& kind);
void addMoney(Value lord, const std::string& kind, double amount);  // negative: takes; never below 0
bool pay(Value lord, const std::string& kind, double amount);       // all or nothing
std::string moneyName(const std::string& kind);

// Goods are counted by `cid` and described in data/items.json; `bid` in requests is the same number.
inline constexpr int kFragments = 20000;   // and the hero's number: a fragment of him
inline constexpr int kBlueprints = 30000;  // and the number of a piece of equipment: what the smith needs for it
inline constexpr int kPages = 40000;       // the same: several of them make the blueprint
Value item(int cid);                      // absent when there is no such thing
int itemsOf(const Value& lord, int cid);
void addItems(Value lord, int cid, int number);  // negative: takes
Value itemRow(const Value& lord, int cid);       // as lists of goods show it, with the price when it can be bought

// Awards in the data: [[cid, number] …], [kind of money as a text, amount],
// ["hero", number] or ["gear", number].
Value awardFaces(const Value& goods);
void addGoods(Call&, const Value& goods);
void giveGoods(Call&, const Value& goods);  // and shows them

}  // namespace qv
