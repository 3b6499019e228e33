#include "app/controller/arena/ArenaCtrl.h"

#include "app/message/qvTipManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/Battles.h"
#include "app/parts/WayHome.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/arena.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/others.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/Windows.h"
#include "kit/face/Plates.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kCard{182, 340};
constexpr float kFirst = 50, kStep = 213;  // where the first card stands, and from card to card
constexpr int kMarket = 5;                 // the arena's own shop
constexpr float kAboveAll = 100;

// The buttons in the lower left corner, from left to right.
void addWay(Node& layer, int place, std::function<void()> go) {
    layer.add<qvButton>(
        Vec2{140 + 125 * static_cast<float>(place), 62},
        ButtonOptions{
            .normalPath = "home/ac_fight_btn_" + std::to_string(4 - place) + ".png",
            .scale = 0.87f,
            .clickCallback = std::move(go)});
}

std::string timesText(const Value& data) { return data["fight_times"].text() + "/" + data["day_times"].text(); }

}  // namespace

ArenaCtrl::ArenaCtrl() : PageCtrl("ArenaCtrl") {
    add(qvdisplay::createFullScreenBitmapByName("home/ac_a_2.png"));
    addPageTitle(*this, I18N("竞技场"));
    addWayHome(*this);
    guildbackBtn->setZ(kAboveAll);
    askAnew();
}

void ArenaCtrl::askAnew() {
    ask(serverApi::arena_index, {}, [this](const Value& data) { createView(data); });
}

void ArenaCtrl::createView(const Value& data) {
    removeTime();
    if (view_) view_->remove();
    view_ = add<Node>();
    view_->setSize(Stage::get().view());
    const Value arena = data["arena_data"], rivals = data["list"];
    float left = kFirst + (view_->size().w - 1136) / 2;
    for (const Value& rival : rivals.rows()) {
        addRival(rival, left);
        left += kStep;
    }
    addWays();
    addHeader(arena);
    addStanding(arena);
    addRefresh(arena["refresh_money"]);
    if (arena["lock_time"].num() > 0) addCooldown(arena["lock_time"].num());
}

void ArenaCtrl::addRival(const Value& rival, float left) {
    Node* card = place(*view_, qvdisplay::createScale9Back2(kCard), {left, view_->size().h / 2 + 10}, kByLeft);
    constexpr float kMiddle = kCard.w / 2;
    auto score = std::make_unique<Node>();
    auto* icon = place<Sprite>(*score, {0, 18}, kByLeft, "home/num_f_3.png");
    icon->setScale(0.8f);
    const float digits = icon->size().w * 0.8f + 4;
    const Node* number = place(
        *score, qvdisplay::newLabelAtals(rival["rank_score"], "home/num_f_2.png", {18, 22}), {digits, 18}, kByLeft);
    score->setSize({digits + number->size().w, 36});
    Node* line = place(*card, std::move(score), {kMiddle, kCard.h - 24});
    line->setZ(1);  // before tall heroes and empty seats
    fit(*line, kCard.w - 16);

    place<Sprite>(*card, {kMiddle, 132}, kByMiddle, "home/table.png")->setScale(0.8f);
    addRivalFigure(*card, rival);
    if (rival["t_atk"].present()) {
        place<Sprite>(*card, {kMiddle, 100}, kByMiddle, "home/pa_btframe_1.png")->setSize({kCard.w - 20, 28});
        place<AmountLine>(
            *card, {kMiddle, 100}, kByMiddle, "home/ico_zhan.png", rival["t_atk"],
            AmountLook{.fontSize = fontSize18, .color = yellowColor, .iconScale = 0.6f});
    }
    if (rival["nickname"].present()) {
        place<LevelBadge>(*card, {24, 70}, kByMiddle, rival["v_level"]);
        constexpr float kName = 46, kRoom = kCard.w - kName - 8;
        Node* name = place(*card, qvdisplay::newLabel2(rival["nickname"], fontSize18), {kName, 70}, kByLeft);
        fit(*name, kRoom);
    }
    if (rival["status"].is(1)) {
        place<Sprite>(*card, {kMiddle, kCard.h / 2}, kByMiddle, "fight/ico_win.png");
        return;
    }
    card->add<qvButton>(
        Vec2{kMiddle, 30},
        ButtonOptions{.look = Look::Quiet, .text = I18N("挑 战"), .clickCallback = [=, this] { challenge(rival); }});
}

void ArenaCtrl::addRivalFigure(Node& card, const Value& rival) {
    constexpr Vec2 kFeet{kCard.w / 2, 132};
    if (!rival["face"].present()) {
        place<Sprite>(card, kFeet + Vec2{0, 10}, kByBottom, "home/jjc_kw.png");
        return;
    }
    const Node* hero =
        place<UnitFigure>(card, kFeet - Vec2{0, 13}, kByBottom, Unit::Hero, rival, UnitOptions{.scale = 0.5f});
    card.add<qvButton>(
        kFeet + Vec2{0, hero->size().h / 2},
        ButtonOptions{
            .size = hero->size(), .isScale = false, .clickCallback = [rival] {
                pushScreen("ObjTeamLineupCtrl", Value{{"id", rival["id"]}, {"uid", rival["uid"]}, {"fight", 1}});
            }});
}

void ArenaCtrl::challenge(const Value& rival) {
    const auto fights = [this](const Value& data) {
        if (data["fight_times"].present() && data["day_times"].present()) showTimes(data);
        removeTime();
    };
    askForBattle(*this, serverApi::fight_arena_fight, Value{{"id", rival["id"]}}, fights);
}

