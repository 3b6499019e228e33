#include "app/controller/fields/FieldMap.h"

#include <algorithm>
#include <utility>

#include "app/controller/fields/FieldBuilding.h"
#include "app/guide/qvGuideManager.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/list/MapScroll.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr Size kSegment{1400, 640};  // of the painted land
constexpr int kSegments = 5, kInGroup = 6;
constexpr float kOverlap = 6, kFirstGroup = 40, kGroup = 555;
constexpr float kLand = kSegments * (kSegment.w - kOverlap) + kOverlap;
constexpr Vec2 kPlots[] = {{90, 138}, {230, 217}, {230, 68}, {370, 138}, {510, 217}, {510, 68}};

float scaleOfView() { return Stage::get().view().h / kSegment.h; }

// A guide that holds the player holds his wheel, too.
class FieldScroll : public MapScroll {
public:
    using MapScroll::MapScroll;
    bool turnWheel(Vec2 at, float notches) override {
        return gqvGuideManager().holdsPlayer() || MapScroll::turnWheel(at, notches);
    }
};

}  // namespace

FieldMap::FieldMap(FieldCalls calls)
    : calls_(std::move(calls)),
      scroll_(add<FieldScroll>(
          Stage::get().view(), MapScrollOptions{.contents = Stage::get().view(), .way = Way::Horizontal})),
      land_(scroll_->inner().add<Node>()) {
    setSize(Stage::get().view());
    land_->setScale(scaleOfView());
    addGround();
    plots_ = land_->add<Node>();
    scroll_->jumpToPercent({0, 0});
    scroll_->inner().onTouch(
        {.swallow = false,
         .began =
             [this](const Touch&) {
                 scroll_->setDragging(!gqvGuideManager().holdsPlayer());
                 return true;
             },
         .ended =
             [this](const Touch&) {
                 scroll_->setDragging(true);
                 clearTapIcon();
             },
         .cancelled = [this](const Touch&) { scroll_->setDragging(true); }});
}

void FieldMap::addGround() {
    for (int i = 0; i < kSegments; ++i) {
        const float x = static_cast<float>(i) * (kSegment.w - kOverlap);
        place<Sprite>(*land_, {x, 0}, kByBottomLeft, "home/zy_bg_1_0.png");
        place<Sprite>(*land_, {x + kSegment.w, 0}, kByBottomRight, "home/zy_bg_1_1.png");
    }
    scroll_->setInnerSize({kLand * scaleOfView(), size().h});
}

void FieldMap::show(const Value& field) {
    constexpr int kMost = kInGroup * static_cast<int>((kLand - kFirstGroup) / kGroup);  // the land has no room for more
    const int plots = std::min(field["total_num"].integer(), kMost);
    for (int number = 1; number <= plots; ++number) {
        const int group = (number - 1) / kInGroup, slot = (number - 1) % kInGroup;
        const Vec2 middle = kPlots[slot] + Vec2{kFirstGroup + kGroup * static_cast<float>(group), 0};
        const std::string name = std::to_string(number);
        const Value record = field["outside_data"][name];
        const std::string ground = "home/zy_tile_" + record["bg"].text("1") + ".png";
        if (!all_.contains(name)) addPlot(number, middle, ground);
        all_[name].tile->setNormalTexture(ground);
        update(name, record);
    }
    for (int gone = plots + 1; all_.contains(std::to_string(gone)); ++gone) {
        put(std::to_string(gone), {});
        all_.extract(std::to_string(gone)).mapped().tile->remove();
    }
}

void FieldMap::addPlot(int number, Vec2 middle, const std::string& ground) {
    auto* tile = plots_->add<qvButton>(
        middle, ButtonOptions{
                    .normalPath = ground,
                    .swallowTouches = false,
                    .boxNode = scroll_,
                    .isScale = false,
                    .isLight = true,
                    .clickCallback = [this, number] { tapped(number); }});
    tile->setIgnoreOpacityEnable(true);
    tile->setZ(kSegment.h - middle.y);
    tile->setBtnTag(number);
    all_[std::to_string(number)].tile = tile;
}

// First what stood there goes, so that no plot ever carries two buildings.
void FieldMap::put(const std::string& number, const Value& record) {
    const auto found = all_.find(number);
    if (found == all_.end()) return;
    Plot& plot = found->second;
    if (plot.building) plot.building.get()->remove();
    const bool built = record["ico"].present() && record["build_id"].present();
    plot.tile->setData(record);
    plot.tile->setVisible(!built);
    if (!built) return;
    constexpr Vec2 kUp{0, 20};
    auto* building = place<FieldBuilding>(
        *plots_, plot.tile->position() + kUp, kByMiddle, record, number, scroll_,
        [this, number = plot.tile->getBtnTag()] { tapped(number); });
    building->setZ(plot.tile->z() + 0.5f);
    plot.building = building;
}

void FieldMap::update(const std::string& number, const Value& plot) {
    FieldBuilding* stands = building(plot["build_id"].text() + "_" + number);
    if (stands && plot["ico"].present())
        stands->show(plot);
    else
        put(number, plot);
}

void FieldMap::raised(const std::string& number, const Value& plot) {
    update(number, plot);
    if (FieldBuilding* building = all_[number].building.get()) building->celebrate();
}

void FieldMap::tapped(int number) {
    constexpr double kOneTouch = 0.05;
    if (std::exchange(touched_, true)) return;
    scope().after(kOneTouch, [this] { touched_ = false; });
    const Plot& plot = all_[std::to_string(number)];
    if (FieldBuilding* building = plot.building.get())
        calls_.built(building->record());
    else
        calls_.free(number);
}

qvButton* FieldMap::button(const Value& number) const {
    const auto found = all_.find(number.text());
    if (found == all_.end()) return nullptr;
    const FieldBuilding* stands = found->second.building.get();
    return stands ? stands->button() : found->second.tile;
}

FieldBuilding* FieldMap::building(const std::string& key) const {
    const auto found = all_.find(key.substr(key.find('_') + 1));
    FieldBuilding* stands = found == all_.end() ? nullptr : found->second.building.get();
    return stands && key.starts_with(stands->record()["build_id"].text() + "_") ? stands : nullptr;
}

void FieldMap::centre(const Node& thing) {
    scroll_->centreOn(scroll_->inner().fromScreen(thing.toScreen({thing.size().w / 2, thing.size().h / 2})));
}

void FieldMap::pointAt(const Value& number) {
    const auto found = all_.find(number.text());
    if (found == all_.end()) return;
    const qvButton* target = found->second.tile;
    constexpr float kAbove = 30;
    constexpr double kHalf = 0.35;
    centre(*target);
    clearTapIcon();
    auto* arrow = place<Sprite>(*plots_, target->position(), kByBottomLeft, "home/toguild.png");  // its tip is there
    arrow->setScale(0.7f);
    arrow->setZ(kSegment.h * 2);
    arrow->run(forever(seq(moveBy({0, kAbove}, kHalf), moveBy({0, -kAbove}, kHalf))));
    arrow_ = arrow;
}

void FieldMap::clearTapIcon() {
    if (arrow_) arrow_.get()->remove();
}

}  // namespace qv
