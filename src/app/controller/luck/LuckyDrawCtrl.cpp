#include "app/controller/luck/LuckyDrawCtrl.h"

#include <utility>

#include "app/controller/luck/LuckyDrawPageCtrl.h"
#include "app/controller/luck/LuckyWheel.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/act.h"
#include "kit/Countdown.h"
#include "kit/Place.h"

namespace qv {

namespace {

constexpr int kWheel = 0, kCards = 1;  // what an answer leads to

}  // namespace

LuckyDrawCtrl::LuckyDrawCtrl()
    : FortunePage(
          "LuckyDrawCtrl", I18N("星座屋"),
          "转动星座转盘,获取丰厚奖励。每转动一次需消耗4个星座骰。如果星座轮停在纸牌上,预言者将会你免费进行塔罗牌占"
          "卜,同时你将有机会获得更丰厚的奖励！") {
    scope().on(eventSys::REF_LUCKYDRAW, [this](const Value&) { askAnew(); });
    askAnew();
}

// A prize that is being drawn is not taken off the screen. What a turn has won whose answer was lost does not show
// here: it is no question of the page, so that the next press tells it.
void LuckyDrawCtrl::askAnew() {
    reloadWaits_ = turning_;
    if (turning_) return;
    const auto answered = [this](const Value& data) {
        if (data["action"].is(kCards)) return openCards(data);
        if (data["action"].num(kWheel) == kWheel) createView(data);
    };
    const auto show = [this](bool shown) {
        if (wheel_) wheel_->setVisible(shown);
    };
    show(false);
    qv::ask(*this, serverApi::act_luopan, {}, answered, [show] { show(true); });  // then the old one still turns
}

void LuckyDrawCtrl::createView(const Value& data) {
    if (wheel_) wheel_->remove();
    createDice(data["price"]);
    wheel_ = place<LuckyWheel>(
        *this, {size().w - 345, size().h / 2 - 8}, kByMiddle, data["list"], data["price"], [this] { spin(); });
    wheel_->setScale(0.9f);  // leaves room for the title above it
    if (data["wait_time"].num() <= 0) return;
    everySecond(*wheel_, [this, left = Countdown(data["wait_time"].num()), due = false]() mutable {
        if (std::exchange(due, left.over()) && left.ended()) askAnew();
    });
}

void LuckyDrawCtrl::spin() {
    // Who has paid learns what he has won, also elsewhere.
    const auto drawn = [page = Weak(this)](const Value& reply) {
        if (page)
            page.get()->turn(reply);
        else
            gqvAlertManager().createAlert(reply["award_data"]);
    };
    const auto failed = [this](const Value&) { stand(); };
    turning_ = sendForGood(serverApi::act_luopan_go, {}, drawn, failed);
    wheel_->setReady(!turning_);
}

void LuckyDrawCtrl::turn(const Value& reply) {
    const Value data = reply["data"];
    if (!data["rand_num"].present()) return stopped(reply);
    bought_ = false;
    prize_ = reply["award_data"];
    if (data["price"]["num"].present()) showDice(data["price"]["num"]);
    wheel_->turnTo(data["rand_num"].integer(), [this, reply] { stopped(reply); });
}

void LuckyDrawCtrl::stopped(const Value& reply) {
    const Value data = reply["data"], award = reply["award_data"], price = data["price"];
    prize_ = {};
    gqvAlertManager().createAlert(award);
    if (price["num"].present() && award["get_num"].num() != 0 && !bought_)
        showDice(price["num"].num() + award["get_num"].num());
    if (data["action"].is(kCards))
        act(data["url"].text(), data["param"], [this](const Value& game) {
            if (game["action"].num(kCards) == kCards) openCards(game);  // else they have been played already
        });
    if (price["need_num"].present()) wheel_->showCost(price["need_num"]);
    stand();
}

void LuckyDrawCtrl::freeMemory() {
    FortunePage::freeMemory();
    gqvAlertManager().createAlert(std::exchange(prize_, {}));
}

void LuckyDrawCtrl::stand() {
    turning_ = false;
    wheel_->setReady(true);
    if (reloadWaits_) askAnew();
}

void LuckyDrawCtrl::openCards(const Value& game) { gqvLayerManager().push(std::make_unique<LuckyDrawPageCtrl>(game)); }

void LuckyDrawCtrl::diceBought(double) { bought_ = true; }

}  // namespace qv
