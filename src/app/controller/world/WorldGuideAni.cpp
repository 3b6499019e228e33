#include "app/controller/world/WorldGuideAni.h"

#include <cmath>

#include "app/controller/world/march/WorldBing.h"
#include "app/world/PlaceParts.h"
#include "app/world/tile/TiledBase.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"

namespace qv {

namespace {

constexpr Size kFrame{630, 193}, kPlace{190, 140};
constexpr Vec2 kMiddle{kFrame.w / 2, kFrame.h / 2};
constexpr float kWay = 180, kStart = -60, kFeet = -26;  // from the middle: town and field, where the film begins
constexpr float kTrack = 300, kStep = 32;               // the footprints between them, and how long one pair is
constexpr double kPace = 120, kTrackPace = 60;          // points a second
constexpr double kRests = 2;                            // seconds

}  // namespace

WorldGuideAni::WorldGuideAni(const Value& city) {
    setSize(kFrame);
    place<Sprite>(*this, kMiddle, kByMiddle, "home/msg_guide_1.png");
    Value home = city.copy();
    home.erase("status_data");
    const Value field{{"type", TILED_TYPE_RES}, {"ico", 5}, {"uid", city["uid"]}};
    place(*this, placePicture(home, kPlace), kMiddle - Vec2{kWay, 0});
    const Node* land = place(*this, placePicture(field, kPlace), kMiddle + Vec2{kWay, 0});
    addCart(carriageOf(city["ico"]), *static_cast<TiledBase*>(land->children().front().get()), field, *addTrack());
}

Node* WorldGuideAni::addTrack() {
    auto* track = place<Node>(*this, kMiddle + Vec2{0, kFeet + 10}, kByMiddle);  // under the wheels
    track->setSize({kTrack, kStep});
    for (float x = 0; x + 2 * kStep <= kTrack; x += kStep)
        place<Sprite>(*track, {x, kStep / 2}, kByLeft, "world/foot_1.png")
            ->run(forever(seq(moveBy({kStep, 0}, static_cast<double>(kStep) / kTrackPace), moveBy({-kStep, 0}, 0))));
    return track;
}

// The field wears the sign of who gathers as long as he loads there.
void WorldGuideAni::addCart(const Value& look, TiledBase& field, const Value& record, Node& track) {
    const Vec2 road = kMiddle + Vec2{0, kFeet};
    auto* cart =
        place<UnitFigure>(*this, road + Vec2{kStart, 0}, kByBottom, Unit::Hero, look, UnitOptions{.scale = 0.3f});
    cart->play("run");
    const auto drive = [=, &field, &track](float from, float to) {
        const bool goesOut = to > 0;
        const auto collects = [=, &field](int status) {
            return call([=, &field] {
                Value now = record.copy();
                now.set("status", status);
                field.updateValue(now);
            });
        };
        return seq(
            call([=, &track] {
                cart->setDirection(goesOut ? 2 : 1);
                track.setScale(goesOut ? 1 : -1, 1);
                track.setVisible(true);
            }),
            show(), moveTo(road + Vec2{to, 0}, static_cast<double>(std::abs(to - from)) / kPace), hide(),
            call([&track] { track.setVisible(false); }), collects(goesOut ? 1 : 0), wait(kRests), collects(0));
    };
    cart->run(seq(drive(kStart, kWay), forever(seq(drive(kWay, -kWay), drive(-kWay, kWay)))));
}

}  // namespace qv
