#include "app/controller/altar/Arrival.h"

#include "engine/Frames.h"
#include "engine/Painter.h"
#include "engine/Sprite.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Colours.h"

namespace qv {

namespace {

constexpr const char* kFalling = "animation/recruit/ani_recruit_hero.plist";
constexpr Vec2 kFoot{0.5f, 0.1f};  // of the light, in its pictures

Colour colourOf(const Value& hero) { return qvdisplay::nickNameColor(hero["sort"].integer()); }

Sprite* shine(Sprite* light, Colour colour, float wide, float high) {
    light->setBlend(Blend::Add);
    light->setColour(colour);
    light->setScale(wide, high);
    return light;
}

}  // namespace

void comeInLight(UnitFigure& hero, float scale, double after) {
    constexpr double kFalls = 0.3, kBlinds = 0.15, kFades = 0.45, kFrame = 0.08;
    Node& ground = *hero.parent();
    hero.setVisible(false);
    hero.run(seq(wait(after + kFalls), show()));

    auto* shape = place<UnitFigure>(ground, hero.position(), kByBottom, Unit::Hero, hero.getData(), UnitOptions{scale});
    for (const auto& part : shape->children()) part->setProgram(Program::Shape);
    shape->setVisible(false);
    shape->run(
        seq(wait(after + kFalls), show(), wait(kBlinds), call([shape] { qvdisplay::fadeTo(*shape, 0, kFades); }),
            wait(kFades), removeSelf()));

    const auto fall = [&](Colour colour, float wide) {
        shine(place<Sprite>(ground, hero.position(), kFoot), colour, wide, 1.5f)
            ->run(seq(wait(after), playFrames(kFalling, kFrame), removeSelf()));
    };
    fall(colourOf(hero.getData()), 1.7f);
    fall(kWhite, 0.5f);
}

void addStandingLight(Node& ground, Vec2 foot, const Value& hero) {
    constexpr double kBreath = 1.6;
    constexpr std::size_t kWidest = 6;  // of the frames of the falling light
    const FrameList frames(kFalling);
    if (frames.size() <= kWidest) return;
    auto* light = shine(place<Sprite>(ground, foot, kFoot), colourOf(hero), 1.5f, 1.3f);
    light->setFrame(frames.at(kWidest));
    light->run(forever(seq(fadeTo(110, kBreath), fadeTo(200, kBreath))));
}

}  // namespace qv
