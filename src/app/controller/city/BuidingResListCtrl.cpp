#include "app/controller/city/BuidingResListCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/controller/city/BuildingPictures.h"
#include "app/controller/city/Parts.h"
#include "app/economy/qvGlobalManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/FieldResources.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kGrid{760, 360}, kCell{373, 112};
constexpr float kRow = 118;

std::string whole(const Value& amount) { return qvdisplay::formatNumber(std::trunc(amount.num())); }
std::string pieces(const Value& amount) { return qvdisplay::formatNumber(std::floor(std::max(0.0, amount.num()))); }

}  // namespace

BuidingResListCtrl::BuidingResListCtrl() : PopCtrl("BuidingResListCtrl") {
    board_ = setBackGroundType(2, {.title = I18N("仓库储备")}).content;
    ask(serverApi::store_list_panel, {}, [this](const Value& data) { createView(data); });
    scope().on(eventSys::NAME_USERRESDATA, [this](const Value&) { refresh(); });
}

void BuidingResListCtrl::createView(const Value& panel) {
    stores_.clear();
    if (content_) content_->remove();
    content_ = board_->add<Node>();
    if (!panel.present()) return;
    content_->add(buildingPicture(gameSys::kBUILD_ID_CANGKU, {170, 110}))->setPosition({110, 434});
    content_->add(qvdisplay::createScale9Back2(kGrid))->setPosition({400, 190});
    const Value list = panel["store_list"];
    for (std::size_t i = 0; i < std::min(list.size(), kFieldResources.size()); ++i) {
        const Value shown = list.at(i)["res_info"];
        stores_.push_back({.id = shown["cid"]});
        addStock(i);
        addCell(shown, panel["protects"][shown["cid"].text()], i);
    }
    refresh();
}

// The names belong to the places: three on the left, two beside them.
void BuidingResListCtrl::addStock(std::size_t position) {
    const FieldResource& resource = kFieldResources[position];
    const Vec2 at{position < 3 ? 230.0f : 510.0f, 470 - 36 * static_cast<float>(position % 3)};
    auto* icon = content_->add<Sprite>(resource.icon);
    icon->setScale(0.7f);
    icon->setPosition(at);
    addText(*content_, I18N(resource.name), at + Vec2{24, 0}, gameSys::darkColor);
    stores_.back().stock = addText(*content_, "", at + Vec2{80, 0});
}

void BuidingResListCtrl::addCell(const Value& shown, const Value& kept, std::size_t position) {
    auto* cell = content_->add<Node>();
    cell->setSize(kCell);
    cell->setPosition(
        {position % 2 == 0 ? 24.0f : 24 + kCell.w + 6, 370 - kRow * static_cast<float>(position / 2 + 1) + 6});
    cell->add(qvdisplay::createScale9Back4(kCell))->setPosition({kCell.w / 2, kCell.h / 2});
    place<FaceButton>(*cell, {58, kCell.h / 2}, kByMiddle, shown, FaceOptions{.noTips = true, .touchStatus = false});
    constexpr float kCaption = 114, kValue = 160, kLines[] = {86, 56, 26};
    addText(*cell, I18N("产量"), {kCaption, kLines[0]}, gameSys::darkColor);
    addText(*cell, I18N("保护"), {kCaption, kLines[1]}, gameSys::darkColor);
    addText(*cell, I18N("容量"), {kCaption, kLines[2]}, gameSys::darkColor);
    addText(*cell, pieces(kept), {kValue, kLines[1]});
    Store& store = stores_.back();
    store.production = addText(*cell, "", {kValue, kLines[0]});
    store.bar = cell->add<Progress>("home/load_exp_0.png", "home/load_exp_2.png");
    store.bar->setAnchor({0, 0.5f});
    store.bar->setPosition({kValue, kLines[2]});
    store.bar->setScale(0.72f, 1);
    store.room = cell->add(qvdisplay::newLabel2("", gameSys::fontSize14));
    store.room->setPosition({kValue + store.bar->size().w * 0.36f, kLines[2]});
    cell->add<qvButton>(
        Vec2{kCell.w - 32, kCell.h / 2},
        ButtonOptions{
            .normalPath = "home/btn_jia.png", .clickCallback = [this, shown] {
                askToShow(*this, serverApi::opt_item_panel, Value{{"type", shown["type"]}, {"cid", shown["cid"]}});
            }});
}

void BuidingResListCtrl::refresh() {
    for (const Store& store : stores_) {
        const Value now = gqvGlobalManager().getResDataByCid(store.id);
        if (store.stock) store.stock->setText(qvdisplay::stringFormatUnit(std::floor(now["value"].num())));
        store.production->setText(whole(now["spd"]) + I18N("/小时"));
        store.room->setText(pieces(now["value"]) + "/" + pieces(now["max"]));
        store.bar->setPercent(percent(now["value"].num(), now["max"].num()));
    }
}

}  // namespace qv
