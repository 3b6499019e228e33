#include "app/controller/world/ThumbMap.h"

#include <algorithm>
#include <array>

#include "app/player/PlayerTables.h"
#include "app/world/MapStore.h"
#include "app/world/worldSys.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/world.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kSlip = 15;
constexpr Vec2 kSites[] = {{389, 170}, {205, 80},  {411, 70}, {587, 80},
                           {185, 265}, {377, 295}, {617, 271}};                          // from above
constexpr Vec2 kBelts[] = {{620, 362}, {616, 235}, {480, 247}, {453, 213}, {421, 179}};  // from the outermost

}  // namespace

ThumbMap::ThumbMap(std::function<void(SIdx)> chosen) : PopCtrl("ThumbMap"), chosen_(std::move(chosen)) {
    Node& content = *setBackGroundType(2, {.title = I18N("地 图")}).content;
    bg_ = place<Sprite>(content, {content.size().w / 2, content.size().h - 3}, kByTop, "world/ditu_1_bg.png");
    zone_ = place<Sprite>(*bg_, {bg_->size().w / 2, bg_->size().h / 2}, kByMiddle, "world/sorzone.png");
    zone_->setScale(2.1f);
    zone_->setVisible(false);
    belts_ = bg_->add<Node>();
    belts_->setZ(1);
    friends_ = bg_->add<Node>();
    addTouch();
    addSites();
    addHome();
    addLayerButtons(content);
}

Vec2 ThumbMap::pointOf(SIdx place) const {
    const MapGeometry& map = worldSys::get().map;
    const GridXY at = map.sIdxToSxy(place);
    return {
        static_cast<float>(at.x) * bg_->size().w / static_cast<float>(2 * map.w),
        bg_->size().h - static_cast<float>(at.y) * bg_->size().h / static_cast<float>(map.h)};
}

void ThumbMap::choose(SIdx place) {
    chosen_(place);
    closeSelf();
}

void ThumbMap::addTouch() {
    bg_->onTouch(
        {.swallow = false,
         .began = [](const Touch&) { return true; },
         .ended =
             [this](const Touch& touch) {
                 const Vec2 at = bg_->fromScreen(touch.at);
                 if ((touch.at - touch.start).length() >= kSlip ||
                     !Rect{0, 0, bg_->size().w, bg_->size().h}.contains(at))
                     return;
                 const MapGeometry& map = worldSys::get().map;
                 const auto share = [](float part, float whole, int places) {
                     return std::clamp(static_cast<int>(part / whole * static_cast<float>(places)) + 1, 1, places);
                 };
                 choose(map.sXYToSidx(
                     {share(at.x, bg_->size().w, 2 * map.w), share(bg_->size().h - at.y, bg_->size().h, map.h)}));
             }});
}

void ThumbMap::addHome() {
    const SIdx home{USER_DATA["world_loc"].integer()};
    if (home.v <= 0) return;
    constexpr Rect kName{-10, -26, 70, 26};  // below the sign, which is 50 points wide
    auto* button = bg_->add<qvButton>(
        pointOf(home), ButtonOptions{
                           .normalPath = "world/ico_collect_0_" + USER_DATA["race"].text("1") + ".png",
                           .forceTouchRect = kName,
                           .clickCallback = [this, home] { choose(home); }});
    button->setZ(2);
    constexpr std::array<Vec2, 4> kWays{{{0, 1}, {0, -1}, {-1, 0}, {1, 0}}};
    for (std::size_t i = 0; i < kWays.size(); ++i) {
        constexpr std::size_t kBelow = 1;
        const float away = i == kBelow ? 64 : 46;  // there the name stands between
        auto* arrow = place<Sprite>(
            *bg_, pointOf(home) + kWays[i] * away, kByMiddle, "world/map_cur_" + std::to_string(i + 1) + ".png");
        arrow->setZ(1);
        arrow->run(forever(seq(moveBy(kWays[i] * -15, 0.4), moveBy(kWays[i] * 15, 0.4))));
    }
    auto* name = place(*bg_, qvdisplay::newLabel2(I18N("我的城堡"), 14), pointOf(home) - Vec2{0, 34});
    name->setZ(2);
}

void ThumbMap::addSites() {
    for (std::size_t i = 0; i < YaoSaiData.size(); ++i) {
        const FixedSite& site = YaoSaiData[i];
        constexpr float kSign = 60, kNameY = -2;
        auto name = qvdisplay::newLabel2(I18N(site.name), 14, gameSys::redYellowColor);
        const Size text = name->size();
        auto* button = bg_->add<qvButton>(
            Vec2{kSites[i].x, bg_->size().h - kSites[i].y},
            ButtonOptions{
                .normalPath = "world/yiji/ico_yiji_" + std::to_string(site.ico) + ".png",
                .forceTouchRect = Rect{(kSign - text.w) / 2, kNameY - text.h / 2, text.w, text.h},
                .clickCallback = [this, &site] { choose(site.id); }});
        place(*button, std::move(name), {button->size().w / 2, kNameY});
    }
}

void ThumbMap::addLayerButtons(Node& content) {
    const auto add = [&](float fromRight, const char* picture, void (ThumbMap::*show)(bool)) {
        auto* button = content.add<qvButton>(
            Vec2{content.size().w - fromRight, 50},
            ButtonOptions{.normalPath = picture, .clickCallback = [this, show](qvButton& pressed) {
                              Node* off = pressed.child("off");
                              off->setVisible(!off->visible());
                              (this->*show)(!off->visible());
                          }});
        button->setZ(3);
        place<Sprite>(*button, {30, 66}, kByMiddle, "world/ico_off.png")->setName("off");
    };
    add(160, "world/world_btn_6.png", &ThumbMap::showBelts);
    add(60, "world/world_btn_8.png", &ThumbMap::showFriends);
}

void ThumbMap::showBelts(bool on) {
    zone_->setVisible(on);
    belts_->removeChildren();
    if (!on) return;
    int level = 1;
    for (const Vec2 at : kBelts) {
        place(
            *belts_,
            qvdisplay::scale9BgCustom("home/TextNodeBkg_2.png", {0, 0, 132, 108}, {60, 60, 10, 10}, {470, 108}), at,
            kByLeft)
            ->setScale(0.3f);
        place(
            *belts_, qvdisplay::newLabel(I18N("资源带等级%d-%d", level, level + 2), 18, kBlack), at + Vec2{10, 0},
            kByLeft);
        ++level;
    }
}

void ThumbMap::showFriends(bool on) {
    friendsShown_ = on;
    friends_->removeChildren();
    if (!on) return;
    ask(serverApi::world_map, Value{{"type", 2}}, [this](const Value& data) {
        friends_->removeChildren();
        if (!friendsShown_) return;
        for (const Value& entry : entriesOf(data["map"]))
            place<Sprite>(
                *friends_, pointOf({entry["id"].integer(1)}), kByBottom,
                "world/ico_collect_" + entry["fav_type"].text("1") + "_1.png");
    });
}

}  // namespace qv
