#include "app/controller/hero/LevelTab.h"

#include <algorithm>

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/guide/Guide.h"
#include "app/message/qvAlertManager.h"
#include "app/parts/hero/HeroParts.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/serverApi/card.h"
#include "constant/taskSys.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Countdown.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kTop = kFunctionHalf.h, kEdge = 20;
constexpr Size kPanel{465, 280};

std::string share(double part, double whole) { return numberText(part) + "/" + numberText(whole); }

void say(const Value& text) { gqvAlertManager().createAlertView1(text); }

}  // namespace

void LevelTab::show(const Value& data) {
    Node& half = newLeft();
    half.add(page_.createStage(hero_));
    attributes_ = place<AttributeBox>(half, {kHeroHalf.w / 2, 15}, kByBottom, hero_["base_info"]);
    newRight();
    cells_.clear();
    autoBtn_ = upgradeBtn_ = nullptr;
    if (data.present())
        drawTab(data);
    else
        requestInfo(serverApi::card_upgrade_info, [this](const Value& answer) { drawTab(answer); });
}

void LevelTab::drawTab(const Value& data) {
    data_ = data;
    levels_ = Levels(data);
    counts_.assign(levels_.potions().size(), 0);
    page_.showRedDot(data["card_info"]["remind"]);
    addHead();
    addCells();
    addFoot();
    showGrowth();
}

void LevelTab::addHead() {
    constexpr float kLine = kTop - 50, kBar = kTop - 88, kPrompt = kTop - 133, kBarWidth = 460;
    Node& half = *right();
    const Node* sign = place(half, qvdisplay::newLabel2("Lv", fontSize24, darkColor), {kEdge, kLine}, kByLeft);
    level_ = place(half, qvdisplay::newLabel2("", fontSize24), {kEdge + sign->size().w + 6, kLine}, kByLeft);
    gain_ = place(half, qvdisplay::newLabel2("", fontSize24, greenColor), {0, kLine}, kByLeft);
    place(
        half, qvdisplay::newRichText({}, data_["level_msg"].text(), {.size = fontSize18}),
        {kFunctionHalf.w - kEdge, kLine}, kByRight);
    bar_ =
        place<Progress>(half, {kFunctionHalf.w / 2, kBar}, kByMiddle, "home/upgrade_bg_0.png", "home/upgrade_bg_1.png");
    bar_->setScale(kBarWidth / bar_->size().w, 1);
    experience_ = place(half, qvdisplay::newLabel2("", fontSize16), {kFunctionHalf.w / 2, kBar});
    place(half, qvdisplay::newLabel2(I18N("点击选择经验药水"), fontSize18, darkColor), {kEdge, kPrompt}, kByLeft);
    half.add<qvButton>(
        Vec2{kFunctionHalf.w - kEdge - 46, kPrompt}, ButtonOptions{
                                                         .size = Size{92, 38},
                                                         .look = Look::Quiet,
                                                         .scale = 0.76f,
                                                         .text = I18N("重 置"),
                                                         .fontsize = fontSize20,
                                                         .clickCallback = [this] { show(data_); }});
}

void LevelTab::addCells() {
    constexpr float kColumns[] = {83, 233, 383}, kRows[] = {69, 194};
    Node* panel = place(*right(), qvdisplay::createScale9Back2(kPanel), {kFunctionHalf.w / 2, kTop - 152}, kByTop);
    cells_.clear();
    for (std::size_t i = 0; i < Levels::kKinds; ++i) addCell(*panel, i, {kColumns[i % 3], kPanel.h - kRows[i / 3]});
}

void LevelTab::addCell(Node& panel, std::size_t kind, Vec2 middle) {
    constexpr float kFace = 94;
    const bool known = kind < levels_.potions().size();
    const Potion potion =
        known ? levels_.potions()[kind] : Potion{.record = Value{{"type", faceKind::kItem}, {"status", 1}}};
    Node* cell = place<Node>(panel, middle, kByMiddle);
    cell->setSize({kFace, kFace});
    auto* face = cell->add<FaceButton>(
        potion.record, FaceOptions{
                           .callback = [this, kind] { take(kind); },
                           .noTips = true,
                           .longpress = true,
                           .swallow = true,
                           .noPlus = true});
    place(*cell, qvdisplay::newLabel2("EXP +" + numberText(potion.experience), fontSize16), {kFace / 2, -13});
    if (!known || potion.owned == 0 || potion.experience <= 0) {
        face->setCustomNumMethod("");
        qvdisplay::lockNode(*cell);
        return;
    }
    auto* minus = cell->add<qvButton>(
        Vec2{kFace - 4, kFace - 4},
        ButtonOptions{
            .normalPath = "home/btn_min.png", .longpress = true, .clickCallback = [this, kind] { giveBack(kind); }});
    cells_.resize(kind + 1);
    cells_[kind] = {face, minus};
    setCount(kind, 0);
}

