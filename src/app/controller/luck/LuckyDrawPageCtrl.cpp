#include "app/controller/luck/LuckyDrawPageCtrl.h"

#include <algorithm>
#include <optional>

#include "app/controller/luck/TarotCard.h"
#include "app/message/qvAlertManager.h"
#include "app/parts/ServerButtons.h"
#include "app/parts/award/PublicPopCtrl.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/act.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr int kColumns = 3;
constexpr std::size_t kCards = 9, kButtons = 3;
constexpr float kGap = 15;
constexpr Size kFrame{kColumns * (TarotCard::kSize.w + kGap) + kGap, kColumns*(TarotCard::kSize.h + kGap) + kGap};
constexpr Size kTable{kFrame.w, kFrame.h + 65};
constexpr float kEdge = 50;  // of the outer buttons' middles

Vec2 placeOf(std::size_t card) {
    const auto column = static_cast<float>(card % kColumns), row = static_cast<float>(card / kColumns);
    return {
        kGap + TarotCard::kSize.w / 2 + column * (TarotCard::kSize.w + kGap),
        kFrame.h - kGap - TarotCard::kSize.h / 2 - row * (TarotCard::kSize.h + kGap)};
}

std::vector<float> buttonPlaces(std::size_t count) {
    if (count == 1) return {kTable.w / 2};
    if (count == 2) return {kTable.w / 4, kTable.w * 3 / 4};
    return {kEdge, kTable.w / 2, kTable.w - kEdge};
}

}  // namespace

LuckyDrawPageCtrl::LuckyDrawPageCtrl(const Value& game)
    : FortunePage(
          "LuckyDrawPageCtrl", I18N("塔罗牌"),
          "翻塔罗牌,揭晓你的奖励,如果你翻到一张翻倍卡,下次获得的奖励将会翻倍.如果连续翻到翻倍卡,奖励将会一起翻倍,直"
          "到翻到一张巨额奖牌为止") {
    isResult = true;  // of the wheel
    createDice(game["price"]);
    createRightNode(game);
}

void LuckyDrawPageCtrl::createRightNode(const Value& game, int turned) {
    if (table_) table_->remove();
    cards_.clear();
    table_ = place<Node>(*this, {size().w - 350, size().h / 2 - 30}, kByMiddle);
    table_->setSize(kTable);
    const Window window = createWindow1(*table_, kFrame);
    window.window->setPosition({0, kTable.h - kFrame.h});
    frame_ = window.content;
    const Value cards = game["award"].present() ? game["award"] : game["list"];
    for (std::size_t i = 0; i < std::min(cards.size(), kCards); ++i) {
        const int pos = static_cast<int>(i) + 1;
        cards_.push_back(place<TarotCard>(
            *frame_, placeOf(i), kByMiddle, cards.at(i), game["price"]["need_num"], [this, pos] { turn(pos); }));
        if (pos == turned) cards_.back()->turnUp();
    }
    addButtons(game["button"]);
}

// Buttons ------------------------------------------------------------------------------------------------------------

void LuckyDrawPageCtrl::addButtons(const Value& buttons) {
    buttons_.clear();
    const std::size_t count = std::min(buttons.size(), kButtons);
    const std::vector<float> places = buttonPlaces(count);
    for (std::size_t i = 0; i < count; ++i) {
        auto* button = table_->add<qvButton>(
            Vec2{places[i], 25},
            ButtonOptions{
                .fontsize = gameSys::fontSize20, .clickCallback = [this](qvButton& self) { press(self.getData()); }});
        if (!lookOf(buttons.at(i)["type"])) button->setNormalTexture("");  // words alone
        showButton(*button, buttons.at(i));
        buttons_.push_back(button);
    }
}

void LuckyDrawPageCtrl::showButton(qvButton& button, const Value& record) {
    button.setData(record);
    button.setButtonText(record["name"].text());
    if (const std::optional<Look> look = lookOf(record["type"])) button.setLook(*look);
}

void LuckyDrawPageCtrl::press(const Value& record) {
    if (!record["url"].present()) return;
    const auto pressed = [this, restarts = record["action"].is(0)](const Value& data) {
        if (restarts) return restart(data);
        if (data["retAction"].is(1)) return endGame();
        if (data["list"].present()) pushPublicPop({.type = "award_list", .data = data});
    };
    act(record["url"].text(), record["parm"], pressed, {}, {.oneAtATime = true});
}

void LuckyDrawPageCtrl::restart(const Value& game) {
    const Value buttons = game["button"];
    if (game["price"]["num"].present()) showDice(game["price"]["num"]);
    for (std::size_t i = 0; i < std::min(buttons.size(), buttons_.size()); ++i) showButton(*buttons_[i], buttons.at(i));
    for (std::size_t i = 0; i < cards_.size(); ++i)
        cards_[i]->gather({kFrame.w / 2, kFrame.h / 2}, placeOf(i), game["price"]["need_num"]);
}

// Cards --------------------------------------------------------------------------------------------------------------

// One at a time: while they are shuffled a touch reaches all that lie upon each other.
void LuckyDrawPageCtrl::turn(int pos) {
    const auto answered = [page = Weak(this), pos](const Value& reply) {
        if (page)
            page.get()->turned(pos, reply["data"]);
        else
            gqvAlertManager().createAlert(reply["data"]["msg"]);  // he learns also elsewhere what he has won
    };
    sendForGood(serverApi::act_fanpai, {{"pos", pos}}, answered, {}, {.oneAtATime = true});
}

void LuckyDrawPageCtrl::turned(int pos, const Value& game) {
    const Value message = game["msg"];
    if (game["price"]["num"].present()) showDice(game["price"]["num"]);
    if (game["list"].present() && game["button"].present()) createRightNode(game, pos);
    if (!message.present()) return;
    gqvAlertManager().createAlert(message, scope().wrap([this](const Value& answer) {
        if (answer["data"]["action"].is(1)) endGame();
    }));
}

void LuckyDrawPageCtrl::askAnew() {
    ask(serverApi::act_luopan, {}, [this](const Value& game) {
        if (!game["action"].is(1)) return endGame();
        showDice(game["price"]["num"]);
        createRightNode(game);
    });
}

// The wheel hears of it once it is back on the screen.
void LuckyDrawPageCtrl::endGame() {
    closeSelf();
    Loop::get().events.dispatch(eventSys::REF_LUCKYDRAW);
}

}  // namespace qv
