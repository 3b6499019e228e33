#include "app/controller/world/detail/NPCInfo.h"

#include <algorithm>
#include <array>

#include "app/controller/world/GroundLayer.h"
#include "app/controller/world/WorldCtrl.h"
#include "app/controller/world/detail/PlayerInfo.h"
#include "app/controller/world/detail/TileValues.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/DetailWindow.h"
#include "app/parts/ServerButtons.h"
#include "app/player/ServerTime.h"
#include "app/world/PlaceParts.h"
#include "app/world/tile/TiledBase.h"
#include "constant/I18N.h"
#include "constant/serverApi/room.h"
#include "engine/Sprite.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/face/FaceStrip.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

struct TileKind {
    int mapType;
    bool figure;  // of a hero or monster, else the place's own picture
    bool share, drops, note, closes;
    LineValue value;
    std::size_t mostButtons = 2;
};

namespace {

constexpr Size kLeft{300, 440}, kRight{500, 440};
constexpr float kSide = 20, kButtons = 45;
constexpr int kPlayer = 60, kCamp = 72;

constexpr TileKind kKinds[] = {
    {.mapType = 51, .figure = true, .share = false, .drops = true, .note = true, .closes = true, .value = plainValue},
    {.mapType = 52, .figure = true, .share = true, .drops = true, .note = false, .closes = false, .value = bossValue},
    {.mapType = 5,
     .figure = false,
     .share = false,
     .drops = false,
     .note = false,
     .closes = false,
     .value = fieldValue,
     .mostButtons = 3},
    {.mapType = 71, .figure = false, .share = true, .drops = true, .note = false, .closes = true, .value = plainValue},
    {.mapType = kCamp,
     .figure = false,
     .share = true,
     .drops = false,
     .note = true,
     .closes = false,
     .value = campValue},
};

// The ground around a place, as far as the map is open.
void addLand(Node& view, Vec2 middle, SIdx place) {
    const auto* page = dynamic_cast<const WorldCtrl*>(gqvLayerManager().findByName("WorldCtrl"));
    if (!page) return;
    const WorldLand& land = page->getMap().land();
    view.add<GroundLayer>(land)->setPosition(middle - land.map().sIdxToGLXY(place));
}

}  // namespace

NPCInfo::NPCInfo(Value record, Next next)
    : PopCtrl("NPCInfo"), record_(std::move(record)), typeCallBack_(std::move(next)) {
    const DetailWindow window = addDetailWindow(*this, kLeft, kRight);
    left_ = window.left;
    right_ = window.right;

    const int kind = record_["map_type"].integer();
    if (kind == kPlayer) addPlayerInfo(*left_, *right_, record_, *this);
    const auto* found = std::ranges::find(kKinds, kind, &TileKind::mapType);
    if (found != std::end(kKinds)) createTileInfo(*found);
}

void NPCInfo::createTileInfo(const TileKind& kind) {
    addSubject(kind);
    if (kind.closes) addCountdown();
    addPlace(kind.share);
    addLines(kind);
    if (kind.drops && record_["award"].present()) addSpoils();
    if (kind.mapType == kCamp && record_["award"].present()) addRecruits();
    addButtons(kind);
}

// The left half ------------------------------------------------------------------------------------------------------

void NPCInfo::addSubject(const TileKind& kind) {
    constexpr float kFloor = 105, kRim = 12, kName = 45, kPlace = 120;
    const Value base = record_["base"];
    auto* view = place<Clip>(
        *left_, {kLeft.w / 2, kRim}, kByBottom,
        Size{kLeft.w - 2 * kRim, left_->size().h - 2 * kRim});  // wide figures end at the rim
    const Vec2 middle{view->size().w / 2, kPlace};
    if (kind.figure) {
        place<Sprite>(*view, {middle.x, kFloor}, kByMiddle, "home/table.png");
        auto* figure = place<UnitFigure>(*view, {middle.x, kFloor - 22}, kByBottom, Unit::Hero, base);
        figure->setScale(std::min(1.0f, (view->size().h - kFloor - 90) / figure->size().h));
    } else {
        addLand(*view, middle, {record_["id"].integer()});
        place(*view, ItemTiled::create(base), middle);
    }
    if (base["tips"].present())
        place(*left_, qvdisplay::newLabel2(base["tips"], fontSize16, yellowColor), {kLeft.w / 2, kRim + 24});

    auto line = std::make_unique<Node>();
    const Node* name = place(*line, qvdisplay::newLabel2(base["name"], fontSize22, yellowColor), {0, 15}, kByLeft);
    const Node* level =
        place(*line, qvdisplay::newLabel2("Lv" + base["lev"].text(), fontSize22), {name->size().w + 10, 15}, kByLeft);
    line->setSize({name->size().w + 10 + level->size().w, 30});
    const bool high = kind.figure || kind.closes;  // else it stands over the picture of the place
    place(*left_, std::move(line), {kLeft.w / 2, high ? left_->size().h - kName : left_->size().h / 2 + 30});
}

