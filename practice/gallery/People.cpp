#include <algorithm>

#include "kit/face/Bodies.h"
#include "kit/face/UnitFigure.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

const Page page(12, "人 物", [](Board& board) {
    Board lords = board.panel({10, 10}, {430, 480}, "领主");
    float x = 122;
    for (const int id : {102, 202}) {
        auto* lord = lords.add<MasterBody>(id);
        constexpr Size kRoom{212, 420};
        lord->setScale(std::min(kRoom.w / lord->size().w, kRoom.h / lord->size().h));
        lord->setAnchor({0.5f, 0});
        lord->setPosition({x, 6});
        x += 186;
        if (id == 202) lord->setDirection(1);
    }

    Board soldiers = board.panel({450, 10}, {440, 240}, "士兵");
    const Value troops = sample("troops");
    for (std::size_t i = 0; i < troops.size(); ++i) {
        auto* body = soldiers.put<SoldierBody>({16 + static_cast<float>(i) * 140, 52}, troops.at(i));
        body->setScale(0.88f);
    }

    Board heroes = board.panel({450, 258}, {440, 232}, "英雄");
    x = 70;
    for (const int id : {104, 105, 203, 303}) {
        auto* hero = heroes.add<UnitFigure>(Unit::Hero, Value::record({{"ico", id}}), UnitOptions{.scale = 0.5f});
        hero->setAnchor({0.5f, 0});
        hero->setPosition({x, 12});
        x += 100;
    }
});

}  // namespace
}  // namespace qv::gallery
