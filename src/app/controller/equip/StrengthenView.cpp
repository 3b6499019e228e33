#include "app/controller/equip/EquipParts.h"
#include "app/controller/equip/EquipView.h"
#include "app/parts/hero/HeroParts.h"
#include "app/sound/qvSoundManager.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/moneySys.h"
#include "constant/serverApi/card.h"
#include "constant/taskSys.h"
#include "engine/Frames.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kMiddle = kFunctionHalf.w / 2, kTop = kFunctionHalf.h;
constexpr Size kFrame{225, 190};

}  // namespace

StrengthenView::StrengthenView(EquipFunctionCtrl& page, const Value& card, bool shines)
    : EquipView(page), bid_(card["bid"]) {
    constexpr float kFace = kTop - 155;
    addNote(*this, I18N("分解装备返还所有强化费用"), kTop - 36);
    fit(*place(
            *this, qvdisplay::createNicknameLabel(card["sort"].integer(), card["name"], fontSize22),
            {kMiddle, kTop - 78}),
        kFunctionHalf.w - 40);
    place(*this, createPieceOnBack(card), {kMiddle, kFace});
    auto level = std::make_unique<Node>();
    const Node* title =
        place(*level, qvdisplay::newLabel2(I18N("强化等级"), fontSize20, yellowColor), {0, 14}, kByLeft);
    const Node* value = place(
        *level, qvdisplay::newLabel2(card["level"].text() + "/" + card["level_max"].text(), fontSize20),
        {title->size().w + 10, 14}, kByLeft);
    level->setSize({title->size().w + 10 + value->size().w, 28});
    place(*this, std::move(level), {kMiddle, kTop - 240});
    addGains(card);
    addCost(card);
    once_ = addButton(kMiddle - 105, "强 化", false);
    all_ = addButton(kMiddle + 105, "一键强化", true);
    if (!shines) return;
    gqvSoundManager().playEffect(qvSoundManager::kMUSIC_qianghua);
    auto* shine = place<Sprite>(*this, {kMiddle, kFace}, kByMiddle, "");
    shine->run(seq(playFrames("animation/home/auto_equip_ani.plist"), removeSelf()));
}

void StrengthenView::addGains(const Value& card) {
    Node* frame = place(*this, createTitledFrame(kFrame, I18N("每级强化加成")), {kMiddle - 117, 205});
    addValues(*frame, card["base"], card["up_base"]);
}

void StrengthenView::addCost(const Value& card) {
    Node* frame = place(*this, createTitledFrame(kFrame, I18N("每级强化消耗")), {kMiddle + 117, 205});
    place(
        *frame, createMoneyText(moneySys::kGold, card["need_money1"], {.fontSize = fontSize20, .iconScale = 0.8f}),
        {kFrame.w / 2, kFrame.h / 2 - 10});
}

qvButton* StrengthenView::addButton(float x, const char* text, bool all) {
    const auto strengthen = [this, all] {
        Value parm = Value{{"type", faceKind::kEquip}, {"bid", bid_}};
        if (all) parm.set("auto", 1);
        page_.change(serverApi::do_upequip, parm);
    };
    return add<qvButton>(
        Vec2{x, 58}, ButtonOptions{
                         .normalPath = all ? "home/btn_bz_2.png" : "home/btn_bz_1.png",
                         .text = I18N(text),
                         .clickCallback = strengthen});
}

Node* StrengthenView::getTaskButton(int step) {
    if (step == taskSys::EquipFunctionCtrl_QH_ID) return once_;
    return step == taskSys::EquipFunctionCtrl_YJQH_ID ? all_ : nullptr;
}

}  // namespace qv
