#include "app/controller/forge/SplitView.h"

#include <algorithm>
#include <utility>

#include "app/controller/forge/SplitItemsListCtrl.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/items/SplitEquipListCtrl.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/others.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Vec2 kAbove{0, 105};  // a pedestal: what is chosen, or the plus
constexpr std::size_t kPedestals = 4;

std::string numbersOf(const Value& things) {
    std::string numbers;
    for (const Value& thing : things.rows()) numbers += (numbers.empty() ? "" : ",") + thing["bid"].text();
    return numbers;
}

std::string limitOf(const SplitMode& mode) {
    return I18N(mode.kind == faceKind::kHero ? "最多选择4个英雄" : "最多选择4个装备");
}

}  // namespace

SplitView::SplitView(const SplitMode& mode) : mode_(mode) {
    const Size view = Stage::get().view();
    const Vec2 middle{view.w / 2, view.h / 2};
    setSize(view);
    if (mode.reborn)
        feet_ = {middle};
    else
        feet_ = {middle + Vec2{-400, -110}, middle + Vec2{-180, 0}, middle + Vec2{180, 0}, middle + Vec2{400, -110}};
    for (const Vec2 foot : feet_) addPedestal(foot);
    take({});
    mode.reborn ? addRebornButtons() : addSplitButtons();
}

void SplitView::addPedestal(Vec2 foot) {
    place<Sprite>(*this, foot, kByMiddle, "home/table.png");
    auto* plus = add<qvButton>(
        foot + kAbove,
        ButtonOptions{
            .size = Size{94, 94}, .normalPath = "home/pa_ico_plus.png", .clickCallback = [this] { openChoice(); }});
    plus->passOpacity(true);
    plus->run(forever(seq(fadeTo(80, 1.5), wait(0.2), fadeTo(255, 1.5))));
}

void SplitView::addSplitButtons() {
    const Vec2 middle{size().w / 2, size().h / 2};
    add<qvButton>(
        middle + Vec2{0, -110},
        ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("分 解"), .clickCallback = [this] { submit(); }});
    add<qvButton>(
        middle + Vec2{0, -180},
        ButtonOptions{
            .normalPath = "home/btn_bz_3.png", .text = I18N("自动添加"), .clickCallback = [this] { proposeChoice(); }});
    count_ = place(*this, qvdisplay::newLabel2("", fontSize20, yellowColor), middle + Vec2{0, -62});
}

void SplitView::addRebornButtons() {
    constexpr Size kPlate{160, 36};
    const Vec2 middle{size().w / 2, size().h / 2};
    add<qvButton>(
        middle + Vec2{0, -70},
        ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("重 生"), .clickCallback = [this] { submit(); }});
    const std::string returns = mode_.kind == faceKind::kHero ? I18N("重生返还英雄升级和进阶所消耗的所有资源")
                                                              : I18N("重生返还装备强化的费用和镶嵌的宝石");
    place(*this, qvdisplay::onBand(qvdisplay::newLabel2(returns, fontSize24, redColor)), middle + Vec2{0, -128});
    const Node* title =
        place(*this, qvdisplay::newLabel2(I18N("消耗晶石"), fontSize20, darkColor), middle + Vec2{-10, -176}, kByRight);
    Node* plate = place(*this, createAmountPlate(kPlate), {title->position().x + 10, title->position().y}, kByLeft);
    auto* sign = place<Sprite>(*plate, {22, kPlate.h / 2}, kByMiddle, moneyPicture(3));
    sign->setScale(0.8f);
    cost_ = place(*plate, qvdisplay::newLabel2("0", fontSize20), {kPlate.w / 2 + 12, kPlate.h / 2});
}

// Choosing ----------------------------------------------------------------------------------------------------------

// Whatever is asked is asked about this choice, and ends with it.
void SplitView::openChoice() {
    const auto open = [this](const Value& data) {
        price_ = data["need_money"];
        gqvLayerManager().push(std::make_unique<SplitEquipListCtrl>(ThingChoice{
            .title = I18N(mode_.title),
            .candidates = data,
            .most = static_cast<int>(feet_.size()),
            .several = !mode_.reborn,
            .full = mode_.reborn ? "" : limitOf(mode_),
            .chosen = chosen_,
            .forGood = !mode_.reborn,
            .callback = scope().wrap([this](const Value& chosen) { take(chosen); })}));
    };
    if (mode_.reborn)
        askToShow(*shown_, serverApi::card_rebirth, Value{{"type", mode_.kind}}, open);
    else
        askToShow(*shown_, serverApi::card_split, Value{{"auto_add", 2}, {"type", mode_.kind}}, open);
}

void SplitView::proposeChoice() {
    askToShow(*shown_, serverApi::card_split, Value{{"auto_add", 1}, {"type", mode_.kind}}, [this](const Value& data) {
        take(data["list"]);
    });
}

// All of them are given away, also those for which there is no pedestal.
void SplitView::take(const Value& chosen) {
    chosen_ = chosen.present() ? chosen : Value::list();
    if (shown_) shown_->remove();
    shown_ = add<Node>();
    shown_->setZ(1);
    for (std::size_t i = 0; i < std::min(feet_.size(), chosen_.size()); ++i) addChosen(chosen_.at(i), feet_[i]);
    if (cost_) cost_->setText(chosen_.size() > 0 ? price_.text("0") : "0");
    if (count_)
        count_->setText(chosen_.size() > kPedestals ? I18N("选中数量") + " " + std::to_string(chosen_.size()) : "");
}

void SplitView::addChosen(const Value& thing, Vec2 foot) {
    constexpr Size kPlate{190, 34};
    const Vec2 middle = foot + kAbove;
    auto face = std::make_unique<FaceButton>(thing, FaceOptions{.swallow = true});
    face->setNumVisibleMethod(false);
    const float head = place(*shown_, std::move(face), middle)->size().h / 2;
    Node* plate = place(*shown_, createAmountPlate(kPlate), middle + Vec2{0, head + kPlate.h / 2 + 4});
    auto name = qvdisplay::createNicknameLabel(thing["sort"].integer(), thing["name"], fontSize18);
    fit(*place(*plate, std::move(name), {kPlate.w / 2 - 12, kPlate.h / 2}), kPlate.w - 52);
    const auto giveBack = [this, bid = thing["bid"]] {
        Value left = Value::list();
        for (const Value& one : chosen_.rows())
            if (!one["bid"].sameText(bid)) left.push(one);
        take(left);
    };
    plate->add<qvButton>(
        Vec2{kPlate.w - 14, kPlate.h / 2}, ButtonOptions{.normalPath = "home/btn_min.png", .clickCallback = giveBack});
}

void SplitView::submit() {
    if (chosen_.size() == 0) return gqvAlertManager().createAlertView1(I18N(mode_.missing));
    const auto api = mode_.reborn ? serverApi::rebirth_submit : serverApi::split_submit;
    const std::string numbers = numbersOf(chosen_);
    const auto show = [this, api, numbers](const Value& yield) {
        gqvLayerManager().push(std::make_unique<SplitItemsListCtrl>(Bargain{
            .info = I18N(mode_.reborn ? "重生可获得以下道具" : "分解可获得以下道具"),
            .yield = yield,
            .api = api,
            .parm = Value{{"preview", 0}, {"type", mode_.kind}, {"choose_list", numbers}},
            .done = scope().wrap([this] { take({}); })}));
    };
    askToShow(
        *shown_, api, Value{{"preview", 1}, {"type", mode_.kind}, {mode_.reborn ? "bid" : "choose_list", numbers}},
        show);
}

}  // namespace qv
