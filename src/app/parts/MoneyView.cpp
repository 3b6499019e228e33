#include "app/parts/MoneyView.h"

#include "app/message/qvTipManager.h"
#include "app/navigation/Screens.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kCell{170, 38};
enum Tag { kGold = 1, kStamina = 2, kDiamonds = 3 };

struct Line {
    std::string text;
    Colour colour = kWhite;
    float top = 0;  // from the box's upper edge
};

std::vector<Line> explain(int tag) {
    if (tag == kGold)
        return {
            {I18N("金币"), gameSys::yellowColor, 15},
            {I18N("常规游戏币"), kWhite, 40},
            {I18N("可用于英雄升级,装备强化"), kWhite, 65},
            {I18N("商店可购买"), gameSys::yellowColor, 90}};
    const Value stamina = USER_DATA["ap1"];
    const double period = stamina["retime"].num();
    const auto time = [](double seconds) { return qvdisplay::formatTime(std::max(0.0, seconds)); };
    return {
        {I18N("体力"), gameSys::yellowColor, 15},
        {I18N("进行副本闯关将会消耗体力"), kWhite, 40},
        {I18N("体力会随时间自动恢复"), kWhite, 65},
        {I18N("体力值上限120"), kWhite, 90},
        {I18N("使用道具可快速恢复"), kWhite, 115},
        {I18N("恢复一点体力: ") + time(period), gameSys::yellowColor, 165},
        {I18N("恢复全部体力: ") + time((stamina["max"].num() - stamina["value"].num()) * period), gameSys::yellowColor,
         190}};
}

void createTips(int tag, Vec2 corner) {
    constexpr int kAboveScreens = 999;
    Node* layer = openTipLayer(kAboveScreens);
    if (!layer) return;
    const Size size{250, tag == kGold ? 140.0f : 230.0f};
    auto* box = place(*layer, qvdisplay::createScale9Back11(size), corner, kByTopLeft);
    for (const Line& line : explain(tag)) {
        place(
            *box, qvdisplay::newLabel(line.text, gameSys::fontSize18, line.colour), {10, size.h - line.top},
            kByTopLeft);
    }
    if (tag == kStamina) {
        auto* rule = box->add<Sprite>("home/line0_3.png");
        rule->setSize({size.w - 10, rule->size().h});
        rule->setPosition({size.w / 2, size.h - 155});
    }
}

}  // namespace

MoneyView::MoneyView() {
    setSize({660, 50});
    for (int tag = kGold; tag <= kDiamonds; ++tag) texts_[static_cast<std::size_t>(tag - 1)] = createMoneyNode(tag);
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { updataView(); });
    scope().on(eventSys::NAME_USERAP1, [this](const Value&) { updataView(); });
}

Label* MoneyView::createMoneyNode(int tag) {
    constexpr std::array kIcons = {"home/ico_money_1.png", "home/ico_ap.png", "home/ico_money_3.png"};
    constexpr std::array kLefts = {5.0f, 240.0f, 475.0f};
    const auto index = static_cast<std::size_t>(tag - 1);
    auto* cell = place(*this, createAmountPlate(kCell), {kLefts[index], size().h / 2}, kByLeft);
    cell->add<Sprite>(kIcons[index])->setPosition({10, kCell.h / 2});
    auto* text = cell->add(qvdisplay::newLabel2("", gameSys::fontSize24));
    text->setName("text");
    text->setPosition({kCell.w / 2, kCell.h / 2});

    const auto press = [this, tag] {
        tag == kDiamonds ? static_cast<void>(pushScreen("PayCtrl"))
                         : createTips(tag, toScreen({tag == kGold ? 10.f : 250.f, 5}));
    };
    cell->add<qvButton>(
        Vec2{kCell.w / 2, kCell.h / 2}, ButtonOptions{.size = kCell, .isScale = false, .clickCallback = press});
    if (tag == kDiamonds)
        cell->add<qvButton>(
            Vec2{kCell.w - 16, kCell.h / 2}, ButtonOptions{.normalPath = "home/ico_add.png", .clickCallback = press});
    return text;
}

void MoneyView::updataView() {
    const Value amounts[] = {USER_DATA["v_money1"], USER_DATA["ap1"]["value"], USER_DATA["v_money3"]};
    constexpr float kSigns = 64;  // at both ends
    for (std::size_t i = 0; i < texts_.size(); ++i) {
        texts_[i]->setText(numberText(amounts[i].num()));
        fit(*texts_[i], kCell.w - kSigns);
    }
}

void MoneyView::onEnter() { updataView(); }

}  // namespace qv
