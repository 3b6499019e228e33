#include "app/controller/world/WorldButtonView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/controller/world/SearchPage.h"
#include "app/controller/world/ThumbMap.h"
#include "app/controller/world/WorldCtrl.h"
#include "app/controller/world/WorldTaskView.h"
#include "app/controller/world/favourite/CollectionCtrl.h"
#include "app/message/award/LevelUpView.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/ButtonFunctionCtrl.h"
#include "app/parts/HeroInfoView.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "app/world/MapPlates.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/marchSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kCorner = 65, kFirst = 105, kBetween = 95;
constexpr double kFolds = 0.1, kComesBack = 0.15, kZooms = 0.5;
constexpr float kArrowLow = 136, kArrowRight = 180, kArrowHigh = 130;  // from the screen's edges
constexpr float kArrowLeft = 90, kBesideRows = 350;                    // there his marches may stand

// Parts of the page that make room too, and how far up.
constexpr std::pair<const char*, float> kOtherParts[] = {{"chatctrl", -300}, {"mapExtView", 150}, {"world_task", -400}};

std::function<void()> screen(const char* name) {
    return [name] { pushScreen(name); };
}

}  // namespace

WorldButtonView::WorldButtonView(WorldCtrl& page) : page_(page) {
    setSize(Stage::get().view());
    addTop();
    addHomeArrow();
    addMarchButton();
    addTask();
    addRow();
    addColumn();
    homeBt_ = add<qvButton>(
        Vec2{size().w - kCorner, kCorner},
        ButtonOptions{.normalPath = "world/home_bbtn_0.png", .clickCallback = [this] { mainButtonClick(); }});
    homeBt_->setZ(5);
    everySecond(*this, [this] { countMarches(); });
    celebrateLevels(page_);
}

qvButton* WorldButtonView::addButton(Vec2 at, const char* picture, std::function<void()> open) {
    return add<qvButton>(at, ButtonOptions{.normalPath = picture, .clickCallback = std::move(open)});
}

void WorldButtonView::addRow() {
    const auto button = [this](const char* picture, std::function<void()> open) {
        const float x = size().w - kCorner - kFirst - kBetween * static_cast<float>(row_.size());
        row_.push_back(addButton({x, kCorner}, picture, std::move(open)));
        return row_.back();
    };
    const RedDotOptions dot{.offset = {-18, -18}}, counted{.offset = {-18, -18}, .numvis = true};
    button("home/home_btn_6.png", screen("ShopCtrl"));
    auto* mail = button("home/home_btn_12.png", [] { pushScreen("EmailCtrl", 2); });  // at the reports
    auto* bag = button("home/home_btn_5.png", screen("BagCtrl"));
    auto* war = button("home/home_btn_45.png", [this] { openWar(); });
    auto* hospital = button("home/home_btn_52.png", screen("HospitalPopCtrl"));
    auto* heroes = button("home/home_btn_1.png", screen("HeroListCtrl"));
    bindRedDots(
        scope(), {{mail, kREDDOT_MESSAGE, dot},
                  {bag, kREDDOT_BAG, dot},
                  {war, kREDDOT_UNION_WAR, counted},
                  {hospital, kREDDOT_HOSPITAL, dot},
                  {heroes, kREDDOT_HEROLIST, dot}});
}

void WorldButtonView::addColumn() {
    const float x = size().w - kCorner;
    column_ = {addButton({x, kCorner + kFirst}, "home/home_btn_43.png", screen("WorldSkillBookCtrl"))};
    auto* bonuses = add<ButtonFunctionCtrl>(
        Vec2{x, kCorner + kFirst + kBetween},
        ButtonOptions{.normalPath = "home/home_btn_46.png", .clickCallback = screen("TurfPopCtrl")});
    column_.push_back(bonuses);
    bindRedDots(scope(), {{bonuses, kREDDOT_USE_PLUS, {.offset = {-18, -18}, .numvis = true}}});
    for (const auto* buttons : {&row_, &column_})
        for (const qvButton* one : *buttons) places_.push_back(one->position());
}

void WorldButtonView::openPlaces() {
    gqvLayerManager().push(std::make_unique<CollectionCtrl>(
        page_.scope().wrap([this](const Value& place) { page_.jumpMapTargetPosition({place["id"].integer()}); })));
}

void WorldButtonView::openWar() { pushScreen(USER_DATA["gid"].num() > 0 ? "UnionWar" : "UnionList"); }

void WorldButtonView::addTop() {
    auto* lord = add<HeroInfoView>(HeroInfoView::Where::World);
    const auto goTo = page_.scope().wrap([this](SIdx place) { page_.lookAt(place); });
    const auto search = [goTo] { gqvLayerManager().push(std::make_unique<SearchPage>(worldSys::get().map, goTo)); };
    const Vec2 middle{size().w / 2 + 14, size().h - 28};
    auto* bar = add<qvButton>(middle, ButtonOptions{.size = Size{236, 38}, .isScale = false, .clickCallback = search});
    auto* back = place(*bar, createMapPlate(Size{236, 38}), {118, 19});
    back->setZ(-1);
    place_ = place(*bar, qvdisplay::newLabel2("", 20, redYellowColor), {105, 19});
    bar->add<qvButton>(
        Vec2{218, 19},
        ButtonOptions{.normalPath = "world/world_btn_look.png", .scale = 0.85f, .clickCallback = search});
    auto* places = add<qvButton>(
        middle + Vec2{156, -5},
        ButtonOptions{.normalPath = "world/gh_ico_ck_1.png", .clickCallback = [this] { openPlaces(); }});
    auto* map = add<qvButton>(
        Vec2{size().w - 150, size().h - 52},
        ButtonOptions{.normalPath = "world/world_btn_3.png", .clickCallback = [goTo] {
                          gqvLayerManager().push(std::make_unique<ThumbMap>(goTo));
                      }});
    parts_ = {{lord, {0, 400}}, {map, {0, 120}}, {bar, {}}, {places, {}}};
}