// A place that will not stay closes its window a second after its time is over.
void NPCInfo::addCountdown() {
    const double end = record_["refresh_time"].num();
    if (end <= qvdisplay::serverTime()) return;
    auto* time = place<TimeNode>(*left_, {kLeft.w / 2, left_->size().h - 80}, kByMiddle, end - qvdisplay::serverTime());
    time->setTimeTextColor(redColor);
    everySecond(*time, [this, time, end] {
        const double left = end - qvdisplay::serverTime();
        if (left < 0) return closeSelf();
        time->updateLabelTime(left);
    });
}

// The right half -----------------------------------------------------------------------------------------------------

void NPCInfo::addPlace(bool share) {
    constexpr float kMiddle = kRight.h - 28;
    place(*right_, qvdisplay::newLabel2(I18N("坐标"), fontSize20, darkColor), {kSide, kMiddle}, kByLeft);
    const Node* where = place(
        *right_, qvdisplay::newRichText({}, placeText(record_["id"]), {.size = fontSize20}),
        {kRight.w - kSide, kMiddle}, kByRight);
    if (share) {
        const Value parm{{"share_type", kSharesPlace}, {"loc_id", record_["id"]}};
        right_->add<qvButton>(
            Vec2{kRight.w - kSide - where->size().w - 28, kMiddle},
            ButtonOptions{.normalPath = "home/btn_sx_5.png", .scale = 0.8f, .clickCallback = [this, parm] {
                              act(serverApi::room_do_share, parm);
                          }});
    }
    place<ColourBox>(*right_, {kRight.w / 2, kMiddle - 20}, kByMiddle, darkColor2, Size{kRight.w - 2 * kSide, 2});
    top_ = kMiddle - 31;
}

void NPCInfo::addLines(const TileKind& kind) {
    constexpr float kStep = 25;
    std::size_t number = 0;
    for (const Value& line : record_["attr"].rows()) {
        const float middle = top_ - kStep / 2;
        place(
            *right_, qvdisplay::newRichText({}, line["title"].text(), {.size = fontSize18, .color = darkColor}),
            {kSide, middle}, kByLeft);
        if (auto value = kind.value(line, number++)) {
            const Node* shown = place(*right_, std::move(value), {kRight.w - kSide, middle}, kByRight);
            if (line["ap"].is(1) && kind.value == plainValue)
                place<Sprite>(*right_, {kRight.w - kSide - shown->size().w - 6, middle}, kByRight, "world/ico_xd_0.png")
                    ->setScale(0.7f);
        }
        top_ -= kStep;
    }
}

void NPCInfo::addSpoils() {
    constexpr std::size_t kFits = 7;
    const Value spoils = record_["award"];
    place(*right_, qvdisplay::newLabel2(I18N("掉落物品"), fontSize18, darkColor), {kSide, top_ - 18}, kByLeft);
    const auto caption = [named = spoils.size() <= kFits](const Value& thing) {
        return thing[named ? "name" : "rate"].text();
    };
    place<FaceStrip>(
        *right_, {kRight.w / 2, top_ - 38}, kByTop, Size{kRight.w - 2 * 12, 90}, spoils,
        FaceStripOptions{.width = 65, .scale = 0.65f, .caption = caption});
}

void NPCInfo::addRecruits() {
    const Value troop = record_["award"], camp = troop["recruit_info"];
    place(*right_, qvdisplay::newLabel2(I18N("可招募的兵种"), fontSize18, darkColor), {kSide, top_ - 18}, kByLeft);
    auto* face = place<FaceButton>(*right_, {kRight.w / 2, top_ - 36}, kByTop, troop, FaceOptions{.noTips = true});
    place(*right_, qvdisplay::newLabel2(troop["name"], fontSize18), {kRight.w / 2, top_ - 36 - face->size().h - 14});
    whilePassing(*face, [face, camp](int seconds) { face->setNumMethod(recruitsAfter(camp, seconds)); });
}

void NPCInfo::addButtons(const TileKind& kind) {
    const Value buttons = record_["btn"];
    const std::size_t count = std::min(kind.mostButtons, buttons.size());
    const float aside = count == 2 ? 150 : 116, middle = kRight.w / 2;
    const std::array<float, 3> places =
        count == 1 ? std::array{middle, 0.f, 0.f}
                   : std::array{aside, count == 2 ? kRight.w - aside : middle, kRight.w - aside};
    for (std::size_t i = 0; i < count; ++i) {
        const Value button = buttons.at(i);
        right_->add<qvButton>(
            Vec2{places[i], kButtons}, ButtonOptions{
                                           .size = Size{130, 54},
                                           .look = lookOf(button["type"]),
                                           .text = button["name"].text(),
                                           .clickCallback = [this, button] { press(button); }});
    }
    if (kind.note) place(*right_, qvdisplay::newLabel2(record_["info"], fontSize18, redColor), {middle, kButtons});
}

void NPCInfo::press(const Value& button) {
    if (button["url"].text().empty()) return;
    Value parm = button["param"].present() ? button["param"].copy() : Value::record();
    parm.set("id", record_["id"]);
    sendRequest(button["url"].text(), parm, [this](const Value& reply) {
        if (!typeCallBack_ || hasGoneOn()) return;
        closeSelf();
        typeCallBack_(reply);
    });
}

}  // namespace qv
