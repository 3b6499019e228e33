#include "app/controller/city/QueuePopCtrl.h"

#include <algorithm>

#include "app/controller/city/Parts.h"
#include "app/parts/QueueView.h"
#include "app/parts/ServerButtons.h"
#include "app/parts/SpeedUp.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/building.h"
#include "constant/taskSys.h"
#include "engine/ScrollView.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr float kWidth = 770, kWhole = 480, kRow = 120, kCard = 100, kWaiting = 160, kBetweenButtons = 136;

void addMessage(Node& box, const Value& text) {
    place(box, qvdisplay::newRichText({}, text, {.size = gameSys::fontSize22}), {box.size().w / 2, box.size().h / 2});
}

}  // namespace

QueuePopCtrl::QueuePopCtrl(std::string queueType) : PopCtrl("QueuePopCtrl"), queueType_(std::move(queueType)) {
    window_ = setBackGroundType(2, {.title = " "});  // the server names it
    load();
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& removed) {
        if (removed[queueType_].size() > 0) load();
    });
}

void QueuePopCtrl::load() {
    ask(serverApi::building_queue_list, Value{{"queue_type", queueType_}},
        [this](const Value& data) { createView(data); });
}

void QueuePopCtrl::createView(const Value& data) {
    if (content_) content_->remove();
    content_ = window_.content->add<Node>();
    content_->setPosition({15, 10});
    window_.updateTitle(data["title"].text());
    const bool waits = !data["list_wait_disable"].is(1);
    addRunning(data["list"], data["info1"], waits ? kWhole - kWaiting - 40 : kWhole);
    if (waits) addWaiting(data);
}

void QueuePopCtrl::addRunning(const Value& orders, const Value& message, float height) {
    auto* box = place(*content_, qvdisplay::createScale9Back2({kWidth, height}), {0, kWhole}, kByTopLeft);
    if (orders.size() == 0) {
        addMessage(*box, message);
        return;
    }
    addRows(
        *box, {5, 5, kWidth - 10, height - 10},
        {.height = kRow, .count = orders.size(), .fill = [&](Node& row, std::size_t i, Node& list) {
             createQueueTileNode(row, orders.at(i), list);
         }});
}

void QueuePopCtrl::createQueueTileNode(Node& row, const Value& order, Node& list) {
    auto* face = row.add<FaceButton>(order, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    face->setAnchor({0.5f, 0.5f});
    face->setPosition({62, kRow / 2});
    auto* name = place(
        row, qvdisplay::createNicknameLabel(order["sort"].integer(), order["name"], gameSys::fontSize22), {124, 82},
        kByLeft);
    if (order["num"].present()) {
        addText(row, "x" + order["num"].text(), {134 + name->size().w, 82}, gameSys::whiteColor, gameSys::fontSize20);
    }
    auto* bar = place<QueueBar>(row, {124, 40}, kByLeft);
    bar->follow(order["queue_type"].text(), order["queue_id"]);

    const Value buttons = order["button"];
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const Value button = buttons.at(i);
        const float x = row.size().w - 76 - kBetweenButtons * static_cast<float>(buttons.size() - 1 - i);
        auto* drawn = addServerButton(
            row, {x, kRow / 2}, button, [this, button, type = order["queue_type"]] { press(button, type); }, &list);
        if (buttons.size() != 2 || i != 1) continue;
        watchFree(*drawn, order);
        speed_ = drawn;
    }
}

void QueuePopCtrl::addWaiting(const Value& data) {
    const Label* caption =
        addText(*content_, I18N("等待队列"), {10, kWaiting + 20}, gameSys::yellowColor2, gameSys::fontSize20);
    addText(
        *content_, data["queue_wait_num_use"].text("0") + "/" + data["queue_wait_num"].text("0"),
        {24 + caption->size().w, kWaiting + 20}, gameSys::whiteColor, gameSys::fontSize20);
    auto* box = content_->add(qvdisplay::createScale9Back2({kWidth, kWaiting}));
    box->setAnchor({0, 0});
    const Value places = data["list_wait"];
    if (places.size() == 0) {
        addMessage(*box, data["info2"]);
        return;
    }
    auto* list = box->add<ScrollView>(Size{kWidth - 10, kWaiting - 10}, Way::Horizontal);
    list->setPosition({5, 5});
    list->setInnerSize({std::max(kWidth - 10, kCard * static_cast<float>(places.size())), kWaiting - 10}, true);
    for (std::size_t i = 0; i < places.size(); ++i)
        list->inner()
            .add(createWaitQueueFaceNode(places.at(i), *list))
            ->setPosition({kCard * static_cast<float>(i), 0});
}

std::unique_ptr<Node> QueuePopCtrl::createWaitQueueFaceNode(const Value& place, Node& list) {
    auto card = std::make_unique<Node>();
    const Vec2 middle{kCard / 2, 84};
    if (place["status"].num() == 0) {  // an order that waits
        Value order = place.copy();
        order.erase("status");  // its face knows by no status that there is something
        auto* face = card->add<FaceButton>(order, FaceOptions{.noTips = true, .touchStatus = false});
        face->setNumVisibleMethod(false);
        face->setAnchor({0.5f, 0.5f});
        face->setPosition(middle);
        Label* name = card->add(qvdisplay::newLabel2(place["name"], gameSys::fontSize16));
        name->setPosition({kCard / 2, 20});
        fit(*name, kCard - 8);
        const auto leave = [this, button = place["button"]] {
            if (button["url"].present() && button["parm"].present()) press(button, {});
        };
        auto* minus = card->add<qvButton>(
            middle + Vec2{38, 38},
            ButtonOptions{
                .normalPath = "home/btn_min.png", .swallowTouches = false, .boxNode = &list, .clickCallback = leave});
        minus->setName(place["button"]["parm"].json());  // who presses on when it has gone does not mean the next one
        return card;
    }
    const bool stone = place["type"].is(faceKind::kScience);
    card->add<Sprite>(stone ? "cardBg/card_face_bg_stone_0.png" : "cardBg/card_face_bg_6.png")->setPosition(middle);
    card->add<Sprite>(stone ? "cardBg/card_face_bg_stone_0_1.png" : "cardBg/card_face_bg_6_0.png")->setPosition(middle);
    if (place["status"].is(2)) {
        auto* lock = card->add<Sprite>("cardBg/card_default_equip_lock.png");
        lock->setScale(0.9f);
        lock->setPosition(middle);
    }
    card->add<Label>(
            place["desc"].text(),
            TextStyle{.size = gameSys::fontSize16, .outline = 2, .box = {kCard - 16, 0}, .x = AlignX::Middle})
        ->setPosition(middle);
    return card;
}

void QueuePopCtrl::press(const Value& button, const Value& queueType) {
    act(button["url"].text(), button["parm"], [this, queueType](const Value& data) {
        if (!openSpeedUp(data, queueType.text())) createView(data);
    });
}

Node* QueuePopCtrl::getTaskButton(int step, const Value& task) {
    return step == taskSys::QueuePopCtrl_jS_ID ? speed_.get() : PopCtrl::getTaskButton(step, task);
}

}  // namespace qv