void WorldButtonView::setPositionLabelValue(GridXY at) {
    if (at == shown_) return;
    shown_ = at;
    place_->setText(I18N("X:%d Y:%d", at.x, at.y));
}

// The way home --------------------------------------------------------------------------------------------------------

void WorldButtonView::addHomeArrow() {
    constexpr Size kSize{112, 44};
    constexpr float kWords = 25, kPoint = 88;
    arrow_ = add<qvButton>(Vec2{}, ButtonOptions{.size = kSize, .clickCallback = [this] {
                                                     page_.lookAt({USER_DATA["world_loc"].integer()});
                                                 }});
    arrow_->setAnchor({kPoint / kSize.w, 0.5f});
    place<Sprite>(*arrow_, {kPoint, kSize.h / 2}, kByMiddle, "home/arrow_jj.png");
    distance_ = place(*arrow_, qvdisplay::newLabel2("", 18), {kWords, kSize.h / 2});
    arrow_->setVisible(false);
}

void WorldButtonView::updateIconReturnState(bool wanted) {
    const SIdx home{USER_DATA["world_loc"].integer()};
    const MapGeometry& map = worldSys::get().map;
    const Vec2 there = home.v > 0 ? page_.getMap().toScreen(map.sIdxToGLXY(home)) : Vec2{};
    const Rect screen{0, 0, size().w, size().h};
    arrow_->setVisible(wanted && home.v > 0 && !screen.contains(there));
    if (!arrow_->visible()) return;
    const Vec2 middle = screen.middle(), way = there - middle;
    const float left = open_ && worldSys::get().world_queue().size() > 0 ? kBesideRows : kArrowLeft;
    const Rect room{left, kArrowLow, size().w - left - kArrowRight, size().h - kArrowLow - kArrowHigh};
    const float x = way.x == 0 ? 1e9f : ((way.x > 0 ? room.x + room.w : room.x) - middle.x) / way.x;
    const float y = way.y == 0 ? 1e9f : ((way.y > 0 ? room.y + room.h : room.y) - middle.y) / way.y;
    const float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    arrow_->setPosition(middle + way * std::min(x, y));
    if (page_.getMap().isAskedNear(arrow_->position())) return arrow_->setVisible(false);
    arrow_->setRotation(-angle);
    distance_->setRotation(std::abs(angle) > 90 ? 180 : 0);
    const int far = static_cast<int>(way.length() / page_.getMap().getMapScale() / 100);
    if (const std::string text = I18N("%dkm", far); text != distance_->text()) distance_->setText(text);
}

void WorldButtonView::addTask() {
    auto* task = page_.add<WorldTaskView>();
    task->setName("world_task");
    task->setPosition({0, 120});
    task->setZ(9);
}

// Marches that fight with neutral troops ------------------------------------------------------------------------------

void WorldButtonView::addMarchButton() {
    marchBt_ = addButton({46, size().h - 150}, "home/ico_ld_3.png", screen("MiddleArmyQueue"));
    marchBt_->showRedDot(0, {.numvis = true});
    parts_.push_back({marchBt_, {0, 400}});
    countMarches();
}

void WorldButtonView::countMarches() {
    const Value marches = worldSys::get().world_queue();
    int fighting = 0;
    for (const std::string& id : marches.keys())
        fighting += marches[id]["type"].is(QUEUE_TYPE_ATK_Budui) && marches[id]["status"].is(QUEUE_STATUS_EXE_TASK);
    marchBt_->updateRedDot(fighting);
    marchBt_->setVisible(fighting > 0);
}

// Folding -------------------------------------------------------------------------------------------------------------

void WorldButtonView::mainButtonClick() {
    if (!moving_) setOpen(!open_);
}

void WorldButtonView::setOpen(bool open) {
    wanted_ = open;
    if (moving_ || open == open_) return;
    open_ = open;
    moving_ = true;
    homeBt_->setNormalTexture(open_ ? "world/home_bbtn_0.png" : "world/home_bbtn_0_1.png");
    page_.getMap().setMapScale(open_ ? worldSys::kMapDefaultScale : page_.minScale(), kZooms);
    for (const Part& part : parts_) part.node->run(moveBy(part.away * (open_ ? -1 : 1), kZooms));
    for (const auto& [name, up] : kOtherParts)
        if (Node* part = page_.child(name)) part->run(moveBy({0, open_ ? -up : up}, kZooms));
    open_ ? unfold() : fold();
    run(seq(wait(kZooms), call([this] {
                moving_ = false;
                setOpen(wanted_);  // he may have thought better of it meanwhile
            })));
}

void WorldButtonView::fold() {
    for (const auto* buttons : {&row_, &column_})
        for (qvButton* one : *buttons) one->run(seq(moveTo(homeBt_->position(), kFolds), hide()));
}

// One after another, the farthest first.
void WorldButtonView::unfold() {
    std::size_t next = 0;
    for (const auto* buttons : {&row_, &column_}) {
        const Vec2 last = places_[next + buttons->size() - 1];
        const double speed = static_cast<double>((last - homeBt_->position()).length()) / kComesBack;
        for (std::size_t k = 0; k < buttons->size(); ++k) {
            const Vec2 place = places_[next + k];
            const double late = static_cast<double>(buttons->size() - k) * kBetween / speed;
            (*buttons)[k]->run(
                seq(wait(late), show(),
                    moveTo(place, static_cast<double>((place - homeBt_->position()).length()) / speed)));
        }
        next += buttons->size();
    }
}

}  // namespace qv
