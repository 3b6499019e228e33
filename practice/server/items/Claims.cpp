#include "practice/server/items/Claims.h"

#include <algorithm>

#include "base/Entries.h"
#include "practice/server/Records.h"
#include "practice/server/items/Goods.h"

namespace qv {

Claim::State Claim::state() const { return marks[name].is(day) ? Taken : reached ? Open : Shut; }

bool Claim::brings(int cid) const {
    return state() == Open &&
           std::ranges::any_of(entriesOf(goods), [cid](const Value& row) { return row.at(0).is(cid); });
}

Value marksOf(Value lord) { return recordIn(lord, "taken"); }

Value claim(Call& call, Claim wanted) {
    if (wanted.state() == Claim::Taken) return refuse("奖励已经领过了");
    if (wanted.state() == Claim::Shut) return refuse("还不能领取这份奖励");
    wanted.marks.set(wanted.name, wanted.day);
    if (wanted.goods.size() > 0) giveGoods(call, wanted.goods);
    return {};
}

}  // namespace qv
