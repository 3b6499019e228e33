#include "app/controller/equip/EquipParts.h"
#include "app/controller/equip/EquipView.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/hero/HeroParts.h"
#include "app/parts/items/SplitEquipListCtrl.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/serverApi/card.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kMiddle = kFunctionHalf.w / 2, kTop = kFunctionHalf.h;

}  // namespace

EquipStarView::EquipStarView(EquipFunctionCtrl& page, const Value& data) : EquipView(page), card_(data["card_info"]) {
    constexpr float kAside = 118;
    const Value next = data["card_info_next"], stuff = data["stuff"], money = stuff["money"];
    addCard(card_, kMiddle - kAside);
    addCard(next.present() ? next : card_, kMiddle + kAside);
    place<Sprite>(*this, {kMiddle, kTop - 105}, kByMiddle, "home/arrow_jj.png")->setScale(0.7f);
    if (data["info"].present())
        place(
            *this, qvdisplay::newRichText({440, 0}, data["info"], {.size = fontSize18, .color = yellowColor}),
            {kMiddle, 252});
    addMaterials(stuff);
    if (money.present()) {
        constexpr Size kCost{150, 38};
        Node* box = place(*this, createAmountPlate(kCost), {kMiddle - 110, 50});
        place(
            *box,
            createMoneyText(money["type"], money["need_money"].text("0"), {.fontSize = fontSize20, .iconScale = 0.8f}),
            {kCost.w / 2, kCost.h / 2});
    }
    rise_ = add<qvButton>(
        Vec2{money.present() ? kMiddle + 90 : kMiddle, 50},
        ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("升星"), .clickCallback = [this] { rise(); }});
    rise_->showRedDot(page_.starHints());
    rise_->setUsable(stuff.present());
}

void EquipStarView::addCard(const Value& card, float x) {
    constexpr Size kFrame{215, 108};
    fit(*place(*this, qvdisplay::createNicknameLabel(card["sort"].integer(), card["name"], fontSize20), {x, kTop - 28}),
        kFrame.w);
    place(*this, createPieceOnBack(card), {x, kTop - 105});
    place(*this, qvdisplay::createStarNode(card["star"].integer()), {x, kTop - 182});
    Node* frame = place(*this, createTitledFrame(kFrame, I18N("基本属性")), {x, kTop - 200}, kByTop);
    addValues(*frame, card["base"]);
}

void EquipStarView::addMaterials(const Value& stuff) {
    constexpr Vec2 kAt{kMiddle, 160};
    if (stuff.present()) {
        place(*this, createMaterialBox(stuff, [this](FaceButton& slot) { chooseMaterials(slot); }), kAt);
        return;
    }
    const Value locked = Value{{"type", faceKind::kItem}, {"status", 2}};
    place(*this, createMaterialBox(Value::record({{"props", Value::list({locked, locked})}}), nullptr), kAt);
}

void EquipStarView::chooseMaterials(FaceButton& place) {
    const int most = place.record()["need_num"].integer(1);
    const auto open = [this, &place, most](const Value& data) {
        const auto chosen = scope().wrap([this, &place](const Value& things) { take(place, things); });
        gqvLayerManager().push(std::make_unique<SplitEquipListCtrl>(ThingChoice{
            .title = I18N("选择装备"),
            .candidates = data,
            .most = most,
            .several = true,
            .full = I18N("最多选择") + std::to_string(most) + I18N("个装备"),
            .chosen = chosen_,
            .callback = chosen}));
    };
    ask(*this, serverApi::card_evolve_choose_stuff, Value{{"type", place.record()["type"]}, {"bid", card_["bid"]}},
        open);
}

void EquipStarView::take(FaceButton& slot, const Value& chosen) {
    chosen_ = chosen;
    slot.setCustomNumMethod(std::to_string(chosen.size()) + "/" + slot.record()["need_num"].text(), fontSize18);
    if (chosenFace_) chosenFace_.get()->remove();
    if (chosen.size() == 0) return;
    auto face = std::make_unique<FaceButton>(chosen.at(0), FaceOptions{.noTips = true, .touchStatus = false});
    face->setCustomNumMethod(std::to_string(chosen.size()) + "/" + slot.record()["need_num"].text(), fontSize18);
    chosenFace_ = Weak<Node>(place(slot, std::move(face), {slot.size().w / 2, slot.size().h / 2}));
    chosenFace_.get()->setZ(2);
}

void EquipStarView::rise() {
    std::string used;
    for (const Value& thing : chosen_.rows()) used += (used.empty() ? "" : "|") + thing["bid"].text();
    page_.change(serverApi::card_do_evolve, Value{{"type", card_["type"]}, {"bid", card_["bid"]}, {"stuff_bid", used}});
}

Node* EquipStarView::getTaskButton(int step) { return step == taskSys::EquipFunctionCtrl_UPStar_ID ? rise_ : nullptr; }

}  // namespace qv
