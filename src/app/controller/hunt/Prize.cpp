#include "app/controller/hunt/Prize.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr int kChest = 98;

FaceOptions options(const PrizeOptions& wanted, bool touched) {
    return {.noTips = !wanted.tips, .touchStatus = touched && wanted.tips, .boxNode = wanted.boxNode};
}

}  // namespace

std::unique_ptr<Node> createPrize(const Value& prize, PrizeOptions wanted) {
    if (!prize["type"].is(kChest)) return std::make_unique<FaceButton>(prize, options(wanted, true));
    auto card = std::make_unique<Node>();
    auto back = std::make_unique<Sprite>("cardBg/card_face_bg_4_0.png");
    const Size size = back->size();
    card->setSize(size);
    const Vec2 middle{size.w / 2, size.h / 2};
    place(*card, std::move(back), middle);
    place<Sprite>(*card, middle, kByMiddle, "cardBg/card_face_bg_" + prize["sort"].text("4") + "_0.png");
    const Value things = prize["merge_face"];
    const float away = size.w * 0.37f / 2;
    const Vec2 places[] = {{-away, away}, {away, away}, {-away, -away}, {away, -away}};
    for (std::size_t i = 0; i < std::min<std::size_t>(things.size(), 4); ++i) {
        auto* face = place<FaceButton>(*card, middle + places[i], kByMiddle, things.at(i), options(wanted, false));
        face->setScale(0.36f);
        face->setNumVisibleMethod(false);
    }
    return card;
}

}  // namespace qv
