#include "app/parts/hero/HeroReplaceCell.h"

#include <algorithm>

#include "app/parts/hero/HeroParts.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kCard = kHeroCardSize;
constexpr float kText = 112;  // from here on
constexpr float kBadge = 32;

void addGear(Node& card, const Value& hero) {
    constexpr float kIcon = 30, kStep = 34;
    for (int slot = 0; slot < kEquipSlots; ++slot) {
        const Value piece = equipmentAt(hero, slot + 1);
        auto face = std::make_unique<FaceButton>(
            piece, FaceOptions{
                       .noTips = true,
                       .touchStatus = false,
                       .defaultIndex = piece["equip_type"].integer(slot + 1),
                       .defaultSmall = true,
                       .noPlus = true});
        face->setNumVisibleMethod(false);
        face->setLevelVisibleMethod(false);
        face->setScale(kIcon / std::max(1.0f, face->size().w));
        place(
            card, std::move(face),
            {kText + kIcon / 2 + kStep * static_cast<float>(slot % 3), 56 - kStep * static_cast<float>(slot / 3)});
    }
}

void addStars(Node& card, int stars) {
    constexpr float kWidth = 22, kStep = 8;
    for (int i = 0; i < std::min(stars, 10); ++i) {
        auto* star = place<Sprite>(card, {100 - kStep * static_cast<float>(i), 14}, kByRight, "home/star_1.png");
        star->setScale(kWidth / std::max(1.0f, star->size().w));
    }
}

}  // namespace

std::unique_ptr<Node> createHeroCard(const Value& hero, bool chosen) {
    auto card = std::make_unique<Node>();
    card->setSize(kCard);
    place(*card, qvdisplay::create9Png("home/shop_back.png", {8, 8}, kCard), {kCard.w / 2, kCard.h / 2});
    auto* window = place<Clip>(*card, {3, 3}, kByBottomLeft, Size{kText, kCard.h - 6});
    place<UnitFigure>(*window, {53, -20}, kByBottom, Unit::Hero, hero, UnitOptions{.scale = 0.4f});
    place(*card, qvdisplay::createLvLabelAtals(hero["level"]), {10, kCard.h - 16}, kByLeft);
    if (const int branch = hero["role_type"].integer(); branch > 0)
        place<Sprite>(*card, {20, 20}, kByMiddle, "cardBg/arm_" + std::to_string(branch) + ".png")->setScale(0.8f);
    addStars(*card, hero["star"].integer());
    fit(*place(
            *card, qvdisplay::createNicknameLabel(hero["sort"].integer(), hero["name"], gameSys::fontSize18),
            {kText, kCard.h - 21}, kByLeft),
        kCard.w - kText - kBadge - 10);
    if (const Value line = hero["info"]; line.present()) {
        const float y = kCard.h - 45, end = kCard.w - 10;
        const Node* title = place(
            *card, qvdisplay::newLabel2(line["title"], gameSys::fontSize14, gameSys::darkColor), {kText, y}, kByLeft);
        fit(*place(*card, qvdisplay::newLabel2(line["content"], gameSys::fontSize14), {end, y}, kByRight),
            end - kText - title->size().w - 4);
        auto* rule = place<Sprite>(*card, {kText, y - 12}, kByLeft, "home/line0-6.png");
        rule->setSize({title->size().w, rule->size().h});
    }
    addGear(*card, hero);

    const auto addBadge = [&card](const std::string& picture) {
        fit(*place<Sprite>(*card, {kCard.w - kBadge / 2 - 5, kCard.h - kBadge / 2 - 4}, kByMiddle, picture), kBadge);
    };
    if (hero["func"].num() == 1 && hero["op_status"].num() == 1) addBadge("home/ico_rm.png");
    if (const int slot = hero["selectState"].integer(); slot > 0)
        addBadge("world/ico_xy_" + std::to_string(slot) + ".png");
    if (const Value reason = hero["used_msg"]; reason.present()) {
        qvdisplay::lockNode(*card);
        place<ColourBox>(*card, {kCard.w / 2, kCard.h / 2}, kByMiddle, Colour{0, 0, 0, 90}, kCard);
        place(*card, qvdisplay::newLabel2(reason, gameSys::fontSize20, gameSys::redColor), {kCard.w / 2, kCard.h / 2});
    }
    constexpr float kRim = 4;  // outside, so that it covers nothing
    if (chosen)
        place(
            *card, qvdisplay::createScale9Back6({kCard.w + 2 * kRim, kCard.h + 2 * kRim}), {kCard.w / 2, kCard.h / 2});
    return card;
}

}  // namespace qv
