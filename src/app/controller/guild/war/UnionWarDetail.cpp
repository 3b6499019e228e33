#include "app/controller/guild/war/UnionWarDetail.h"

#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/ServerButtons.h"
#include "app/parts/army/TroopList.h"
#include "app/server/AppSocket.h"
#include "app/world/PlaceParts.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{860, 520}, kHead{836, 200}, kPlaces{836, 290};
constexpr int kHelps = 9, kStarts = 13, kJoins = 14;  // `type` of answers that ask for an army
constexpr int kAsks = 1, kOpens = 2, kArmySetup = 101;

// What is left of the present step, with its name, on a bar that fills. At its end `over` is called, once.
void addTime(Node& parent, const Value& rally, Vec2 middle, std::function<void()> over) {
    auto* bar = place<Progress>(parent, middle, kByMiddle, "home/load_num_0.png", "home/load_num_1.png");
    auto* time = place(parent, qvdisplay::newLabel2("", fontSize16), middle);
    const double whole = rally["total_time"].num(), use = rally["use_time"].num();
    const auto show = [bar, time, whole, step = rally["status_show"].text()](double left) {
        time->setText(step + "  " + qvdisplay::formatTime(left));
        bar->setPercent(percent(whole - left, whole));
    };
    if (whole <= 0 || use > whole) return show(use);
    everySecond(*time, [show, end = use > 0 ? Countdown(use) : Countdown(), over = std::move(over)]() mutable {
        show(end.left());
        if (end.ended()) over();
    });
}

}  // namespace

UnionWarDetail::UnionWarDetail(const Value& rally, std::function<void(const Value&)> ended, bool announced)
    : PopCtrl("UnionWarDetail", {.size = kWindow}), rally_(rally), ended_(std::move(ended)), announced_(announced) {
    window_ = setBackGroundType(2, {.title = I18N("集结详情")});
    if (!announced_) AppSocket::get().send(serverApi::PK_ClientGuildMassIn);
    onPush(serverApi::PK_PushWorldMassNotify, [this](const Value& notice) {
        const Value what = notice["data"];
        if (what["war_list"].is(1) && what["mass_qid"].num() == rally_.num()) load();
    });
    scope().on(eventSys::PROPSLIST_USED, [this](const Value&) {
        if (list_) load();
    });
    everySecond(*this, [this] { arrivals_.count(); });
    load();
}

void UnionWarDetail::freeMemory() {
    PopCtrl::freeMemory();
    if (!announced_) AppSocket::get().send(serverApi::PK_ClientGuildMassOut);
}

void UnionWarDetail::load() {
    ask(serverApi::world_war_mass_list, Value{{"queue_id", rally_}}, [this](const Value& data) { createView(data); });
}

void UnionWarDetail::createView(const Value& data) {
    if (content_) content_->remove();
    content_ = window_.content->add<Node>();
    list_ = nullptr;
    window_.updateTitle(data["title"].text(I18N("集结详情")));
    if (data["info"].present()) {
        place(*content_, qvdisplay::newLabel2(data["info"], fontSize24), {kWindow.w / 2, kWindow.h / 2});
        return;
    }
    addHead(data);
    addPlaces(data);
}

void UnionWarDetail::addHead(const Value& data) {
    Node* head = place(
        *content_,
        qvdisplay::scale9BgCustom(
            data["attack_type"].is(2) ? "home/gh_bg_m_2.png" : "home/gh_bg_m_1.png", {}, {40, 40, 20, 20}, kHead),
        {kWindow.w / 2, kWindow.h - 12}, kByTop);
    constexpr float kTarget = 110, kLines = 230;
    place(*head, qvdisplay::newLabel2(I18N("目标"), fontSize20, darkColor), {kTarget, kHead.h - 24});
    place(*head, placePicture(data["local_info"], {170, 110}, 0.5f), {kTarget, 102});
    fit(*place(*head, qvdisplay::newRichText({}, data["local_info"]["gc"], {.size = fontSize16}), {kTarget, 30}),
        2 * kTarget - 20);

    constexpr float kFirst = kHead.h - 30, kLine = 36;
    float y = kFirst;
    for (const Value& line : data["mass_info"].rows()) {
        if (y < kFirst) place<Sprite>(*head, {kLines, y + kLine / 2 + 1}, kByLeft, "home/line_2.png");
        const Node* title =
            place(*head, qvdisplay::newLabel2(line["title"], fontSize18, darkColor), {kLines, y}, kByLeft);
        const float x = kLines + title->size().w + 16;
        fit(*place(*head, qvdisplay::newRichText({}, line["content"], {.size = fontSize18}), {x, y}, kByLeft),
            kHead.w - x - 160);  // beside the buttons
        y -= kLine;
    }
    addTime(*head, data, {kLines + 160, 26}, [this] { load(); });

    const Value buttons = data["btn"];
    float at = buttons.size() > 1 ? kHead.h / 2 + 35 : kHead.h / 2;
    for (const Value& action : buttons.rows()) {
        head->add<qvButton>(
            Vec2{kHead.w - 84, at}, ButtonOptions{
                                        .look = lookOf(action["type"]),
                                        .text = action["title"].text(),
                                        .clickCallback = [this, action] { press(action); }});
        at -= 70;
    }
}

void UnionWarDetail::addPlaces(const Value& data) {
    const Value places = data["list"];
    arrivals_.take(places);
    Node* board = place(*content_, qvdisplay::createScale9Back2(kPlaces), {kWindow.w / 2, 10}, kByBottom);
    const Size room{kPlaces.w - 16, kPlaces.h - 12};
    list_ = place<TroopList>(
        *board, {8, 6}, kByBottomLeft, room, serverApi::world_war_mass_member_info,
        [this](const Value& action) { pressPlace(action); });
    list_->showTroops(places);
    if (places.size() == 0)
        place(*board, qvdisplay::newLabel2(data["info2"], fontSize22), {kPlaces.w / 2, kPlaces.h / 2});
}

void UnionWarDetail::press(const Value& action) {
    if (action["action"].is(kOpens) && action["url"].num() == kArmySetup) pushScreen("WorldBZCtrl", action["parm"]);
    if (!action["action"].is(kAsks) || !action["url"].present()) return;
    act(action["url"].text(), action["parm"], [this](const Value& data) {
        const Value over = data["remove_mass_qid"];
        if (!over.present() || !ended_) return openArmySetup(data, true);
        const auto ended = ended_;
        closeSelf();
        ended(over);
    });
}

void UnionWarDetail::pressPlace(const Value& action) {
    if (!action["action"].is(kAsks) || !action["url"].present()) return;
    act(action["url"].text(), action["parm"], [this](const Value& data) {
        if (data["msg"].present()) gqvAlertManager().createAlertView1(data["msg"]);
        openArmySetup(data, false);
    });
}

// Its way back leads here, where the places are asked for again.
void UnionWarDetail::openArmySetup(const Value& data, bool help) {
    const Value type = data["type"];
    if (type.is(kStarts) || type.is(kJoins) || (help && type.is(kHelps))) pushScreen("WorldBZCtrl", data);
}

}  // namespace qv
