#include "app/controller/guild/boss/UnionBossPopCtrl.h"

#include "app/controller/guild/GuildParts.h"
#include "app/navigation/Screens.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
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

constexpr Size kWindow{620, 440}, kWords{590, 120}, kBar{590, 110}, kFoot{590, 165};
constexpr int kGathers = 1, kSummons = 2, kLists = 3;  // `type` of the record
constexpr int kAsks = 1, kOpensList = 2;               // `action` of its button

}  // namespace

UnionBossPopCtrl::UnionBossPopCtrl(const Value& info) : PopCtrl("UnionBossPopCtrl", {.size = kWindow}) {
    window_ = setBackGroundType(2, {.title = I18N("公会Boss")}).content;
    show(info);
    const auto load = [this] { ask(serverApi::guild_guild_boss_info, {}, [this](const Value& now) { show(now); }); };
    onGuildNews(scope(), load);
    scope().on(eventSys::KEY_SHOPBUY_EVENT, [load](const Value&) { load(); });  // perhaps what he lacked to offer
}

void UnionBossPopCtrl::show(const Value& info) {
    if (!info.present()) return;
    if (info["type"].is(kLists)) {
        if (pushScreen("UnionBossCtrl", info)) closeSelf();
        return;
    }
    if (content_) content_->remove();
    content_ = window_->add<Node>();
    Node* words = place(*content_, qvdisplay::createScale9Back2(kWords), {kWindow.w / 2, kWindow.h - 12}, kByTop);
    auto text = qvdisplay::newLabel2(info["info_1"], fontSize20);
    text->setBox({kWords.w - 50, 0});
    place(*words, std::move(text), {kWords.w / 2, kWords.h / 2});
    addProgress(info["info_2"]);
    if (info["type"].is(kGathers)) addOffering(info["info_3"], info["btn"]);
    if (!info["type"].is(kSummons)) return;
    Node* foot = place(*content_, qvdisplay::createScale9Back2(kFoot), {kWindow.w / 2, 12}, kByBottom);
    place(*foot, qvdisplay::newRichText({kFoot.w - 60, 0}, info["info_3"], {.size = fontSize20}), {kFoot.w / 2, 112});
    foot->add<qvButton>(
        Vec2{kFoot.w / 2, 42},
        ButtonOptions{.text = I18N("前往召唤"), .fontsize = fontSize22, .clickCallback = [this, button = info["btn"]] {
                          press(button);
                      }});
}

void UnionBossPopCtrl::addProgress(const Value& progress) {
    Node* back = place(*content_, qvdisplay::createScale9Back2(kBar), {kWindow.w / 2, kWindow.h - 140}, kByTop);
    const Vec2 at{kBar.w / 2, 64};
    auto* bar = place<Progress>(
        *back, at, kByMiddle, "home/load_num_0.png", "home/load_num_1.png",
        percent(progress["cur_num"].num(), progress["need_num"].num()));
    bar->setScale((kBar.w - 80) / bar->size().w, 1.3f);
    place(
        *back, qvdisplay::newLabel2(progress["cur_num"].text("0") + "/" + progress["need_num"].text("0"), fontSize20),
        at);
    if (progress["cool_time"].num() <= 0) return;
    // Zero is shown for a second before the text goes.
    auto* time = place(*back, qvdisplay::newLabel2("", fontSize18, redColor), {kBar.w / 2, 26});
    everySecond(*time, [time, end = Countdown(progress["cool_time"].num() + 1)] {
        time->setText(end.over() ? "" : I18N("冷却  ") + qvdisplay::formatTime(end.left() - 1));
    });
}

void UnionBossPopCtrl::addOffering(const Value& reward, const Value& button) {
    Node* foot = place(*content_, qvdisplay::createScale9Back2(kFoot), {kWindow.w / 2, 12}, kByBottom);
    const struct {
        const char *picture, *field;
    } kinds[] = {
        {"home/ico_gh_m_5.png", "donate_value"},
        {"home/ico_gh_m_2.png", "guild_exp"},
        {"home/ico_money_50.png", "honner"}};
    place(*foot, qvdisplay::newLabel2(I18N("获取"), fontSize20, darkColor), {110, 132}, kByLeft);
    float x = 180;
    for (const auto& [picture, field] : kinds) {
        fit(*place<AmountLine>(
                *foot, {x, 132}, kByLeft, picture, reward[field],
                AmountLook{.fontSize = fontSize20, .iconScale = 0.75f}),
            106);
        x += 110;
    }
    constexpr Size kButton{250, 84};
    auto* offer = foot->add<qvButton>(
        Vec2{kFoot.w / 2, 58}, ButtonOptions{
                                   .isScale9 = true,
                                   .scale9Size = kButton,
                                   .text = button["name"].text(),
                                   .offset = {46, 0},
                                   .clickCallback = [this, button] { press(button); }});
    auto* face = place<FaceButton>(
        *offer, {60, kButton.h / 2 + 2}, kByMiddle, button, FaceOptions{.noTips = true, .touchStatus = false});
    face->setScale(0.5f);
    face->setCustomNumMethod("x" + button["need_num"].text("0"), fontSize30);
}

void UnionBossPopCtrl::press(const Value& button) {
    if (button["action"].is(kAsks) && button["url"].present())
        act(button["url"].text(), {}, [this](const Value& now) { show(now); });
    if (button["action"].is(kOpensList)) pushScreen("UnionBossCtrl");
}

}  // namespace qv
