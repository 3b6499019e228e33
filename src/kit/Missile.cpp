#include "kit/Missile.h"

#include <cmath>
#include <numbers>

#include "engine/Frames.h"
#include "engine/Sprite.h"

namespace qv {

namespace {

Vec2 point(fight::Point p) { return {static_cast<float>(p.x), static_cast<float>(p.y)}; }
float clockwise(Vec2 way) { return -std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

}  // namespace

void flyMissile(Node& target, const fight::TroopShot& shot, const Flight& flight) {
    constexpr double kFrame = 0.08;
    const std::string picture = "skill/" + std::string(shot.picture);
    const bool moves = picture.ends_with(".plist");
    Sprite* missile = moves ? target.add<Sprite>() : target.add<Sprite>(picture);
    if (moves) missile->run(forever(playFrames(picture, kFrame)));
    const Vec2 from = point(flight.from), way = point(flight.to) - from;
    missile->setAnchor({static_cast<float>(shot.anchorX), 0.5f});
    missile->setPosition(from);
    missile->setScale(static_cast<float>(shot.scale * flight.scale));
    if (!flight.arc) {
        missile->setRotation(clockwise(way));
        missile->run(seq(moveBy(way, flight.seconds), removeSelf()));
        return;
    }
    // It leaves towards the top of its arc and turns down in the last part of the way.
    const Vec2 top = point(fight::arcControl(flight.from, flight.to)) - from, down = way - top;
    const float up = std::hypot(top.x, top.y), fall = std::hypot(down.x, down.y);
    const double turns = flight.seconds * std::min(1.0f, 1.5f * fall / (up + fall));
    missile->setRotation(clockwise(top));
    missile->run(
        seq(together(
                curveBy({0, 0}, top, way, flight.seconds, ease::softOut),
                seq(wait(flight.seconds - turns), turnTo(clockwise(down), turns))),
            removeSelf()));
}

}  // namespace qv
