#include "app/controller/council/PostCard.h"

#include "app/parts/hero/SkillFaces.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kMiddle = PostCard::kSize.w / 2, kBody = 112;
enum State { kHeld, kOpen, kLocked };

}  // namespace

PostCard::PostCard(const Value& post, Callback<> choose) {
    setSize(kSize);
    place(*this, qvdisplay::createWindowPaper(kSize), {kMiddle, kSize.h / 2});
    addHead(post);
    if (!post["reach"].present()) return;
    switch (post["reach"].integer()) {
        case kHeld:
            addHolder(post, std::move(choose));
            addSkills(post);
            break;
        case kOpen:
            add<qvButton>(
                Vec2{kMiddle, kBody - 16},
                ButtonOptions{
                    .size = Size{110, 110}, .normalPath = "home/pa_ico_plus.png", .clickCallback = std::move(choose)});
            break;
        case kLocked:
            place<Sprite>(*this, {kMiddle, kBody}, kByMiddle, "home/lock.png");
            fit(*place(*this, qvdisplay::newLabel2(post["need_level"], fontSize18, redColor), {kMiddle, kBody - 48}),
                kSize.w - 20);
            break;
        default:
            break;
    }
}

void PostCard::addHead(const Value& post) {
    constexpr float kTexts = 78;
    const Value office = post["groove"];
    place<Sprite>(*this, {40, kSize.h - 38}, kByMiddle, "home/aP_" + office["ico"].text() + ".png")->setScale(0.5f);
    const auto text = [&](const Value& words, float size, Colour colour, float down) {
        fit(*place(*this, qvdisplay::newLabel2(words, size, colour), {kTexts, kSize.h - down}, kByLeft),
            kSize.w - kTexts - 8);
    };
    text(office["name"], fontSize20, yellowColor2, 26);
    text(office["content"].at(0), fontSize12, post["reach"].is(kHeld) ? greenColor : grayColor, 50);
}

void PostCard::addHolder(const Value& post, Callback<> choose) {
    auto face = std::make_unique<FaceButton>(post, FaceOptions{.callback = [choose] { choose(); }, .noTips = true});
    face->setScale(0.8f);
    place(*this, std::move(face), {kMiddle, kBody + 22});
    place(*this, heroPlate(post), {kMiddle, kBody - 34})->setScale(0.8f);
}

void PostCard::addSkills(const Value& post) {
    constexpr Size kStrip{kSize.w - 20, 53};
    addSkillFaces(*place(*this, qvdisplay::createScale9Back2(kStrip), {kMiddle, 6}, kByBottom), post, 47);
}

}  // namespace qv
