#include "app/guide/GuideCovers.h"

#include <algorithm>
#include <array>
#include <memory>

#include "app/guide/GuideHand.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "engine/Sprite.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

// The touch goes on to what lies below, unless the cover is forced.
std::function<void()> letThrough(Node* cover, bool force) {
    return [cover, force] {
        if (!force) cover->setVisible(false);
    };
}

std::array<Rect, 4> around(Rect hole, Size whole) {
    return {
        {{0, 0, hole.x, whole.h},
         {hole.x + hole.w, 0, whole.w - hole.x - hole.w, whole.h},
         {hole.x, hole.y + hole.h, hole.w, whole.h - hole.y - hole.h},
         {hole.x, 0, hole.w, hole.y}}};
}

// Whoever touches beside the hole sees for a moment nothing but what he may touch.
void lightUp(Node* cover, Rect hole) {
    if (cover->child("dusk")) return;  // he touches again and again: one is dark enough
    auto* dusk = cover->add<Node>();
    dusk->setName("dusk");
    dusk->setZ(-1);  // what is said beside the hole stays bright
    for (const Rect& strip : around(hole, cover->size())) {
        if (strip.w <= 0 || strip.h <= 0) continue;
        auto* shade = dusk->add<Sprite>("home/black.png");
        shade->setSize({strip.w, strip.h});
        shade->setPosition(strip.middle());
        shade->setOpacity(0);
        shade->run(seq(fadeTo(170, 0.15), wait(0.5), fadeTo(0, 0.35)));
    }
    dusk->run(seq(wait(1), call([dusk] { dusk->remove(); })));
}

bool holds(const Node* button, Vec2 at) { return button && button->shown() && button->screenBox().contains(at); }

// What is his he may always take, and a window he may always leave.
bool isOpen(Vec2 at) {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    const Node* award = gqvGuideManager().claimBtn.get();
    if (!top) return false;
    return (qvGuideManager::isPartOf(award, *top) && holds(award, at)) ||
           (top->isPopup() && holds(top->guildbackBtn, at));
}

enum class Beside { Held, Passes, EndsCover };  // what becomes of a touch that misses the hole

// He has touched something else.
std::function<void()> endOf(Node* cover, const GuideCover& options) {
    return [cover, told = options.coverCallback, gone = options.clearCallback] {
        const Callback<> tell = told, cleared = gone;
        cover->remove();
        tell();
        cleared();
    };
}

// A touch that becomes a drag is no click, but the cover has given way to it, and what it points at has moved.
void endByDrag(ButtonOptions& button, Node* cover, const GuideCover& options) {
    if (options.force) return;
    button.touchEndCallback = [cover, end = endOf(cover, options)](qvButton&, Vec2, bool) {
        cover->run(call(end));  // unless it was a click, which ends the cover before
    };
}

}  // namespace

ButtonOptions invisibleStrip(Size size) {
    return {
        .normalPath = "home/black.png",
        .isScale9 = true,
        .scale9OriginRect = {0, 0, 100, 100},
        .scale9Rect = {10, 10, 80, 80},
        .scale9Size = size,
        .isScale = false,
        .silent = true};
}

void addSurroundings(Node* cover, const GuideCover& options) {
    const auto touch = std::make_shared<Beside>(Beside::Held);
    const auto touched = [cover, touch, told = options.coverCallback, end = endOf(cover, options),
                          hole = options.noTouchZone ? Rect{} : options.rect] {
        if (*touch == Beside::EndsCover) return end();
        if (*touch == Beside::Passes) return;
        const Callback<> tell = told;
        if (hole.w > 0) lightUp(cover, hole);
        tell();
    };
    const auto judge = [force = options.force, elsewhere = options.elsewhere](Vec2 at) {
        const auto isThere = [at](const Weak<Node>& button) { return holds(button.get(), at); };
        if (!force || std::ranges::any_of(elsewhere, isThere)) return Beside::EndsCover;
        return isOpen(at) ? Beside::Passes : Beside::Held;
    };
    for (const Rect& strip : around(options.rect, cover->size())) {
        if (strip.w <= 0 || strip.h <= 0) continue;
        ButtonOptions button = invisibleStrip({strip.w, strip.h});
        button.swallowTouches = options.force;
        button.quick = true;
        button.touchBeginCallback = [touch, judge, through = letThrough(cover, options.force)](
                                        qvButton& strip, Vec2 at) {
            *touch = judge(at);
            strip.setSwallowTouchesEnable(*touch == Beside::Held);
            through();
        };
        button.clickCallback = touched;
        endByDrag(button, cover, options);
        cover->add<qvButton>(strip.middle(), std::move(button))->setButtonOpacity(0);
    }
}

// What shall be pressed, with its pointer, which is returned.
Node* addHole(Node* cover, const GuideCover& options) {
    const Rect hole = options.rect;
    const auto pressed = [cover, stays = options.force && options.noClear, next = options.callback,
                          gone = options.clearCallback] {
        const Callback<> then = next, cleared = stays ? Callback<>() : gone;
        if (!stays) cover->remove();
        cleared();
        then();
    };
    ButtonOptions button{
        .size = Size{hole.w, hole.h},
        .swallowTouches = options.touchzoneSwallow,
        .quick = true,  // what lies under it decides
        .isScale = false,
        .silent = true,
        .touchBeginCallback = letThrough(cover, options.force),
        .clickCallback = pressed};
    endByDrag(button, cover, options);
    auto* zone = cover->add<qvButton>(hole.middle(), std::move(button));
    zone->setZ(1000);
    const HandSide usual = options.iconType == kFromBelow ? HandSide::LowerLeft : HandSide::UpperRight;
    Node* pointer = zone->add(newHand(clearestSide(hole.middle(), usual)));
    pointer->setPosition({hole.w / 2, hole.h / 2});
    return pointer;
}

}  // namespace qv
