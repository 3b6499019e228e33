#include "app/controller/activity/LevelAwards.h"

#include "app/controller/activity/ActivityRow.h"
#include "app/navigation/BaseCtrl.h"
#include "constant/serverApi/others.h"
#include "kit/list/List.h"

namespace qv {

LevelAwards::LevelAwards(BaseCtrl& page, const Value& data) : page_(page) {
    const Value awards = data["list"];
    list_ = add<List>(Size{520, 380}, Rows{.height = 145, .fill = [this, awards](Node& cell, std::size_t row) {
                                               fill(cell, awards.at(row));
                                           }});
    list_->setPosition({10, 0});
    showClaims(*list_, awards, "status");
}

void LevelAwards::fill(Node& cell, Value award) {
    auto* row = cell.add<ActivityRow>(cell.size(), award["title"], list_);
    row->addPrizes(award["award"], 87);
    row->addClaim(award["status"], [this, award] {
        const auto taken = [this, award = award](const Value&) mutable {
            award.set("status", kTaken);
            list_->refresh();
        };
        page_.act(serverApi::get_award_level, {{"id", award["id"]}}, scope().wrap(taken));
    });
}

}  // namespace qv
