#include "app/controller/test/SpinCtrl.h"

#include <cmath>

#include "base/Log.h"
#include "engine/Figure.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FigureSizes.h"
#include "kit/face/UnitFigure.h"

namespace qv {

SpinCtrl::SpinCtrl(int hero) : PopCtrl("SpinCtrl") {
    constexpr float kAir = 30, kBar = 4;
    constexpr Colour kBox{255, 0, 0, 100}, kBodyBar{0, 0, 255, 200}, kShadowBar{0, 255, 0, 200};
    const std::string id = std::to_string(hero);
    const Vec2 at{300, 200};
    auto* figure = add<Figure>(getHeroAniBasicPath(id));

    figure->setSkin("blue");
    figure->play(1, "stand", true);

    const auto& heroes = FigureSizes::get().battleArt().heroes;
    const auto known = heroes.find(id);
    const Vec2 shift = known == heroes.end()
                           ? Vec2{}
                           : Vec2{static_cast<float>(known->second.ox), static_cast<float>(known->second.oy)};
    const Rect around = figure->bounds();
    figure->setPosition(at - Vec2{around.x + around.w / 2, around.y + around.h / 2});
    const float w = around.w - kAir, h = around.h - kAir, oc = w / 2 - 2;
    const Vec2 middle = at - shift, corner = middle - Vec2{w / 2, h / 2};
    place<ColourBox>(*this, middle, kByMiddle, kBox, Size{w, h});
    add<ColourBox>(kBodyBar, Size{oc, kBar})->setPosition(corner);
    place<ColourBox>(*this, corner + Vec2{oc, 16}, kByBottom, kShadowBar, Size{w, kBar});

    const auto whole = [](float value) { return std::floor(value + 0.5); };
    printLine(
        "\n" + Value{{id.c_str(),
                      Value{
                          {"w", whole(w)},
                          {"h", whole(h)},
                          {"ox", whole(shift.x)},
                          {"oy", whole(shift.y)},
                          {"oc", whole(oc)},
                          {"fx", whole(oc)},
                          {"fw", whole(w)}}}}
                   .json());
}

}  // namespace qv
