#include "app/controller/world/WorldGuideAni.h"

#include "app/world/MapStore.h"
#include "app/world/PlaceParts.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"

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
    addCart(city["ico"].is(2));
}

void WorldGuideAni::addTrack() {
    for (float x = kTown + 100; x < kField - 100 - kStep; x += kStep)
        place<Sprite>(*this, {x, kRoad}, kByMiddle, "world/foot_1.png")
            ->run(forever(seq(moveBy({kStep, 0}, 1), moveBy({-kStep, 0}, 0))));
}

void WorldGuideAni::addCart(bool undead) {
    auto* cart = place<Sprite>(*this, {kTown, kRoad - 30}, kByBottom);
    const auto face = [cart](float way) { return call([cart, way] { cart->setScale(way, 1); }); };
    cart->run(forever(playFrames(undead ? "world/cart_2.plist" : "world/cart_1.plist")));
    cart->run(forever(
        seq(face(1), show(), moveTo({kField, kRoad - 30}, kDrives), hide(), wait(kLoads), face(-1), show(),
            moveTo({kTown, kRoad - 30}, kDrives), hide(), wait(kLoads))));
}

}  // namespace qv
