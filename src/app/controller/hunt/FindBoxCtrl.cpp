#include "app/controller/hunt/FindBoxCtrl.h"

#include "app/controller/hunt/FindBoxPopCtrl.h"
#include "app/controller/hunt/HuntBoard.h"
#include "app/controller/hunt/Prize.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/MoneyView.h"
#include "app/parts/WayHome.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/act.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kListWidth = 170, kRow = 100;
constexpr std::size_t kRowsInView = 6;
constexpr Size kPanel{243, 480};
constexpr Vec2 kDice{kPanel.w / 2, 310}, kThrow{kPanel.w / 2, 190};
constexpr float kDiceScale = 0.6f;
constexpr int kFinished = 2;  // status after the last stage

std::string timesText(const Value& data) { return data["times"].text("0") + "/" + data["t_times"].text("0"); }

}  // namespace

FindBoxCtrl::FindBoxCtrl() : PageCtrl("FindBoxCtrl") {
    const Size view = Stage::get().view();
    add(qvdisplay::createFullScreenBitmapByName("home/bz_dj.png"));
    place<MoneyView>(*this, {view.w / 2, view.h - 5}, kByTop);
    addWayHome(*this);
    askAnew();
}

void FindBoxCtrl::askAnew() {
    const auto show = [this](const Value& data) {
        createLeftView(data);
        createRightData(data);
    };
    ask(serverApi::act_duobao, {}, show, [this] {
        if (throw_) throw_->setUsable(true);
    });
}

// The prizes of the day

void FindBoxCtrl::createLeftView(const Value& data) {
    const Size view = Stage::get().view();
    if (left_) left_->remove();
    left_ = add<Node>();
    left_->setSize(view);
    prizes_ = data["award"];
    stage_ = static_cast<std::size_t>(std::max(0, data["act_duobao"]["current"].integer())) +
             (data["msg"].present() ? 1 : 0);
    place(
        *left_,
        qvdisplay::scale9BgCustom("home/shop_back.png", {0, 0, 22, 22}, {8, 8, 6, 6}, {kListWidth, view.h + 30}),
        {0, view.h / 2}, kByLeft);
    list_ = left_->add<List>(
        Size{kListWidth, view.h},
        Rows{.height = kRow, .fill = [this](Node& cell, std::size_t row) { fillPrize(cell, row); }});
    list_->show(prizes_.size());
    showStage();
    place(*left_, qvdisplay::newLabel2(data["reset"], fontSize16, darkColor), {view.w - 15, 18}, kByRight);
}

void FindBoxCtrl::fillPrize(Node& cell, std::size_t row) {
    const std::size_t number = row + 1;
    const Vec2 middle{kListWidth / 2 - 10, kRow / 2};
    place(cell, createPrize(prizes_.at(row), {.boxNode = list_}), middle)->setScale(0.9f);
    if (number < stage_) place<Sprite>(cell, middle, kByMiddle, "home/ac_get_1.png");
    const bool done = stage_ == prizes_.size() + 1 && number == prizes_.size();
    if (number == stage_ || done)
        place<Sprite>(cell, {kListWidth - 4, kRow / 2}, kByRight, "home/btn_nextpage.png")->setFlip(true, false);
}

void FindBoxCtrl::showStage() {
    list_->refresh();
    if (stage_ > kRowsInView) list_->scrollToEnd();
}

// The board and the dice

void FindBoxCtrl::createRightData(const Value& data) {
    const Size view = Stage::get().view();
    if (content_) content_->remove();
    content_ = add<Node>();
    content_->setSize(view);
    board_ = place<HuntBoard>(*content_, {view.w / 2 - 35, view.h / 2}, kByMiddle, data["map"], data["act_duobao"]);
    addDicePanel(data);
}

