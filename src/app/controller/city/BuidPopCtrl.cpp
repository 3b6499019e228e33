#include "app/controller/city/BuidPopCtrl.h"

#include "app/controller/city/Parts.h"
#include "app/message/qvTipManager.h"
#include "app/navigation/ServerAction.h"
#include "app/parts/QueueView.h"
#include "app/parts/ServerButtons.h"
#include "app/parts/SpeedUp.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/build.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kBox{770, 470}, kView{760, 460};
constexpr float kRow = 120, kTexts = 130, kBetweenButtons = 136, kRightButton = kView.w - 80;
enum State { kImpossible = 0, kPossible = 1, kRunning = 2 };

}  // namespace

BuidPopCtrl::BuidPopCtrl() : PopCtrl("BuidPopCtrl") {
    window_ = setBackGroundType(2, {.title = " "});  // the server names it
    window_.content->add(qvdisplay::createScale9Back2(kBox))->setPosition({400, 250});
    load();
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& removed) {
        if (removed[gameSys::kBUILD_QUEUE_TYPE1].size() > 0) load();
    });
}

void BuidPopCtrl::load() {
    ask(serverApi::build_building_queue_panel, {}, [this](const Value& data) { createView(data); });
}

// Drawn anew, the list keeps its place.
void BuidPopCtrl::createView(const Value& panel) {
    window_.updateTitle(panel["title"].text());
    const Value rows = panel["building_list"];
    const float fromTop = list_ ? list_->offset().y + list_->inner().size().h : kView.h;
    if (list_) list_->remove();
    list_ = addRows(
        *window_.content, {20, 20, kView.w, kView.h},
        {.height = kRow,
         .count = rows.size(),
         .stripes = Stripes::SecondRow,
         .fill = [&](Node& row, std::size_t i, Node& list) { addRow(row, rows.at(i), list); }});
    list_->setOffset({0, fromTop - list_->inner().size().h});
}

void BuidPopCtrl::addRow(Node& row, const Value& record, Node& list) {
    const Value building = record["build_data"];
    auto* face =
        place<FaceButton>(row, {66, kRow / 2}, kByMiddle, building, FaceOptions{.noTips = true, .touchStatus = false});
    row.add<qvButton>(
        Vec2{24, kRow - 24}, ButtonOptions{
                                 .normalPath = "home/btn_info.png",
                                 .scale = 0.7f,
                                 .swallowTouches = false,
                                 .boxNode = &list,
                                 .clickCallback = [face, record] {
                                     gqvTipManager().showTips(*face, record, qvTipManager::kNextLevelTips);
                                 }});
    addText(
        row, building["name"].text() + " Lv" + building["level"].text(), {kTexts, 80}, gameSys::yellowColor2,
        gameSys::fontSize22);
    addState(row, record);
    addButtons(row, record, list);
}

void BuidPopCtrl::addState(Node& row, const Value& record) {
    constexpr float kLine = 40;
    const Value building = record["build_data"], message = record["next"]["condition"]["msg"];
    const int state = building["is_upgrade"].integer();
    const auto text = [&row](const Value& words, float x, Colour colour) { addText(row, words, {x, kLine}, colour); };
    if (state == kRunning) {
        auto* bar = place<QueueBar>(row, {kTexts, kLine}, kByLeft);
        bar->follow(building["queue_type"].text(), building["queue_id"]);
    } else if (state == kPossible || state == kImpossible) {
        if (message.present()) return text(message, kTexts, gameSys::redColor);
        place<Sprite>(row, {kTexts + 12, kLine}, kByMiddle, "home/icon_time.png");
        const std::string time = qvdisplay::formatTime(building["build_time"].num());
        if (state == kPossible)
            text(time, kTexts + 30, gameSys::whiteColor);
        else
            text(time + "   " + building["condition_msg"].text(), kTexts + 30, gameSys::redColor);
    }
}

void BuidPopCtrl::addButtons(Node& row, const Value& record, Node& list) {
    const Value buttons = record["btn"], building = record["build_data"];
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const Value button = buttons.at(i);
        const float x = kRightButton - kBetweenButtons * static_cast<float>(buttons.size() - 1 - i);
        const bool disabled = button["disable"].is(0);
        const auto pressed = [this, button, disabled, type = building["queue_type"]] {
            if (!disabled) press(button, type);
        };
        auto* drawn = addServerButton(row, {x, kRow / 2}, button, pressed, &list);
        if (disabled) {
            drawn->setDarkEnabled(true);
            row.add(qvdisplay::newLabel2(button["msg"], gameSys::fontSize16, gameSys::redColor))->setPosition({x, 20});
        }
        if (i == 1 && building["is_upgrade"].is(kRunning)) watchFree(*drawn, building);
    }
}

void BuidPopCtrl::press(const Value& button, const Value& queueType) {
    if (button["action"].is(2)) return executeAction(button);
    if (!button["action"].is(1) || !button["url"].present()) return;
    act(button["url"].text(), button["parm"], [this, queueType](const Value& data) {
        if (!openSpeedUp(data, queueType.text()) && data["building_list"].present()) createView(data);
    });
}

}  // namespace qv