void ArenaCtrl::showTimes(const Value& data) {
    times_->setText(timesText(data));
    more_->setPosition(times_->position() + Vec2{times_->size().w + 35, 0});
}

void ArenaCtrl::addWays() {
    addWay(*view_, 0, [] { pushScreen("ArenaRankListCtrl"); });
    addWay(*view_, 1, [] { pushScreen("MallCtrl", kMarket); });
    addWay(*view_, 2, [] {
        pushScreen("LineupTeamCtrl", Value{{"team_type", kTEAM_TYPE_ARENA}, {"fromPage", "ArenaCtrl"}});
    });
}

void ArenaCtrl::addHeader(const Value& arena) {
    const float y = view_->size().h - 40;
    Node* back = place(*view_, qvdisplay::createScale9Back2({370, 68}), {10, y}, kByLeft);
    place<Sprite>(*view_, {20, y}, kByLeft, "home/icon_dw_6.png");
    place(*view_, qvdisplay::newLabel2(I18N("竞技挑战"), fontSize22, yellowColor), {90, y + 17}, kByLeft);
    const Node* when = place(
        *view_, qvdisplay::newLabel2(I18N("奖励发放时间 ") + arena["award_time"].text(), fontSize18), {90, y - 15},
        kByLeft);
    const auto explain = [this](qvButton& button) {
        askToShow(*this, serverApi::arena_arena_tips, {}, [at = Weak<qvButton>(&button)](const Value& data) {
            if (at) gqvTipManager().showTips(*at.get(), data, qvTipManager::kArenaTips);
        });
    };
    back->setSize({140 + when->size().w, back->size().h});
    view_->add<qvButton>(
        Vec2{120 + when->size().w, y}, ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = explain});
}

void ArenaCtrl::addStanding(const Value& arena) {
    const float middle = view_->size().w / 2 + 60;
    place(*view_, qvdisplay::createScale9Back2({310, 100}), {middle - 126, 55}, kByLeft);
    const auto line = [&](const std::string& title, float y) {
        return place(*view_, qvdisplay::newLabel2(title, fontSize18, yellowColor), {middle - 110, y}, kByLeft);
    };
    const Node* left = line(I18N("今日剩余挑战次数"), 86);
    times_ = place(*view_, qvdisplay::newLabel2("", fontSize18), {middle - 100 + left->size().w, 86}, kByLeft);
    const auto buy = [this] {
        act(serverApi::buy_arena_fight_once, {}, [this](const Value& told) { showTimes(told); });
    };
    more_ = view_->add<qvButton>(Vec2{}, ButtonOptions{.normalPath = "home/btn_info_jia.png", .clickCallback = buy});
    showTimes(arena);
    const Node* score = line(I18N("我的积分"), 56);
    place(*view_, qvdisplay::newLabel2(arena["rank_score"], fontSize18), {middle - 100 + score->size().w, 56}, kByLeft);
    const Node* rank = line(I18N("当前排名"), 24);
    const Vec2 at{middle - 100 + rank->size().w, 24};
    if (arena["my_rank"].num() > 0)
        place(*view_, qvdisplay::newLabelAtals(arena["my_rank"], "icon/numatk_1.png", {22, 30}), at, kByLeft);
    else
        place(*view_, qvdisplay::newLabel2(I18N("无排名"), fontSize18), at, kByLeft);
}

void ArenaCtrl::addRefresh(const Value& price) {
    const float x = view_->size().w - 90;
    place(
        *view_,
        createMoneyText(price["type"], price["num"], {.fontSize = fontSize18, .color = yellowColor, .iconScale = 0.7f}),
        {x, 84});
    const auto refresh = [this] {
        act(serverApi::arena_do_refresh_arena, {}, [this](const Value& data) {
            if (data.present()) createView(data);
        });
    };
    view_->add<qvButton>(Vec2{x, 42}, ButtonOptions{.look = Look::Go, .text = I18N("刷新"), .clickCallback = refresh});
}

// Takes every touch but those on its own button and the way back.
void ArenaCtrl::addCooldown(double seconds) {
    const Size view = view_->size();
    const Vec2 middle{view.w / 2, view.h / 2};
    Node* layer = add<Node>();
    layer->setSize(view);
    layer->setZ(kAboveAll - 1);
    cooldown_ = layer;
    addVeil(*layer);
    constexpr Size kPanel{872, 125};
    Node* panel = place(*layer, qvdisplay::scale9BgCustom("home/bg_zk.png", {}, {400, 40, 72, 12}, kPanel), middle);
    const Node* caption =
        place(*panel, qvdisplay::newLabel2(I18N("冷却时间"), fontSize24, yellowColor), {230, 62}, kByLeft);
    auto* time = place(*panel, qvdisplay::newLabel2("", fontSize24), {250 + caption->size().w, 62}, kByLeft);
    panel->add<qvButton>(
        Vec2{kPanel.w - 240, 62},
        ButtonOptions{.text = I18N("消除时间"), .fontsize = fontSize20, .clickCallback = [this] {
                          act(serverApi::show_arena_reset_time, {}, [this](const Value&) { removeTime(); });
                      }});
    everySecond(*layer, [this, time, rest = Countdown(seconds)] {
        time->setText(qvdisplay::formatTime(rest.left()));
        if (rest.over()) removeTime();
    });
}

void ArenaCtrl::removeTime() {
    if (cooldown_) cooldown_.get()->remove();
}

}  // namespace qv
