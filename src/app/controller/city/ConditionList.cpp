#include "app/controller/city/ConditionList.h"

#include "app/controller/city/Parts.h"
#include "app/economy/qvGlobalManager.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kBox{473, 400};
constexpr float kRow = 45, kRowsHeight = 330;
constexpr float kName = 62, kNeed = 172, kMark = 338, kWay = 406;  // columns, from the left

}  // namespace

ConditionList::ConditionList(const Value& next, const Value& tips, std::function<void(const Value&)> meet)
    : meet_(std::move(meet)) {
    addTitle(*this, I18N("升级条件"), {kBox.w / 2 + 5, 470});
    box_ = place(*this, qvdisplay::createScale9Back2(kBox), {5, 40}, kByBottomLeft);
    const Value conditions = next["condition"];
    if (!conditions.present()) {
        box_->add(qvdisplay::newLabel2(next["condition_msg"], gameSys::fontSize22, gameSys::redColor))
            ->setPosition({kBox.w / 2, kBox.h / 2});
    } else {
        addText(*box_, I18N("类别"), {kName, kBox.h - 20}, gameSys::darkColor);
        addText(*box_, I18N("条件"), {kNeed, kBox.h - 20}, gameSys::darkColor);
        addRows(
            *box_, {5, kBox.h - 38 - kRowsHeight, kBox.w - 10, kRowsHeight},
            {.height = kRow, .count = conditions.size(), .fill = [&](Node& row, std::size_t i, Node& list) {
                 addRow(row, conditions.at(i), list);
             }});
    }
    box_->add(qvdisplay::newLabel2(tips, gameSys::fontSize16, gameSys::darkColor))->setPosition({kBox.w / 2, 17});
}

void ConditionList::addRow(Node& row, const Value& condition, Node& list) {
    auto* face = row.add<FaceButton>(condition, FaceOptions{.noLevel = true});
    face->setNumVisibleMethod(false);
    face->setScale(0.4f);
    face->setAnchor({0.5f, 0.5f});
    face->setPosition({32, kRow / 2});
    fit(*addText(row, condition["name"], {kName, kRow / 2}), kNeed - kName - 8);
    if (condition["type"].is(faceKind::kProp)) {
        if (!addResource(row, condition, list)) resourceTypeReach_ = false;
        return;
    }
    const bool met = condition["reach"].is(1);
    if (!met) otherTypeReach_ = false;
    fit(*addText(row, condition["cost"], {kNeed, kRow / 2}, met ? gameSys::whiteColor : gameSys::redColor),
        kMark - 20 - kNeed);
    addState(row, condition, met, list);
}

// Whether the stores hold enough of it.
bool ConditionList::addResource(Node& row, const Value& condition, Node& list) {
    const double cost = condition["cost_num"].num(), own = gqvGlobalManager().getResValueByCid(condition["cid"]);
    Resource resource{.cost = cost, .cid = condition["cid"], .met = cost <= own};
    resource.stock = place<StockLine>(row, {kNeed, kRow / 2}, kByLeft, kMark - 20 - kNeed);
    resource.stock->show(own, cost, resource.met);
    std::tie(resource.mark, resource.way) = addState(row, condition, resource.met, list);
    updateResArray_.push_back(resource);
    return resource.met;
}

ConditionList::State ConditionList::addState(Node& row, const Value& condition, bool met, Node& list) {
    if (condition["btn_invis"].is(1)) return {};
    auto* mark = row.add<Sprite>(met ? "home/checked.png" : "home/failed.png");
    mark->setScale(0.5f);
    mark->setPosition({kMark, kRow / 2});
    if (met) return {mark, nullptr};
    const bool buys = condition["type"].is(faceKind::kProp);
    auto* way = row.add<qvButton>(
        Vec2{kWay, kRow / 2}, ButtonOptions{
                                  .normalPath = buys ? "home/btn_info_jia.png" : "home/btn_info_up.png",
                                  .scale = buys ? 0.85f : 0.75f,
                                  .text = buys ? "" : I18N("前往"),
                                  .fontsize = gameSys::fontSize16,
                                  .swallowTouches = false,
                                  .boxNode = &list,
                                  .clickCallback = [this, condition] { meet_(condition); }});
    return {mark, way};
}

bool ConditionList::refresh() {
    bool all = true;
    for (Resource& resource : updateResArray_) {
        const double own = gqvGlobalManager().getResValueByCid(resource.cid);
        const bool enough = resource.cost > 0 && resource.cost <= own;
        all = all && enough;
        resource.met = resource.met || enough;
        resource.stock->show(own, resource.cost, resource.met);
        if (!enough) continue;
        if (resource.mark) resource.mark->setPicture("home/checked.png");
        if (resource.way) resource.way->setVisible(false);
    }
    if (!all || !otherTypeReach_ || resourceTypeReach_) return false;
    return resourceTypeReach_ = true;
}

}  // namespace qv
