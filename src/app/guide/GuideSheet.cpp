#include "app/guide/GuideSheet.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/guide/GuideHand.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "engine/Stage.h"
#include "kit/Backs.h"

namespace qv {

namespace {

constexpr double kLook = 0.05;
constexpr int kMostLooks = 20;  // one that never rests is pointed at where it is

bool holds(const Node* button, Vec2 at) { return button && button->shown() && button->screenBox().contains(at); }

// What is his he may always take, and a window he may always leave.
bool isOpen(Vec2 at) {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    const Node* award = gqvGuideManager().claimBtn.get();
    if (!top) return false;
    return (award && award->isPartOf(*top) && holds(award, at)) || (top->isPopup() && holds(top->guildbackBtn, at));
}

// Just above the menu, where that hides the foot of a building: a touch there would press the menu's buttons.
Rect openPart(const Node& button) {
    constexpr float kRing = 45;  // of the hand, around its fingertip
    const Rect box = button.screenBox();
    const Vec2 below = box.middle() - Vec2{0, kRing};
    if (!box.contains(below)) return box;
    for (const Node* taker : Stage::get().takers(below)) {
        if (taker->isPartOf(button)) break;
        const Rect other = taker->screenBox();
        const float top = other.y + other.h;
        if (other.contains(below) && other.w < box.w && top + 2 * kRing < box.y + box.h)
            return {box.x, top, box.w, 2 * kRing};
    }
    return box;
}

bool isNear(const Rect& a, const Rect& b, float most) {
    return std::abs(a.x - b.x) <= most && std::abs(a.y - b.y) <= most && std::abs(a.w - b.w) <= most;
}

}  // namespace

GuideSheet::GuideSheet(Size size, GuideCover how) : how_(std::move(how)), follows_(how_.button) {
    setSize(size);
    setZ(10000);
    touches_ = onTouch(
        {.began = [this](const Touch& touch) { return began(touch); },
         .ended = [this](const Touch& touch) { ended(touch); },
         .cancelled = [this](const Touch&) { setVisible(true); }});
    pointAt(follows_ || how_.noTouchZone ? Rect{} : how_.rect);
    if (!follows_ && !how_.text.empty()) {
        Node* box = add(qvGuideManager::createRichNode(how_.text, how_.textSize));
        box->setAnchor(how_.textAnchorPoint);
        box->setPosition(Vec2{how_.rect.x, how_.rect.y} + how_.textOffPoint);
    }
    scope().every(kLook, [this] { look(); });
    look();
}

void GuideSheet::look() {
    if (!visible()) return;  // a finger lies on it: asleep it would not hear that this has gone
    const Node* wanted = follows_ ? how_.button.get() : gqvLayerManager().topLayer();
    const Size view = Stage::get().view();
    Vec2 middle = hole_.w > 0 ? hole_.middle() : Vec2{view.w / 2, view.h / 2};
    bool isThere = wanted && wanted->shown();
    if (follows_ && isThere) {
        const Rect now = openPart(*wanted), before = std::exchange(last_, now);
        if (Rect{0, 0, view.w, view.h}.contains(now.middle())) {
            middle = now.middle();
            if (!isNear(now, hole_, 20)) {
                const bool rests = isNear(now, before, 1) || ++looks_ > kMostLooks;
                pointAt(rests ? now : Rect{});
            }
        } else {
            isThere = how_.force && hole_.w <= 0 && ++looks_ <= kMostLooks;  // the map brings it
        }
    }
    setAsleep(follows_ ? !isThere || isCovered(*wanted, middle) : wanted && isCovered(*wanted, middle));
}

void GuideSheet::pointAt(const Rect& hole) {
    constexpr float kAround = 10;
    constexpr double kHalf = 0.7;
    hole_ = hole;
    setSwallow(touches_, how_.force && hole.w <= 0);
    removeChildren();
    if (hole.w <= 0) return;
    looks_ = 0;
    if (how_.noTouchZone) {
        Node* frame = add(qvdisplay::createScale9Back14({hole.w + 2 * kAround, hole.h + 2 * kAround}));
        frame->setPosition(hole.middle());
        frame->run(forever(seq(fadeTo(100, kHalf), fadeTo(255, kHalf))));
    } else {
        Node* zone = add<Node>();
        zone->setName("hole");
        zone->setZ(1000);
        zone->setSize({hole.w, hole.h});
        zone->setAnchor({0, 0});
        zone->setPosition({hole.x, hole.y});
        zone->add(newHand(hole.middle(), how_.iconType == kFromBelow))->setPosition({hole.w / 2, hole.h / 2});
    }
    if (follows_ && !how_.text.empty()) addWords();
}

// Above the line of the hole, clear of the hand and of the menu at the screen's foot, on the side where there is more
// room; below what is wide, and below the uppermost line.
void GuideSheet::addWords() {
    constexpr float kGap = 50, kHand = 110, kMenu = 155, kHalfLine = 20, kWide = 300, kEdge = 8;
    auto box = qvGuideManager::createRichNode(how_.text, how_.textSize);
    const Size size = box->size(), view = Stage::get().view();
    const Vec2 middle = hole_.middle();
    const float away = std::max(hole_.w / 2 + kGap, kHand);
    Vec2 at{middle.x > view.w / 2 ? middle.x - away - size.w : middle.x + away, std::max(hole_.y + hole_.h, kMenu)};
    if (hole_.w > kWide) at.x = middle.x - size.w / 2;
    const bool hasRoom = view.h - kEdge - size.h > middle.y + kHalfLine;
    if (hole_.w > kWide || !hasRoom) at.y = hole_.y - size.h - kEdge;
    box->setAnchor({0, 0});
    box->setPosition(
        {std::clamp(at.x, kEdge, std::max(kEdge, view.w - size.w - kEdge)),
         std::clamp(at.y, kEdge, std::max(kEdge, view.h - size.h - kEdge))});
    adopt(std::move(box));
}

GuideSheet::Part GuideSheet::partAt(Vec2 at) const {
    if (hole_.contains(at) && !how_.noTouchZone) return Part::Hole;
    const auto isThere = [at](const Weak<Node>& button) { return holds(button.get(), at); };
    if (!how_.force) return follows_ && hole_.w <= 0 ? Part::None : Part::Other;
    if (std::ranges::any_of(how_.elsewhere, isThere)) return Part::Other;
    return isOpen(at) ? Part::None : Part::Beside;
}

bool GuideSheet::began(const Touch& touch) {
    touched_ = partAt(touch.at);
    setSwallow(touches_, touched_ == Part::Hole ? how_.touchzoneSwallow : touched_ == Part::Beside);
    if (!how_.force && touched_ != Part::None) setVisible(false);
    return touched_ != Part::None;
}

// What lies below the hole gets the touch after this.
void GuideSheet::ended(const Touch& touch) {
    setSwallow(touches_, how_.force && hole_.w <= 0);
    const bool taps = touch.isNear();
    const Callback<> pressed = how_.callback, beside = how_.coverCallback;
    if (touched_ == Part::Hole && taps) {
        if (!how_.force || !how_.noClear) remove();
        pressed();
    } else if (touched_ == Part::Other || !how_.force) {
        remove();
        beside();
    } else if (touched_ == Part::Beside && taps) {
        beside();
    }
}

}  // namespace qv
