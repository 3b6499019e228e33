#include "app/parts/items/SplitEquipListCtrl.h"

#include "app/message/qvAlertManager.h"
#include "app/parts/items/ItemPanel.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/isPlain.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/ItemGrid.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kContent{800, 500}, kGrid{475, 475};

int placeIn(const Value& list, const Value& thing) {  // below 0: it is not there
    for (std::size_t i = 0; i < list.size(); ++i)
        if (list.at(i)["bid"].sameText(thing["bid"])) return static_cast<int>(i);
    return -1;
}

}  // namespace

SplitEquipListCtrl::SplitEquipListCtrl(ThingChoice choice)
    : PopCtrl("SplitEquipListCtrl", {.size = kContent}), choice_(std::move(choice)) {
    const Window window = setBackGroundType(2, {.title = choice_.title});
    Node& content = *window.content;
    const Value reason = choice_.candidates["info"], things = choice_.candidates["list"];
    if (reason.present()) {
        auto text = qvdisplay::newLabel2(reason, fontSize22, darkColor);
        text->setBox({kContent.w - 60, 0}, AlignX::Middle);
        place(content, std::move(text), {kContent.w / 2, kContent.h / 2});
        return;
    }
    chooseFirst();
    detail_ = place<Node>(content, {4, 5}, kByBottomLeft);
    detail_->setSize(ItemPanel::kSize);
    place<ColourBox>(content, {305, kContent.h / 2}, kByMiddle, Colour{52, 75, 94}, Size{1, kContent.h - 20});
    addGrid(content);
    showDetail(things.at(0));
}

// Those chosen before that are still offered; else the first that nobody would miss.
void SplitEquipListCtrl::chooseFirst() {
    const Value things = choice_.candidates["list"], before = choice_.chosen;
    for (const Value& thing : things.rows()) {
        const bool isFirst = before.size() == 0 && chosen_.size() < static_cast<std::size_t>(choice_.most) &&
                             (!choice_.forGood || isPlain(thing));
        if (isFirst || placeIn(before, thing) >= 0) chosen_.push(thing);
    }
}

void SplitEquipListCtrl::addGrid(Node& content) {
    grid_ = place<ItemGrid>(
        content, {kContent.w - 10, kContent.h / 2}, kByRight, kGrid,
        ItemGridOptions{
            .height = 95,
            .counts = false,
            .tapped = [this](std::size_t number, const Value& thing) { touch(number, thing); },
            .checked = [this](const Value& thing) { return placeIn(chosen_, thing) >= 0; }});
    grid_->show(choice_.candidates["list"]);
}

void SplitEquipListCtrl::touch(std::size_t number, const Value& thing) {
    if (!take(thing)) return grid_->choose(looked_);
    looked_ = number;
    grid_->refresh();
    showDetail(thing);
}

bool SplitEquipListCtrl::take(const Value& thing) {
    const int at = placeIn(chosen_, thing);
    if (!choice_.several) {
        chosen_ = Value::list({thing});
    } else if (at >= 0) {
        chosen_.eraseAt(at);
    } else if (!choice_.full.empty() && chosen_.size() >= static_cast<std::size_t>(choice_.most)) {
        gqvAlertManager().createAlertView1(choice_.full);
        return false;
    } else {
        chosen_.push(thing);
    }
    return true;
}

void SplitEquipListCtrl::showDetail(const Value& thing) {
    const auto confirm = [this] {
        const auto callback = choice_.callback;
        const Value chosen = chosen_;
        closeSelf();
        if (callback) callback(chosen);
    };
    const ItemLook look{
        .line = ItemLook::Line::Chosen,
        .body = thing["base_info"].present() ? ItemLook::Body::Hero : ItemLook::Body::Equipment,
        .title = choice_.title,
        .chosen = std::to_string(chosen_.size()) + "/" + std::to_string(choice_.most)};
    detail_->removeChildren();
    detail_->add<ItemPanel>(thing, look, std::vector<ItemButton>{{I18N("确定"), confirm}}, nullptr);
}

}  // namespace qv