void LevelTab::addFoot() {
    constexpr float kCosts = 121, kButtons = 68, kFromEdge = 160;
    cost_ =
        place<CostLine>(*right(), {kFunctionHalf.w / 2, kCosts}, kByMiddle, moneyPicture(1), data_["user_money1"], 0);
    cost_->follow(1);
    autoBtn_ = right()->add<qvButton>(
        Vec2{kFromEdge, kButtons},
        ButtonOptions{
            .normalPath = "home/btn_y_2.png", .text = I18N("自动选择"), .clickCallback = [this] { chooseAll(); }});
    upgradeBtn_ = right()->add<qvButton>(
        Vec2{kFunctionHalf.w - kFromEdge, kButtons},
        ButtonOptions{.normalPath = "home/btn_y_1.png", .text = I18N("升 级"), .clickCallback = [this] { upgrade(); }});
}

// Choosing ----------------------------------------------------------------------------------------------------------

void LevelTab::setCount(std::size_t kind, int count) {
    if (kind >= cells_.size() || !cells_[kind].face) return;
    counts_[kind] = count;
    cells_[kind].face->setCustomNumMethod(share(count, levels_.potions()[kind].owned), fontSize20);
    cells_[kind].minus->setVisible(count > 0);
}

void LevelTab::take(std::size_t kind) {
    if (kind >= cells_.size() || !cells_[kind].face) return;
    if (levels_.sum(counts_) >= levels_.usable()) return say(data_["limit_msg"]);
    if (counts_[kind] >= levels_.potions()[kind].owned) return;
    setCount(kind, counts_[kind] + 1);
    showGrowth();
}

void LevelTab::giveBack(std::size_t kind) {
    if (counts_[kind] == 0) return;
    setCount(kind, counts_[kind] - 1);
    showGrowth();
}

void LevelTab::chooseAll() {
    const std::vector<int> chosen = levels_.choose();
    for (std::size_t i = 0; i < chosen.size(); ++i) setCount(i, chosen[i]);
    showGrowth();
    if (levels_.usable() <= 0) return say(data_["limit_msg"]);
    if (levels_.owned() <= 0) return say(I18N("您当前没有经验瓶，商店可以购买！"));
}

void LevelTab::showGrowth() {
    const Growth now = levels_.after(levels_.sum(counts_));
    const int levels = now.level - levels_.level();
    level_->setText(share(now.level, levels_.limit()));
    gain_->setText(levels > 0 ? "+" + std::to_string(levels) : "");
    gain_->setPosition({level_->position().x + level_->size().w + 12, gain_->position().y});
    experience_->setText("EXP " + share(now.experience, now.span));
    bar_->setPercent(percent(now.experience, now.span));
    cost_->setCost(numberText(now.gold));
    const Value each = data_["levelup_info"]["up"];
    for (const std::string& attribute : each.keys())
        attributes_->showGain(attribute, std::max(0.0, qvdisplay::round(each[attribute].num() * levels)));
}

// Levelling ---------------------------------------------------------------------------------------------------------

void LevelTab::upgrade() {
    const double wasted = levels_.sum(counts_) - levels_.usable();
    if (wasted <= 0 || levels_.sum(counts_) == 0) return requestHeroUpgrade();
    gqvAlertManager().confirm(
        I18N("你将浪费%d点经验,是否确定使用？", static_cast<std::int64_t>(wasted)),
        right()->scope().wrap([this] { requestHeroUpgrade(); }));
}

void LevelTab::requestHeroUpgrade() {
    const std::string order = levels_.order(counts_);
    if (order.empty()) return say(I18N("『请先选择要使用的经验瓶』"));
    page_.train(
        hero_, serverApi::do_upgrade, Value{{"type", hero_["type"]}, {"bid", hero_["bid"]}, {"stuff", order}},
        "card_info");
}

// Tasks and the tutorial --------------------------------------------------------------------------------------------

Node* LevelTab::getTaskButton(int step, const Value&) {
    switch (step) {
        case taskSys::HeroFunctionCtrl_AUTO_BT_ID:
            return autoBtn_;
        case kDoIt: {  // a potion, if none is chosen yet
            if (levels_.sum(counts_) > 0) return nullptr;
            const auto potion = std::ranges::find_if(cells_, [](const Cell& cell) { return cell.face != nullptr; });
            return potion == cells_.end() ? nullptr : potion->face;
        }
        case taskSys::HeroFunctionCtrl_SHENJI_BT_ID:
            return levels_.sum(counts_) > 0 ? upgradeBtn_ : nullptr;
        default:
            return nullptr;
    }
}

}  // namespace qv
