#include "app/guide/GuideHand.h"

#include <algorithm>
#include <limits>
#include <string>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "engine/Frames.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr Size kHand{76, 86};
constexpr float kSway = 30;

struct Pose {
    Vec2 side;  // where the hand lies, seen from its fingertip
    float turned;
};
constexpr Pose kPoses[] = {{{1, 1}, 0}, {{-1, 1}, 0}, {{-1, -1}, -90}, {{1, -1}, 90}};

const Pose& poseOf(HandSide side) { return kPoses[static_cast<std::size_t>(side)]; }

float overlap(const Rect& a, const Rect& b) {
    const float w = std::min(a.x + a.w, b.x + b.w) - std::max(a.x, b.x);
    const float h = std::min(a.y + a.h, b.y + b.h) - std::max(a.y, b.y);
    return std::max(0.f, w) * std::max(0.f, h);
}

// A text, or a button; larger ones are whole pictures and maps.
bool isLookedFor(const Node& node) {
    constexpr float kButton = 160;
    if (const auto* label = dynamic_cast<const Label*>(&node)) return !label->text().empty();
    return dynamic_cast<const qvButton*>(&node) && node.size().w <= kButton && node.size().h <= kButton;
}

// A button can be known by a part of it, a price or a time by none.
std::size_t weightOf(const Node& sign) {
    constexpr std::size_t kButton = 1, kWords = 3, kNumber = 9;
    const auto* label = dynamic_cast<const Label*>(&sign);
    if (!label) return kButton;
    return label->text().find_first_of("0123456789") == std::string::npos ? kWords : kNumber;
}

void addSigns(const Node& node, std::vector<Rect>& signs) {
    if (!node.visible() || node.asleep() || node.removed() || node.opacity() == 0) return;
    if (isLookedFor(node) && !node.cutOff()) signs.insert(signs.end(), weightOf(node), node.screenBox());
    for (const auto& child : node.children()) addSigns(*child, signs);
}

}  // namespace

std::unique_ptr<Node> newHand(HandSide from) {
    constexpr float kSize = 130;
    const auto [side, turned] = poseOf(from);
    auto icon = std::make_unique<Node>();
    icon->setSize({kSize, kSize});
    icon->setAnchor(kByMiddle);
    auto* ring = place<Sprite>(*icon, {kSize / 2, kSize / 2}, kByMiddle);
    ring->run(forever(playFrames("animation/ani_qzyd.plist", 0.09)));

    const bool mirrored = side.x < 0;
    auto* hand = place<Sprite>(*icon, {kSize / 2, kSize / 2}, kByMiddle, "home/toguild.png");
    hand->setAnchor({mirrored ? 1.f : 0.f, 0});
    hand->setFlip(mirrored, false);
    hand->setRotation(turned);
    const Vec2 sway{turned == 0 ? 0 : side.x * kSway, side.y * kSway};
    hand->run(forever(seq(moveBy(sway, 0.4), moveBy(sway * -1, 0.4))));
    return icon;
}

Rect handArea(Vec2 fingertip, HandSide from) {
    const auto [side, turned] = poseOf(from);
    const Size size = turned == 0 ? kHand : Size{kHand.h, kHand.w};
    return {fingertip.x - (side.x < 0 ? size.w : 0), fingertip.y - (side.y < 0 ? size.h : 0), size.w, size.h};
}

HandSide clearestSide(Vec2 fingertip, HandSide usual) {
    std::vector<HandSide> sides{usual};
    for (const HandSide side : {HandSide::UpperRight, HandSide::UpperLeft, HandSide::LowerLeft, HandSide::LowerRight})
        if (side != usual) sides.push_back(side);
    std::vector<Rect> areas;
    for (const HandSide side : sides) areas.push_back(handArea(fingertip, side));
    const auto chosen = std::ranges::find(areas, clearest(areas, signsInSight()));
    return sides[static_cast<std::size_t>(chosen - areas.begin())];
}

std::vector<Rect> signsInSight() {
    std::vector<Rect> signs;
    if (const BaseCtrl* top = gqvLayerManager().topLayer()) addSigns(*top, signs);
    return signs;
}

Rect clearest(const std::vector<Rect>& places, const std::vector<Rect>& kept) {
    constexpr float kLittle = 200, kOutside = 3;  // square points that may be hidden; how much worse beyond the edge
    const Size view = Stage::get().view();
    const auto hides = [&](const Rect& place) {
        float area = kOutside * (place.w * place.h - overlap(place, {0, 0, view.w, view.h}));
        for (const Rect& one : kept) area += overlap(place, one);
        return area;
    };
    Rect best;
    float least = std::numeric_limits<float>::max();
    for (const Rect& place : places)
        if (const float area = hides(place); area < least - kLittle) best = place, least = area;
    return best;
}

}  // namespace qv
