#include "app/controller/world/detail/UserCenterCtrl.h"

#include "app/controller/world/WorldBZCtrl.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/letter/EmailDetail.h"
#include "app/world/worldSys.h"
#include "base/Utf8.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/mapScreen.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kWidth = 525, kHead = 105, kBorder = 30;
constexpr Size kWindow{530, 311};  // of the troops that help

}  // namespace

UserCenterCtrl::UserCenterCtrl(Value record, std::function<void(const Value&)> sent)
    : PopCtrl("UserCenterCtrl"), record_(std::move(record)), sent_(std::move(sent)) {}

void UserCenterCtrl::onQVEnter() {
    if (record_["queue_id"].present())
        showQueue();
    else if (record_["type"].is(mapScreen::kSupport))
        showSupport();
    else
        closeSelf();
}

void UserCenterCtrl::showQueue() {
    constexpr float kButtons = 50, kStep = 100;
    const Value buttons = record_["btn"];
    const float whole = buttons.present() ? 410 : 360, below = buttons.present() ? kButtons : 0;
    const Size view = Stage::get().view();
    const float top = (view.h + whole) / 2;
    const Window head = createWindow1(*this, {kWidth, kHead}, {.callback = [this] { closeSelf(); }});
    head.window->setAnchor(kByTop);
    head.window->setPosition({view.w / 2, top});
    guildbackBtn = head.close;
    addHead(*head.content);

    const Size size{kWidth, whole - kHead - 5};
    const Window body = createWindow1(*this, size);
    body.window->setAnchor(kByBottom);
    body.window->setPosition({view.w / 2, top - whole});
    const Size room{kWidth - kBorder, size.h - kBorder - below};
    Node* back = place(*body.content, qvdisplay::createScale9Back2(room), {kWidth / 2, size.h - kBorder / 2}, kByTop);
    place<EmailDetail>(*back, {room.w / 2, room.h / 2}, kByMiddle, record_["info"], Size{room.w - 10, room.h - 10});

    float x = kWidth / 2 - kStep * (static_cast<float>(buttons.size()) - 1) / 2;
    for (const Value& id : buttons.rows()) {
        const Value event = worldSys::get().events[id.text()];
        if (!event.present()) continue;
        const std::string title = event["title"].text();
        body.content->add<qvButton>(
            Vec2{x, 36}, ButtonOptions{
                             .text = title,
                             .fontsize = static_cast<float>(utf8Charlen(title) > 2 ? fontSize22 : fontSize24),
                             .clickCallback = [this, event] { press(event); }});
        x += kStep;
    }
}

void UserCenterCtrl::addHead(Node& window) {
    constexpr float kName = 100, kRow = 23;
    const Value base = record_["base"], face = base["face"];
    place<FaceButton>(window, {52, kHead / 2}, kByMiddle, face, FaceOptions{.noTips = true})->setScale(0.75f);
    place(
        window, qvdisplay::createNicknameLabel(face["sort"].integer(), base["title"], fontSize20), {kName, kHead - 26},
        kByLeft);
    float y = kHead / 2 - 2;
    for (const Value& line : base["content"].rows()) {
        place(window, qvdisplay::newLabel2(line["title"], fontSize18, darkColor), {kName, y}, kByLeft);
        place(
            window, qvdisplay::newRichText({}, line["content"], {.size = fontSize18}), {kWidth - kBorder, y}, kByRight);
        y -= kRow;
    }
}

void UserCenterCtrl::press(const Value& event) {
    if (!event["action"].is(1)) return executeAction(event);
    Value parm = parmOf(event);
    parm.set("queue_id", record_["queue_id"]);
    act(event["url"].text(), parm, [this](const Value& data) {
        if (const Value message = data["msg"]; message.present())
            gqvAlertManager().createAlert(message, scope().wrap([this](const Value&) { closeSelf(); }));
    });
}

void UserCenterCtrl::showSupport() {
    const Window window = createWindow1(*this, kWindow, {.callback = [this] { closeSelf(); }});
    const Size view = Stage::get().view();
    window.window->setAnchor(kByMiddle);
    window.window->setPosition({view.w / 2, view.h / 2});
    guildbackBtn = window.close;
    addHost(*window.content);
    addRoom(*window.content);
    addSending(*window.content);
}

// Whom they help.
void UserCenterCtrl::addHost(Node& content) {
    const Value user = record_["userinfo"], face = user["face"];
    auto* portrait = place<FaceButton>(content, {20, kWindow.h - 20}, kByTopLeft, face, FaceOptions{.noTips = true});
    portrait->setScale(70 / portrait->size().w);
    place(
        content, qvdisplay::createNicknameLabel(face["sort"].integer(), user["name"], fontSize20),
        {110, kWindow.h - 34}, kByLeft);
    place(content, qvdisplay::newLabel2(I18N("目的坐标"), fontSize18, darkColor), {110, kWindow.h - 76}, kByLeft);
    place(
        content, qvdisplay::newRichText({}, user["my_locate"], {.size = fontSize18}),
        {kWindow.w - kBorder, kWindow.h - 76}, kByRight);
    auto* rule = place<Sprite>(content, {kWindow.w / 2, kWindow.h - 120}, kByMiddle, "home/line0-6.png");
    rule->setSize({kWindow.w - 2 * kBorder, rule->size().h});
}

// How many soldiers are there for him already, and for how many there is room.
void UserCenterCtrl::addRoom(Node& content) {
    const Value storage = record_["storage"];
    place(content, qvdisplay::newLabel2(storage["tips"], fontSize18, darkColor), {kWindow.w / 2, kWindow.h - 150});
    const double now = storage["cur_num"].num(), most = storage["limit_num"].num();
    auto* bar = place<Progress>(
        content, {kWindow.w / 2 + 16, kWindow.h - 186}, kByMiddle, "home/load_num_0.png", "home/load_num_1.png",
        percent(now, most));
    place<Sprite>(*bar, {-18, bar->size().h / 2}, kByMiddle, "home/ico_ld_2.png")->setScale(0.8f);
    place(
        *bar,
        qvdisplay::newLabel2(qvdisplay::stringFormatUnit(now) + "/" + qvdisplay::stringFormatUnit(most), fontSize16),
        {bar->size().w / 2, bar->size().h / 2});
}

void UserCenterCtrl::addSending(Node& content) {
    const Value button = record_["button"];
    if (!button.present()) {
        place(content, qvdisplay::newLabel2(record_["btn_msg"], fontSize18, redColor), {kWindow.w / 2, 50});
        return;
    }
    const auto lead = [this, button] {
        if (!button["url"].present()) return;
        askToShow(*this, button["url"].text(), button["parm"], [this](const Value& data) {
            if (gqvLayerManager().push(std::make_unique<WorldBZCtrl>(data, sent_))) closeSelf();  // who goes there
        });
    };
    content.add<qvButton>(
        Vec2{kWindow.w / 2, 50}, ButtonOptions{.text = button["title"].text(), .clickCallback = lead});
}

}  // namespace qv
