#include "app/controller/world/MovingHome.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "app/controller/world/WorldCtrl.h"
#include "app/controller/world/WorldMap.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Countdown.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FacePictures.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr float kWidth = 2 * TiledBase::kWidth, kHeight = 2 * TiledBase::kHeight, kTap = 10;
constexpr float kSide = 216, kLow = 260, kHigh = 160;  // from the screen's edges: there the map moves instead

Vec2 inBand(Vec2 at) {
    const Size view = Stage::get().view();
    return {std::clamp(at.x, kSide, view.w - kSide), std::clamp(at.y, kLow, view.h - kHigh)};
}

}  // namespace

MovingHome::MovingHome(WorldCtrl& page, const Value& cell, SIdx start, MovingHomeOptions options)
    : page_(page), map_(page.getMap()), options_(std::move(options)) {
    setSize({kWidth, kHeight});
    setAnchor(kByMiddle);
    constexpr std::array<Vec2, 4> kQuarters{{{0, 64}, {0, -64}, {-128, 0}, {128, 0}}};
    for (std::size_t i = 0; i < kQuarters.size(); ++i)
        quarters_[i] = place<Sprite>(*this, Vec2{kWidth / 2, kHeight / 2} + kQuarters[i], kByMiddle);
    auto* picture = add(ItemTiled::create(cell));
    picture->standAt({kWidth / 2, kHeight / 2});
    addButtons();
    initTouch();
    standAt(start);
    everySecond(*this, [this] { updateSpriteState(); });  // the land below may come late, and others settle too
    run(forever(call([this] {
        if (scaleX() != map_.getMapScale()) standAt(place_);  // the wheel has moved the land below
    })));
}

void MovingHome::standAt(SIdx place) {
    const Vec2 wanted = map_.toScreen(map_.geometry().sIdxToGLXY(place)), kept = inBand(wanted);
    map_.scrollBy(kept - wanted);
    setPosition(kept);
    fitPosition();
}

void MovingHome::addButtons() {
    add<qvButton>(
        Vec2{kWidth / 2 - 115, -25},
        ButtonOptions{.normalPath = "home/btn_bz_3.png", .text = I18N("取消"), .clickCallback = [this] { leave(); }});
    confirm_ = add<qvButton>(
        Vec2{kWidth / 2 + 115, -25},
        ButtonOptions{
            .normalPath = "home/btn_bz_2.png", .text = I18N(options_.confirm), .clickCallback = [this] { confirm(); }});
    if (options_.price.present()) addPrice(options_.price, {kWidth / 2 + 115, -75});
}

void MovingHome::confirm() {
    fitPosition();  // another finger may hold it
    options_.chosen(place_);
    updateSpriteState();
}

void MovingHome::leave() {
    const auto gone = options_.gone;
    remove();
    gone();
}

bool MovingHome::waits() const { return gqvHttpRequestManager().isOrdering(page_.scope().number()); }

void MovingHome::addPrice(const Value& price, Vec2 at) {
    const bool item = price["type"].is(faceKind::kItem);
    const std::string picture = item ? getCardPathByType(faceKind::kItem, price) : moneyPicture(price["ico"]);
    auto* line = place<AmountLine>(
        *this, at, kByMiddle, picture, price["show_num"], AmountLook{.fontSize = 20, .iconScale = item ? 0.5f : 0.8f});
    scope().on(eventSys::WORLD_UPDATE, [line](const Value& world) {
        if (const Value now = world["movehome_tips"]; now.present()) line->setString(now["show_num"]);
    });
}

// It takes every touch while it stands and follows the last finger; a tap beside it gives up.
void MovingHome::initTouch() {
    onTouch(
        {.began =
             [this](const Touch& touch) {
                 began_ = position();
                 finger_ = touch.finger;
                 return true;
             },
         .moved =
             [this](const Touch& touch) {
                 if (touch.finger == finger_ && !waits()) moved(touch);
             },
         .ended =
             [this](const Touch& touch) {
                 if (touch.finger != finger_) return;
                 const bool tap = touch.seen && (touch.at - touch.start).length() < kTap;
                 if (tap && !contains(touch.at)) return leave();
                 if (!waits()) fitPosition();
             }});
}

void MovingHome::moved(const Touch& touch) {
    const float step = (touch.at - touch.before).length();
    const Vec2 wanted = began_ + touch.at - touch.start;
    const Vec2 kept = inBand(wanted);
    const auto way = [](float beyond, float by) { return beyond < 0 ? by : beyond > 0 ? -by : 0; };
    setPosition(kept);
    map_.scrollBy({way(wanted.x - kept.x, step), way(wanted.y - kept.y, step / 2)});
    updateSpriteState();
}

// Of the corners of the cell below, the nearest that lies on the map.
GridXY MovingHome::getFitPosition() const {
    const MapGeometry& map = map_.geometry();
    const Vec2 here = map_.fromScreen(position());
    MapXY cell = map.glXYToMapxy(here);
    cell = {std::clamp(cell.x, 1, map.w), std::clamp(cell.y, 1, map.h)};
    GridXY nearest;
    float least = std::numeric_limits<float>::max();
    for (const GridXY corner : MapGeometry::around4Point(map.sIdxToSxy(map.mapXYToSIdx(cell)))) {
        if (!map.inMap(corner)) continue;
        const float away = (map.sXYToGLXY(corner) - here).length();
        if (away < least) least = away, nearest = corner;
    }
    return nearest;
}

void MovingHome::fitPosition() {
    const GridXY fit = getFitPosition();
    place_ = map_.geometry().sXYToSidx(fit);
    setPosition(map_.toScreen(map_.geometry().sXYToGLXY(fit)));
    setScale(map_.getMapScale());
    updateSpriteState();
}

bool MovingHome::isTaken(GridXY cell) const {
    const MapGeometry& map = map_.geometry();
    if (!map.inMap(cell) || map_.store().at(cell).present()) return true;
    const SIdx own{options_.ableUsePosition ? USER_DATA["world_loc"].integer() : 0};
    const auto corners = MapGeometry::around4Point(cell);
    return map_.land().closed(sIdxTocIdx(map.sXYToSidx(cell))) || std::ranges::any_of(corners, [&](GridXY corner) {
               return map_.store().at(corner).present() && map.sXYToSidx(corner) != own;
           });
}

void MovingHome::updateSpriteState() {
    const GridXY fit = getFitPosition();
    const SIdx own{options_.ableUsePosition ? USER_DATA["world_loc"].integer() : 0};
    const bool covered = map_.store().at(fit).present() && map_.geometry().sXYToSidx(fit) != own;
    const auto cells = MapGeometry::around4Point(fit);
    bool blocked = false;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const bool taken = covered || isTaken(cells[i]);
        quarters_[i]->setPicture(taken ? "world/movingitem_0.png" : "world/movingitem_1.png");
        blocked = blocked || taken;
    }
    confirm_->setDarkEnabled(blocked || waits());
}

bool MovingHome::contains(Vec2 screen) const {
    const Vec2 away = fromScreen(screen) - Vec2{kWidth / 2, kHeight / 2};
    return std::abs(away.x) / (kWidth / 2) + std::abs(away.y) / (kHeight / 2) <= 1;
}

}  // namespace qv
