#include "app/parts/MoneyView3.h"

#include <cmath>

#include "app/economy/qvGlobalManager.h"
#include "app/navigation/Screens.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/ProgressBar.h"
#include "kit/Countdown.h"
#include "kit/FieldResources.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kCell{146, 37};
constexpr float kBetween = 181, kBelow = 45;

}  // namespace

MoneyView3::MoneyView3(Form form) {
    setSize({870, 38});
    for (std::size_t i = 0; i < kFieldResources.size(); ++i) {
        const bool second = form == Form::TwoRows && i >= 3;
        const float column = static_cast<float>(second ? i - 3 : i);
        createMoneyNode(kFieldResources[i].id, {kBetween * column, size().h / 2 - (second ? kBelow : 0)});
    }
    scope().on(eventSys::NAME_USERRESDATA, [this](const Value&) { updateResUI(); });
}

void MoneyView3::createMoneyNode(int id, Vec2 left) {
    auto* cell = place(*this, createAmountPlate(kCell), left, kByLeft);
    const Vec2 middle{kCell.w / 2, kCell.h / 2};
    auto* bar = cell->add<ProgressBar>("home/zy_load.png");
    bar->setPosition(middle);
    bar->setOpacity(140);  // its bright end would read as a stroke of the number
    cell->add<Sprite>("home/ico_money_" + std::to_string(id) + ".png")->setPosition({25, kCell.h / 2});
    auto* text = place(*cell, qvdisplay::newLabel2("", gameSys::fontSize24), middle + Vec2{14, 0});
    cell->add<qvButton>(middle, ButtonOptions{.size = kCell, .isScale = false, .clickCallback = [] {
                                                  pushScreen("BuidingResListCtrl");
                                              }});
    cells_.push_back({id, bar, text});
}

void MoneyView3::onEnter() { updateResUI(); }

void MoneyView3::updateResUI() {
    for (const Cell& cell : cells_) {
        const Value now = gqvGlobalManager().getResDataByCid(cell.id);
        const double value = std::floor(now["value"].num()), max = std::floor(now["max"].num());
        cell.text->setText(qvdisplay::formatNumber(value));
        cell.bar->setPercent(max > 0 ? percent(value, max) : value > 0 ? 100 : 0);
    }
}

}  // namespace qv
