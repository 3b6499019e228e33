#include "app/controller/world/WorldMapExtView.h"

#include <algorithm>

#include "app/controller/world/WorldCtrl.h"
#include "app/controller/world/WorldQueueCell.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/list/List.h"

namespace qv {

namespace {
constexpr Size kRow{290, 50};
constexpr float kTop = 170;
constexpr std::size_t kMostRows = 5;
}  // namespace

WorldMapExtView::WorldMapExtView(WorldCtrl& page) {
    setSize(Stage::get().view());
    const WorldQueueActions actions{
        .tapped =
            [&page](const Value& march) {
                if (isMoving(march["status"].integer()))
                    page.getMap().showInfoQueue(march);
                else
                    page.findQueueTiled(march);
            },
        .pressed = [&page](
                       const Value& event,
                       const Value& march) { page.eventRequest(eventFor(march, event), march["id"]); }};
    list_ = place<List>(
        *this, {4, size().h - kTop}, kByTopLeft, Size{kRow.w, 0},
        Rows{
            .height = kRow.h,
            .fill = [this](Node& cell, std::size_t row) { static_cast<WorldQueueCell&>(cell).setData(marches_[row]); },
            .make = [actions] { return std::make_unique<WorldQueueCell>(kRow, actions); }});
    list_->setDragging(false);
}

void WorldMapExtView::reload() {
    const Value all = worldSys::get().world_queue();
    std::vector<Value> marches;
    for (const std::string& id : all.keys())
        if (getRel(all[id]) == Relation::Own && getQueueDownTime(all[id]) > 0) marches.push_back(all[id]);
    if (std::ranges::equal(marches, marches_, {}, &Value::json, &Value::json)) return;  // his finger may lie on a row
    marches_ = std::move(marches);
    const std::size_t shown = std::min(kMostRows, marches_.size());
    list_->setViewSize({kRow.w, kRow.h * static_cast<float>(shown)});
    list_->show(marches_.size());
}

}  // namespace qv
