#include "app/controller/council/PostCard.h"

#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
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
            add<qvButton>(Vec2{kMiddle, kBody - 16}, ButtonOptions{.size = Size{110, 110},
                                                                   .normalPath = "home/pa_ico_plus.png",
                                                                   .clickCallback = std::move(choose)});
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
    text(office["content"].at(0), fontSize14, post["reach"].is(kHeld) ? greenColor : grayColor, 50);
}

void PostCard::addHolder(const Value& post, Callback<> choose) {
    auto face = std::make_unique<FaceButton>(post, FaceOptions{.callback = [choose] { choose(); }, .noTips = true});
    face->setScale(0.8f);
    place(*this, std::move(face), {kMiddle, kBody + 10});
    place(*this, heroPlate(post), {kMiddle, kBody - 46})->setScale(0.8f);
}

void PostCard::addSkills(const Value& post) {
    constexpr Size kStrip{kSize.w - 20, 42};
    constexpr float kFace = 38;
    Node* strip = place(*this, qvdisplay::createScale9Back2(kStrip), {kMiddle, 8}, kByBottom);
    const Value skills = post["skill_info"];
    if (skills.size() == 0)
        fit(*place(*strip, qvdisplay::newLabel2(post["skill_info_msg"], fontSize14), {kStrip.w / 2, kStrip.h / 2}),
            kStrip.w - 12);
    const float side =
        std::min(kFace, (kStrip.w - 8) / static_cast<float>(std::max<std::size_t>(skills.size(), 1)) - 5);
    float x = 6;
    for (const Value& skill : skills.rows()) {
        auto face = std::make_unique<FaceButton>(skill);
        face->setScale(side / face->size().w);
        if (skill["light"].is(0)) qvdisplay::lockNode(*face);
        place(*strip, std::move(face), {x, kStrip.h / 2}, kByLeft);
        x += side + 5;
    }
}

}  // namespace qv
