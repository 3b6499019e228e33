#include "app/controller/world/WorldGuideAni.h"

#include "app/controller/world/march/WorldBing.h"
#include "app/world/MapStore.h"
#include "app/world/PlaceParts.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"

namespace qv {

namespace {

constexpr Size kFrame{630, 193}, kPlace{190, 140};
constexpr float kTown = 125, kField = 505, kRoad = 64, kStep = 32;  // from the left; the road's height; its footprints
constexpr double kDrives = 2.6, kLoads = 2;                         // seconds

}  // namespace

WorldGuideAni::WorldGuideAni(const Value& city) {
    setSize(kFrame);
    place<Sprite>(*this, {kFrame.w / 2, kFrame.h / 2}, kByMiddle, "home/msg_guide_1.png");
    Value home = city.copy();
    home.erase("status_data");
    const Value field{{"type", TILED_TYPE_RES}, {"ico", 5}, {"uid", city["uid"]}};
    place(*this, placePicture(home, kPlace), {kTown, kFrame.h / 2});
    place(*this, placePicture(field, kPlace), {kField, kFrame.h / 2});
    addTrack();
    addCart(city["ico"]);
}

void WorldGuideAni::addTrack() {
    for (float x = kTown + 100; x < kField - 100 - kStep; x += kStep)
        place<Sprite>(*this, {x, kRoad}, kByMiddle, "world/foot_1.png")
            ->run(forever(seq(moveBy({kStep, 0}, 1), moveBy({-kStep, 0}, 0))));
}

void WorldGuideAni::addCart(const Value& race) {
    auto* cart = place<UnitFigure>(
        *this, {kTown, kRoad - 20}, kByBottom, Unit::Hero, carriageOf(race), UnitOptions{.scale = 0.3f});
    const auto face = [cart](int way) { return call([cart, way] { cart->setDirection(way); }); };
    cart->play("run");
    cart->run(forever(
        seq(face(2), show(), moveTo({kField, kRoad - 20}, kDrives), hide(), wait(kLoads), face(1), show(),
            moveTo({kTown, kRoad - 20}, kDrives), hide(), wait(kLoads))));
}

}  // namespace qv
