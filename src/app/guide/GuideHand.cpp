#include "app/guide/GuideHand.h"

#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"

namespace qv {

std::unique_ptr<Node> newHand(Vec2 fingertip, bool fromBelow) {
    constexpr float kSize = 130, kReach = 90, kSway = 30;
    const Size view = Stage::get().view();
    const bool below = fromBelow || fingertip.y > view.h - kReach, left = fromBelow || fingertip.x > view.w - kReach;
    auto icon = std::make_unique<Node>();
    icon->setSize({kSize, kSize});
    icon->setAnchor(kByMiddle);
    auto* ring = place<Sprite>(*icon, {kSize / 2, kSize / 2}, kByMiddle);
    ring->run(forever(playFrames("animation/ani_qzyd.plist", 0.09)));

    auto* hand = place<Sprite>(*icon, {kSize / 2, kSize / 2}, kByMiddle, "home/toguild.png");
    hand->setAnchor({left ? 1.f : 0.f, 0});
    hand->setFlip(left, false);
    if (below) hand->setRotation(left ? -90 : 90);
    const Vec2 sway{below ? (left ? -kSway : kSway) : 0, below ? -kSway : kSway};
    hand->run(forever(seq(moveBy(sway, 0.4), moveBy(sway * -1, 0.4))));
    return icon;
}

}  // namespace qv
