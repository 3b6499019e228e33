#include "app/controller/hero/HeroPanel.h"

#include "app/parts/hero/HeroParts.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kPortrait = 58, kTexts = 116;  // middle and left edge, from the left
constexpr float kWorn = 46, kBetweenWorn = 60;
constexpr Vec2 kCorner{18, 16};  // of a place, clear of the outline in it

}  // namespace

HeroPanel::HeroPanel(const Value& hero, Callback<> tapped, Node* boxNode) {
    setSize(kSize);
    place<Sprite>(*this, {kSize.w / 2, kSize.h / 2}, kByMiddle, "home/pa_shop_back2.png");
    addPortrait(hero);
    addNames(hero);
    addAttributes(hero["base_info"]);
    addEquipment(hero);
    if (hero["remind"]["hero_remind"].num() == 1)
        place<Sprite>(*this, {8, kSize.h - 8}, kByMiddle, "home/pa_redpoint.png");
    add<qvButton>(
        Vec2{kSize.w / 2, kSize.h / 2}, ButtonOptions{
                                            .size = kSize,
                                            .swallowTouches = false,
                                            .boxNode = boxNode,
                                            .isScale = false,
                                            .clickCallback = std::move(tapped)});
}

void HeroPanel::addPortrait(const Value& hero) {
    auto face = std::make_unique<FaceButton>(hero, FaceOptions{.noTips = true, .touchStatus = false});
    face->setLevelMethod(hero["level"]);
    face->setStarVisibleMethod(false);
    face->setScale(0.86f);
    place(*this, std::move(face), {kPortrait, kSize.h - 10}, kByTop);
    fit(*place(
            *this, qvdisplay::newLabel2(I18N("资质 ") + hero["qty"].text("0"), fontSize16, greenColor),
            {kPortrait, 68}),
        2 * (kTexts - kPortrait) - 10);
}

void HeroPanel::addNames(const Value& hero) {
    constexpr float kDigits = 90, line = kSize.h - 22, right = kSize.w - 54;
    const int quality = hero["sort"].integer();
    place<Sprite>(*this, {right - 60, line}, kByMiddle, "home/pa_btframe_1.png")->setScale(0.7f);
    place(*this, gradeBadge(quality), {kSize.w - 8, kSize.h - 6}, kByTopRight)->setScale(0.65f);
    auto* power = place(
        *this, qvdisplay::newLabelAtals(hero["t_atk"].text("0"), "icon/numatk_1.png", {22, 30}), {right, line},
        kByRight);
    fit(*power, kDigits, 0.8f);
    const float sign = right - power->size().w * power->scaleX() - 16;
    place<Sprite>(*this, {sign, line}, kByMiddle, "home/ico_zhan.png")->setScale(0.5f);
    fit(*place(*this, qvdisplay::createNicknameLabel(quality, hero["name"], fontSize20), {kTexts, line}, kByLeft),
        sign - 14 - kTexts);
}

// Two columns, filled line by line.
void HeroPanel::addAttributes(const Value& lines) {
    constexpr float kRow = 18, kColumn = 122, kTop = 124;
    constexpr std::size_t kMost = 8;
    for (std::size_t i = 0; i < std::min(lines.size(), kMost); ++i) {
        const float x = kTexts + kColumn * static_cast<float>(i % 2), y = kTop - kRow * static_cast<float>(i / 2);
        const Node* title =
            place(*this, qvdisplay::newLabel2(lines.at(i)["title"], fontSize14, darkColor), {x, y}, kByLeft);
        fit(*place(*this, qvdisplay::newLabel2(lines.at(i)["content"], fontSize14), {x + kColumn - 10, y}, kByRight),
            kColumn - 14 - title->size().w);
    }
}

void HeroPanel::addEquipment(const Value& hero) {
    for (int slot = 1; slot <= kEquipSlots; ++slot) {
        const Value piece = equipmentAt(hero, slot);
        auto face = std::make_unique<FaceButton>(
            piece, FaceOptions{
                       .noTips = true,
                       .touchStatus = false,
                       .defaultIndex = piece["equip_type"].integer(slot),
                       .defaultSmall = true,
                       .noPlus = true});
        face->setNumVisibleMethod(false);
        face->setLevelMethod(piece["level"]);
        face->setScale(kWorn / face->size().w);
        const Vec2 middle{kSize.w / 2 + (static_cast<float>(slot) - 3.5f) * kBetweenWorn, 30};
        place(*this, std::move(face), middle);
        const bool fits = hero["remind"]["equip_list"][std::to_string(slot)]["remind"].num() == 1;
        if (fits && piece["status"].is(1))
            place<Sprite>(*this, middle + kCorner, kByMiddle, "home/pa_ico_plus.png")->setScale(0.35f);
    }
}

}  // namespace qv
