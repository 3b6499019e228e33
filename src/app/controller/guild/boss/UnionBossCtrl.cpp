#include "app/controller/guild/boss/UnionBossCtrl.h"

#include "app/message/qvTipManager.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{820, 470}, kBoard{796, 345}, kCard{200, 280};
constexpr float kStep = 250;

Value identity(const Value& boss) { return Value{{"card_id", boss["card_id"]}, {"sub_type", boss["sub_type"]}}; }

}  // namespace

UnionBossCtrl::UnionBossCtrl(const Value& record) : TabPopup("UnionBossCtrl", {.size = kWindow}), record_(record) {
    window_ =
        setTabs({I18N("普 通"), I18N("精 英"), I18N("恶 梦"), I18N("地 狱")}, {.title = I18N("召唤BOSS")}).content;
}

void UnionBossCtrl::onTab(int tab, bool first) {
    if (first && record_.present()) return createView(record_);
    if (content_) content_->remove();
    content_ = nullptr;
    record_ = {};
    ask(serverApi::guild_boss_call_list, Value{{"type", tab}}, [this](const Value& record) { createView(record); });
}

void UnionBossCtrl::createView(const Value& record) {
    record_ = record;
    chosen_ = 0;
    if (content_) content_->remove();
    content_ = window_->add<Node>();
    Node* board = place(*content_, qvdisplay::createScale9Back2(kBoard), {kWindow.w / 2, kWindow.h - 12}, kByTop);
    list_ = board->add<List>(
        Size{kBoard.w - 20, kBoard.h - 10},
        Rows{
            .height = kStep,
            .fill = [this](Node& cell, std::size_t number) { createCellNode(cell, number); },
            .tapped =
                [this](std::size_t number) {
                    chosen_ = number;
                    list_->refresh();
                },
            .way = Way::Horizontal});
    list_->setPosition({10, 5});
    list_->show(record["list"].size());
    content_->add<qvButton>(
        Vec2{kWindow.w - 110, 55}, ButtonOptions{.text = I18N("召 唤"), .clickCallback = [this] { summon(); }});
    const double cool = record["time_info"]["cool_time"].num();
    if (cool <= 0) return;
    auto* time = place(*content_, qvdisplay::newLabel2("", fontSize20, redColor), {30, 55}, kByLeft);
    everySecond(*time, [time, end = Countdown(cool)] {
        time->setText(I18N("冷却倒计时  ") + qvdisplay::formatTime(end.left()));
    });
}

void UnionBossCtrl::createCellNode(Node& cell, std::size_t number) {
    const Value boss = record_["list"].at(number);
    const bool locked = boss["info"].present();
    Node* card = place<Sprite>(
        cell, {cell.size().w / 2, cell.size().h / 2}, kByMiddle,
        "cardBg/boss_face_bg_" + boss["sort"].text("1") + ".png");
    const float middle = kCard.w / 2;
    place<Sprite>(
        *card, {middle, kCard.h / 2}, kByMiddle, "cardRole/cardHero/card_1_" + boss["ico"].text() + "_bface.png")
        ->setScale(0.9f);
    if (locked || boss["info_lev"].present()) qvdisplay::lockNode(*card);
    fit(*place(*card, qvdisplay::newLabel2(boss["info_lev"], fontSize18, redColor), {middle, kCard.h - 24}), 108);
    Node* foot = place(*card, qvdisplay::createScale9Back2({kCard.w - 16, 62}), {middle, 10}, kByBottom);
    const float x = foot->size().w / 2;
    if (locked) {
        place<Sprite>(*card, {middle, kCard.h / 2}, kByMiddle, "home/home_bbtn_lock.png");
        fit(*place(*foot, qvdisplay::newLabel2(boss["info"], fontSize18, redColor), {x, 31}), 2 * x - 10);
    } else {
        fit(*place(*foot, qvdisplay::createNicknameLabel(boss["sort"].integer(), boss["name"], fontSize18), {x, 44}),
            2 * x - 10);
        place(*foot, qvdisplay::newLabel2(I18N("生命值 : ") + boss["blood"].text("0"), fontSize16), {x, 18});
    }
    if (boss["is_call"].is(1)) place<Sprite>(*card, {middle, 150}, kByMiddle, "home/state_yzm2.png");
    if (number == chosen_)
        place(*card, qvdisplay::createScale9Back6({kCard.w + 14, kCard.h + 14}), {middle, kCard.h / 2});
    card->add<qvButton>(
        Vec2{kCard.w - 24, kCard.h - 24},
        ButtonOptions{
            .normalPath = "home/btn_info.png",
            .scale = 0.8f,
            .boxNode = list_,
            .clickCallback = [this, boss](qvButton& button) { showAwards(boss, button); }});
}

void UnionBossCtrl::showAwards(const Value& boss, Node& button) {
    askToShow(*this, serverApi::guild_boss_call_info, identity(boss), [touched = Weak(&button)](const Value& awards) {
        if (touched) gqvTipManager().showTips(*touched.get(), awards, qvTipManager::kUnionBossTips);
    });
}

void UnionBossCtrl::summon() {
    const Value boss = record_["list"].at(chosen_);
    if (!boss.present()) return;
    sendRequest(serverApi::guild_confirm_do_boss_call, identity(boss), [boss](const Value& reply) {
        if (!reply["data"].present() || hasGoneOn()) return;
        Value world = reply.copy();
        world.set("summon", boss);
        gqvSceneManager().replaceSceneWithName("WorldScene", world, {.sceneLoading = true});
    });
}

}  // namespace qv
