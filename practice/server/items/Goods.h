// Goods as they are described, and awards of any kind.
#pragma once

#include "practice/server/Stock.h"

namespace qv {

// Goods are counted by `cid` and described in data/items.json; `bid` in requests is the same number.
inline constexpr int kFragments = 20000;    // and the hero's number: a fragment of him
inline constexpr int kBlueprints = 30000;   // and the number of a piece of equipment: what the smith needs for it
inline constexpr int kPages = 40000;        // the same: several of them make the blueprint
inline constexpr int kShards = 60000;       // the same: many of them make the piece itself
Value item(int cid);                        // absent when there is no such thing
Value itemRow(const Value& lord, int cid);  // as lists of goods show it, with the price when it can be bought

// Awards in the data: [[cid, number] …], [kind of money as a text, amount],
// ["hero", number], ["gear", number] or ["relic", kind].
inline Value gems(const Value& amount) { return Value::list({std::to_string(moneySys::kGems), amount}); }
Value awardFaces(const Value& goods);
void addGoods(Call&, const Value& goods);
void giveGoods(Call&, const Value& goods);  // and shows them

Value refuseItem(int cid);  // there are too few; leads to the shop that sells them

}  // namespace qv
