#include "app/controller/hunt/FindBoxPopCtrl.h"

#include "app/controller/hunt/Prize.h"
#include "app/message/qvAlertManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/act.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kPanel{580, 385};
constexpr Vec2 kPrize{kPanel.w / 2, 190};
constexpr int kChest = 1, kFloating = 4;

}  // namespace

void showHuntMessage(Value message) {
    message = message.copy();
    message.set("type", kFloating);
    gqvAlertManager().createAlert(message);
}

FindBoxPopCtrl::FindBoxPopCtrl(Value stageClear, std::function<void(const Value&)> closed)
    : PopCtrl("FindBoxPopCtrl"), stageClear_(std::move(stageClear)), closed_(std::move(closed)) {
    const Size view = Stage::get().view();
    panel_ = place(
        *this, qvdisplay::scale9BgCustom("home/msg_bg4.png", {}, {20, 20, 20, 20}, kPanel), {view.w / 2, view.h / 2});
    const Vec2 head{kPanel.w / 2, kPanel.h - 5};
    place<Sprite>(*panel_, head, kByMiddle, "home/ac_n_0.png");
    place<Sprite>(*panel_, head, kByMiddle, "home/ac_word_7.png");
    const Vec2 title{kPanel.w / 2, 285};
    place<Sprite>(*panel_, title, kByMiddle, "home/pa_btframe_1.png")->setSize({420, 40});
    place(*panel_, qvdisplay::newLabel2(stageClear_["title"], gameSys::fontSize24, gameSys::yellowColor), title);
    place<Sprite>(*panel_, kPrize, kByMiddle, "home/di_8.png");
    prize_ = place(*panel_, createPrize(stageClear_["face"]), kPrize);
    prize_->setScale(0.9f);
    button_ = panel_->add<qvButton>(
        Vec2{kPanel.w / 2, 70}, ButtonOptions{
                                    .text = stageClear_["button"].is(kChest) ? I18N("打开宝箱") : I18N("领 取"),
                                    .fontsize = gameSys::fontSize20,
                                    .clickCallback = [this] { press(); }});
}

void FindBoxPopCtrl::press() {
    if (!claimed_) {
        act(
            serverApi::act_stage_clear_award, {}, [this](const Value& data) { claimed(data); },
            [this] { addWayOut(); });
        return;
    }
    const auto closed = closed_;
    const Value next = next_;
    closeSelf();
    closed(next);
}

// A prize that is refused, for instance since the day is over, must not hold the player here.
void FindBoxPopCtrl::addWayOut() {
    if (guildbackBtn) return;
    guildbackBtn = panel_->add<qvButton>(
        Vec2{kPanel.w - 20, kPanel.h - 20}, ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = [this] {
                                                              claimed_ = true;
                                                              press();
                                                          }});
}

void FindBoxPopCtrl::claimed(const Value& data) {
    claimed_ = true;
    next_ = data["next_stage"].present() ? data["next_stage"] : data;
    const bool rolls = stageClear_["button"].is(kChest) && data["my_award"].present() && data["award_list"].size() > 0;
    rolls ? roll(data) : showPrize(data);
}

// Three rounds of all that could be in the chest, then what is.
void FindBoxPopCtrl::roll(const Value& data) {
    constexpr Size kWindow{93, 85};
    constexpr float kBetween = 120, kFirst = 318, kLast = 310;
    button_->setTouchEnabled(false);
    prize_->setVisible(false);
    Node* window = place<Clip>(*panel_, kPrize, kByMiddle, kWindow);
    Node* reel = place<Node>(*window, {kWindow.w / 2, kWindow.h / 2}, kByMiddle);
    reel->setSize(kPanel);
    const Value things = data["award_list"];
    const std::size_t rounds = 3 * things.size();
    const auto add = [&](const Value& thing, float y) {
        place(*reel, createPrize(thing, {.tips = false}), {kPanel.w / 2, y})->setScale(0.9f);
    };
    for (std::size_t i = 0; i < rounds; ++i)
        add(things.at(i % things.size()), kFirst + kBetween * static_cast<float>(i));
    const auto way = kBetween * static_cast<float>(rounds);
    add(data["my_award"], way + kLast);
    reel->run(seq(moveBy({0, -way - kBetween}, 3, ease::exponentialOut), call([this, data] {
                      button_->setTouchEnabled(true);
                      showPrize(data);
                  })));
}

void FindBoxPopCtrl::showPrize(const Value& data) {
    if (data["msg"].present()) showHuntMessage(data["msg"]);
    if (!data["next_stage"].present()) return button_->setButtonText(I18N("确定"));
    button_->setLook(Look::Go);
    button_->setButtonText(I18N("进入下一宫>>"));
}

}  // namespace qv
