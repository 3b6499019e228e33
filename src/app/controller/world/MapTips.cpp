#include "app/controller/world/MapTips.h"

#include <algorithm>

#include "app/player/ServerTime.h"
#include "app/world/MapPlates.h"
#include "app/world/MapStore.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"
#include "constant/mapScreen.h"
#include "engine/Sprite.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

namespace {

constexpr double kOpens = 0.4, kGrows = 0.2;
constexpr float kBarY = -99, kTimeY = -94;

// Where the buttons stand around the middle, by their number.
std::vector<Vec2> layout(std::size_t count) {
    switch (count) {
        case 0:
            return {};
        case 1:
            return {{0, 135}};
        case 2:
            return {{-145, 0}, {145, 0}};
        case 3:
            return {{-145, 0}, {0, 150}, {145, 0}};
        default:
            return {{-145, 0}, {-76, 120}, {76, 120}, {145, 0}};
    }
}

std::string placeText(const char* format, SIdx place) {
    const GridXY at = worldSys::get().map.sIdxToSxy(place);
    return I18N(format, at.x, at.y);
}

double amountNow(const Value& cell) {
    const Value collect = cell["collect"];
    if (!cell["status"].is(1) || !collect.present()) return cell["num"].num();
    return std::max(0.0, cell["num"].num() - (qvdisplay::serverTime() - collect["start"].num()) * collect["spd"].num());
}

}  // namespace

MapTips::MapTips(const Value& record, float mapZoom) : data_(record), zoom_(mapZoom) {
    place<Sprite>(*this, {0, 0}, kByMiddle, "world/paopao.png");
    setScale(0.1f);
    run(scaleTo(1 / mapZoom, kOpens, ease::backOut));
}

void MapTips::keepSize(float mapZoom) {
    if (mapZoom == zoom_) return;
    zoom_ = mapZoom;
    stopActions();
    setScale(1 / mapZoom);
    if (bar_) bar_->setPosition({0, kBarY * std::max(1.0f, mapZoom)});
}

void MapTips::addButtons(const Value& ids, const Run& run) {
    const std::vector<Vec2> places = layout(ids.size());
    for (std::size_t i = 0; i < places.size(); ++i) {
        Value event = worldSys::get().events[ids.at(i).text()].copy();
        event.set("eventAction", ids.at(i));
        qvButton* button = createButton(event, run);
        button->setScale(0);
        button->run(together(scaleTo(1, kGrows), moveTo(places[i], kOpens, ease::backOut)));
        tipButtons_.push_back(button);
    }
}

qvButton* MapTips::createButton(const Value& event, const Run& run) {
    return add<qvButton>(
        Vec2{}, ButtonOptions{
                    .normalPath = "world/word_bs_" + event["ico"].text("20") + ".png",
                    .text = event["title"].text(),
                    .offset = {0, -38},
                    .clickCallback = [run, event] { run(event); }});
}

void MapTips::dropBar(Node& bar) {
    bar_ = &bar;
    bar.setScale(0);
    bar.run(together(scaleTo(1, kGrows), moveTo({0, kBarY * std::max(1.0f, zoom_)}, kOpens, ease::backOut)));
}

MapTiledTips::MapTiledTips(const Value& record, float mapZoom, TiledTipActions actions) : MapTips(record, mapZoom) {
    const Value buttons = record["btn"].present() ? record["btn"] : Value::list({mapScreen::kMoveHome});
    addButtons(record["isFilter"].present() ? Value::list() : buttons, actions.run);
    addInfoNode(std::move(actions.remember));
    isCountdown(std::move(actions.close));
}

void MapTiledTips::addInfoNode(std::function<void()> remember) {
    const bool hasAmount = data()["num"].present() && !data()["type"].is(TILED_TYPE_MONSTER);
    const Size size{212, hasAmount ? 63.0f : 38.0f};
    auto* bar = add<Node>();
    bar->setSize(size);
    bar->setAnchor({0.5f, 1});
    place(*bar, createMapPlate(size), {size.w / 2, size.h / 2});
    place<Sprite>(*bar, {19, 19}, kByMiddle, "world/ico_book.png")->setScale(0.8f);
    auto where = qvdisplay::newLabel2(placeText("X:%d Y:%d", {data()["id"].integer()}), 24, gameSys::redYellowColor);
    fit(*place(*bar, std::move(where), {size.w / 2, 19}), size.w - 72);
    bar->add<qvButton>(
        Vec2{size.w - 12, 19},
        ButtonOptions{.normalPath = "world/word_bs_plus.png", .clickCallback = std::move(remember)});
    if (hasAmount) addMoneyInfo(*bar);
    dropBar(*bar);
}

void MapTiledTips::addMoneyInfo(Node& bar) {
    auto* line = place(
        bar, createMoneyText(data()["ico"], 0, {.fontSize = 18, .iconScale = 0.6f}),
        {bar.size().w / 2, bar.size().h - 20});
    everySecond(*line, [this, line] { line->setString(numberText(amountNow(data()))); });
}

void MapTiledTips::isCountdown(std::function<void()> close) {
    const double end = data()["refresh_time"].num();
    if (end <= qvdisplay::serverTime()) return;
    auto* time = place<TimeNode>(*this, {0, 0}, kByMiddle, end - qvdisplay::serverTime());
    time->setTimeTextColor(gameSys::redColor);
    time->run(moveTo({0, kTimeY}, kOpens, ease::backOut));
    everySecond(*time, [end, time, close = std::move(close)] {
        const double left = end - qvdisplay::serverTime();
        if (left <= 0) return close();
        time->updateLabelTime(left);
    });
}

QueueTips::QueueTips(const Value& march, float mapZoom, QueueTipActions actions) : MapTips(march, mapZoom) {
    addButtons(worldSys::get().findMarch(march["id"])["btn"], actions.run);
    addInfoNode(std::move(actions.showTarget));
    addName();
}

void QueueTips::addInfoNode(std::function<void()> showTarget) {
    const Size size{212, 50};
    const auto [name, state] = getQueueNameWithState(data()["type"], data()["status"]);
    auto* bar = add<qvButton>(Vec2{}, ButtonOptions{.size = size, .clickCallback = std::move(showTarget)});
    bar->setAnchor(kByTop);
    place(*bar, createMapPlate(size), {size.w / 2, size.h / 2});
    place(*bar, qvdisplay::newLabel2(name + state, 18, gameSys::redYellowColor), {size.w / 2, 35});
    auto* target = place(
        *bar, qvdisplay::newLabel2(placeText("To X:%d Y:%d", {data()["to"].integer()}), 18, gameSys::redYellowColor),
        {size.w / 2, 16});
    place<ColourBox>(*bar, {size.w / 2, 5}, kByMiddle, gameSys::redYellowColor, Size{target->size().w, 1});
    dropBar(*bar);
}

void QueueTips::addName() {
    auto* name = place(*this, qvdisplay::newLabel2(data()["name"], 18, getNameColor(data())), {0, -80});
    auto* back = place(*this, createNameBand(name->size().w + 90), name->position());
    back->setZ(-0.5f);
}

}  // namespace qv