void FindBoxCtrl::addDicePanel(const Value& data) {
    const Size view = Stage::get().view();
    Node* panel = place<Node>(*content_, {view.w - 5, view.h / 2 - 15}, kByRight);
    panel->setSize(kPanel);
    const float middle = kPanel.w / 2;
    place<Sprite>(*panel, {middle, kPanel.h - 40}, kByMiddle, "home/pa_btframe_1.png");
    auto name = qvdisplay::newLabel2(data["stage_name"], fontSize22, yellowColor);
    fit(*place(*panel, std::move(name), {middle, kPanel.h - 40}), kPanel.w);
    throw_ = panel->add<qvButton>(
        kThrow, ButtonOptions{
                    .normalPath = "home/btn_b_zd_0.png",
                    .text = I18N("投     掷"),
                    .clickCallback = [this, day = data["curr_day"]] { throwDice(day); }});
    dice_ = place<Sprite>(*panel, kDice, kByMiddle, "register/dice1.png");
    dice_->setScale(kDiceScale);
    dice_->setZ(1);
    const auto line = [&](const std::string& title, float y) {
        return place(*panel, qvdisplay::newLabel2(title, fontSize18, darkColor), {middle + 30, y}, kByRight);
    };
    line(I18N("免费投掷次数"), 120);
    times_ = place(*panel, qvdisplay::newLabel2(timesText(data), fontSize18), {middle + 40, 120}, kByLeft);
    line(I18N("或消费"), 85);
    auto price = createMoneyText(moneySys::kGems, data["need_money"], {.fontSize = fontSize18, .iconScale = 0.7f});
    fit(*place(*panel, std::move(price), {middle + 40, 85}, kByLeft), middle - 40);
}

void FindBoxCtrl::throwDice(const Value& day) {
    const bool sent = sendRequest(
        serverApi::act_duobao_go, Value{{"curr_day", day}},
        [this](const Value& reply) {
            if (reply["msg"].present()) return askAnew();  // refused, and the player has been told why
            const Value data = reply["data"];
            times_->setText(timesText(data));
            throw_->setUsable(false);  // the board may be new since he was asked
            if (data["const_money3"].num() > 0) showCost(data["const_money3"]);
            roll(data["rand_num"].integer(1), [this, data] {
                board_->walk(data["line"], [this, data] { arrived(data); });
            });
        },
        [this](const Value& reply) {
            if (reply.present()) askAnew();  // the day may be another one
        });
    if (sent) throw_->setUsable(false);
}

void FindBoxCtrl::showCost(const Value& price) {
    Node* panel = throw_->parent();
    auto* cost = place(*panel, createMoneyText(moneySys::kGems, price, {.iconScale = 0.5f}), kThrow);
    cost->setZ(2);
    cost->passOpacity(true);
    cost->run(seq(together(moveBy({0, 200}, 1), fadeOut(1)), removeSelf()));
}

// Up and down again, while it turns.
void FindBoxCtrl::roll(int number, std::function<void()> lies) {
    constexpr float kHeight = 200;
    const FrameList frames("animation/dice_ani.plist");
    const auto count = static_cast<double>(frames.size());
    auto* rolling = place<Sprite>(*dice_->parent(), kDice, kByMiddle);
    rolling->setScale(kDiceScale);
    rolling->setZ(3);
    dice_->setVisible(false);
    rolling->run(
        seq(together(
                repeat(3, playFrames(frames, 0.03)),
                seq(moveBy({0, kHeight}, 0.05 * count, ease::out), moveBy({0, -kHeight}, 0.055 * count, ease::in))),
            call([this, number, lies = std::move(lies)] {
                dice_->setPicture("register/dice" + std::to_string(number) + ".png");
                dice_->setVisible(true);
                lies();
            }),
            removeSelf()));
}

void FindBoxCtrl::arrived(const Value& data) {
    if (const Value message = data["msg"]; message.present()) {
        board_->markTaken(data["act_duobao"]);
        showHuntMessage(message);
    }
    if (!data["stage_clear"].present()) return throw_->setUsable(true);
    gqvLayerManager().push(std::make_unique<FindBoxPopCtrl>(
        data["stage_clear"], scope().wrap([this](const Value& next) { upDataContentView(next); })));
}

void FindBoxCtrl::upDataContentView(const Value& next) {
    if (!next.present()) return askAnew();  // the prize was refused
    if (next["status"].is(kFinished)) {
        throw_->setUsable(true);
        ++stage_;
    } else {
        stage_ = static_cast<std::size_t>(std::max(0, next["stage_id"].integer()));
        createRightData(next);
    }
    showStage();
}

}  // namespace qv
