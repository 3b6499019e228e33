#include "app/controller/hero/AptitudeTab.h"

#include "app/controller/hero/AptitudeRow.h"
#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/message/qvTipManager.h"
#include "app/parts/hero/HeroParts.h"
#include "constant/I18N.h"
#include "constant/serverApi/card.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kTop = kFunctionHalf.h, kMiddle = kFunctionHalf.w / 2;
constexpr Size kFoot{470, 128};

// What each aptitude is good for.
Value rules() {
    return Value{
        {"title", I18N("总资质 = 体资质 + 力资质 + 智资质 + 敏资质")},
        {"content", Value::list(
                        {I18N("体: 每点增加英雄格挡,韧性,闪避[color=#FF0000](骑兵有额外加成)[/color]"),
                         I18N("力: 每点增加英雄破击,韧性[color=#FF0000](步兵有额外加成)[/color]"),
                         I18N("敏: 每点增加英雄闪避,闪避[color=#FF0000](弓箭有额外加成)[/color]"),
                         I18N("智: 每点增加英雄暴击,格挡[color=#FF0000](法师有额外加成)[/color]")})}};
}

}  // namespace

void AptitudeTab::show(const Value& data) {
    Node& half = newLeft();
    half.add(page_.createStage(hero_));
    attributes_ = place<AttributeBox>(half, {kHeroHalf.w / 2, 15}, kByBottom);
    newRight();
    rows_.clear();
    spread_ = 0;
    if (data.present())
        drawTab(data);
    else
        requestInfo(serverApi::card_qty_info, [this](const Value& answer) { drawTab(answer); });
}

void AptitudeTab::drawTab(const Value& data) {
    constexpr float kFirst = kTop - 100, kRow = 72;
    const Value card = data["card_info"];
    attributes_->show(card["base_info"]);
    page_.showRedDot(card["remind"]);
    remain_ = data["remain"].integer();
    addHead(data);
    float y = kFirst;
    for (const Value& aptitude : data["qty_list"].rows()) {
        rows_.push_back(place<AptitudeRow>(
            *right(), {kMiddle, y}, kByTop, aptitude, remain_ > 0,
            [this](AptitudeRow& row, int points) { return spread(row, points); }));
        y -= kRow;
    }
    addTraining(data);
    addChoice();
    showSpread(false);
}

void AptitudeTab::addHead(const Value& data) {
    constexpr float kLine = kTop - 55;
    constexpr Size kPlate{110, 36};
    auto* info = right()->add<qvButton>(
        Vec2{42, kLine}, ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = [](qvButton& button) {
                                           gqvTipManager().showTips(button, rules(), qvTipManager::kQualityTips);
                                       }});
    const float first = info->position().x + info->size().w / 2 + 10;
    const auto text = [&](const Value& words, float x, Colour colour) {
        return place(*right(), qvdisplay::newLabel2(words, fontSize22, colour), {x, kLine}, kByLeft);
    };
    const Node* title = text(I18N("总资质"), first, darkColor);
    text(data["qty"].text("0"), first + title->size().w + 10, whiteColor);
    text(I18N("潜力点"), 270, darkColor);
    Node* plate = place(*right(), createAmountPlate(kPlate), {350, kLine}, kByLeft);
    free_ = place(*plate, qvdisplay::newLabel2("", fontSize22, greenColor), {kPlate.w / 2, kPlate.h / 2});
    if (data["card_info"]["remind"][kREDDOT_HERO_QUALITY].num() > 0)
        place<Sprite>(*plate, {kPlate.w - 4, kPlate.h - 4}, kByMiddle, "home/pa_redpoint.png")->setScale(0.75f);
}

void AptitudeTab::addTraining(const Value& data) {
    addPrice(moneyPicture(10), data, serverApi::card_qty_info);
    right()->add<qvButton>(
        Vec2{kMiddle, 54},
        ButtonOptions{
            .normalPath = "home/btn_y_1.png", .text = I18N("培养"), .clickCallback = [this] {
                page_.train(hero_, serverApi::card_add_qty, Value{{"bid", hero_["bid"]}, {"type", 2}}, "hero_data");
            }});
}

void AptitudeTab::addChoice() {
    choice_ = place(*right(), qvdisplay::createWindowPaper(kFoot), {kMiddle, 12}, kByBottom);
    choice_->onTouch({.began = [this](const Touch& touch) { return choice_->screenBox().contains(touch.at); }});
    const auto button = [this](float x, const char* picture, const char* text, void (AptitudeTab::*press)()) {
        choice_->add<qvButton>(
            Vec2{x, kFoot.h / 2},
            ButtonOptions{
                .normalPath = picture, .text = I18N(text), .clickCallback = [this, press] { (this->*press)(); }});
    };
    button(kFoot.w * 0.3f, "home/btn_y_1.png", "取消", &AptitudeTab::takeBack);
    button(kFoot.w * 0.7f, "home/btn_y_2.png", "确认", &AptitudeTab::confirm);
}

// Free points -------------------------------------------------------------------------------------------------------

bool AptitudeTab::spread(AptitudeRow& row, int points) {
    if (spread_ + points > remain_) {
        showSpread(row.getQtyDelta() > 0);
        return false;
    }
    spread_ += points;
    const Value each = row.aptitude()["base_effect"];
    for (const std::string& attribute : each.keys()) {
        double gain = each[attribute].num() * (row.getQtyDelta() + points);
        for (const AptitudeRow* other : rows_)
            if (other != &row) gain += other->aptitude()["base_effect"][attribute].num() * other->getQtyDelta();
        attributes_->showGain(attribute, gain);
    }
    showSpread(row.getQtyDelta() + points > 0);
    return true;
}

void AptitudeTab::showSpread(bool toConfirm) {
    free_->setText(std::to_string(remain_ - spread_));
    fit(*free_, free_->parent()->size().w - 16);
    choice_->setVisible(toConfirm);
}

void AptitudeTab::takeBack() {
    for (AptitudeRow* row : rows_) row->clear();
}

void AptitudeTab::confirm() {
    std::string points;
    for (const AptitudeRow* row : rows_) points += (points.empty() ? "" : "_") + std::to_string(row->getQtyDelta());
    page_.train(
        hero_, serverApi::card_add_qty, Value{{"bid", hero_["bid"]}, {"type", 1}, {"qtys", points}}, "hero_data");
}

}  // namespace qv
