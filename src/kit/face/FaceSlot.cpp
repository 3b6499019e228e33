#include "kit/face/FaceSlot.h"

#include "constant/faceKind.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace faceKind;

namespace {
constexpr float kSide = 94;
}

FaceSlot::FaceSlot(int kind, const Value& record, const FaceOptions& options) {
    setAnchor({0.5f, 0.5f});
    setSize({kSide, kSide});
    passOpacity(true);
    addPicture(kind, options);
    const bool open = record["status"].num() == 1, locked = record["status"].num() == 2;
    if (open && !options.noPlus) addPlus(kind, options);
    if (locked) addLock(kind);
    if ((open || locked) && record["title"].present() && !options.noTitle)
        addTitle(record["title"], open && options.smallPlus != SmallPlus::None);
}

void FaceSlot::addPicture(int kind, const FaceOptions& options) {
    std::vector<std::string> pictures;
    const bool small = options.defaultSmall && (kind == kEquip || kind == kEquipMaster);
    if (kind == kHero || kind == kSoldier)
        pictures = {"cardBg/card_face_bg_0.png", "cardBg/card_face_bg_0_0.png"};
    else if (kind == kEquip && options.noDefault)
        return;
    else if (kind != kEquip && options.circle)
        pictures = {"cardBg/card_face_bg_stone_0_2.png"};
    else
        pictures = {
            (small ? "cardBg/card_default_equip_small_" : "cardBg/card_default_equip_") +
            std::to_string(options.defaultIndex) + ".png"};
    for (const std::string& picture : pictures) {
        Sprite* sprite = place<Sprite>(*this, {kSide / 2, kSide / 2}, kByMiddle, picture);
        if (small && !sprite->empty()) sprite->setScale(kSide / sprite->size().w);
    }
}

void FaceSlot::addPlus(int kind, const FaceOptions& options) {
    const bool small = options.smallPlus != SmallPlus::None;
    plus_ = add<qvButton>(
        Vec2{kSide / 2, kSide / 2}, ButtonOptions{
                                        .normalPath = "home/pa_ico_plus.png",
                                        .scale = 0.6f,
                                        .touchStatus = options.touchStatus && !small,
                                        .swallowTouches = false,
                                        .boxNode = options.boxNode,
                                        .silent = options.silent});
    if (options.plusSplash) plus_->run(forever(seq(fadeOut(1), fadeIn(1))));
    if (!small) return;
    plus_->setScale(25 / plus_->size().w);
    plus_->setVisible(kind != kStone || !options.noTitle);
    const Vec2 corner = options.smallPlus == SmallPlus::Corner      ? Vec2{16, 16}
                        : options.smallPlus == SmallPlus::UpperLeft ? Vec2{kSide - 22, 20}
                                                                    : Vec2{22, 20};
    plus_->setPosition(Vec2{kSide, kSide} - corner);
}

void FaceSlot::addLock(int kind) {
    Sprite* lock = place<Sprite>(*this, {kSide / 2, kSide / 2}, kByMiddle, "cardBg/card_default_equip_lock.png");
    if (kind == kStone) lock->setScale(0.65f);
}

void FaceSlot::addTitle(const Value& title, bool middle) {
    constexpr float kBelow = 17;  // the sign in the middle
    const float size = middle ? gameSys::fontSize24 : gameSys::fontSize20;
    place(*this, qvdisplay::newLabel2(title, size), {kSide / 2, middle ? kSide / 2 : kBelow})->setZ(1);
}

}  // namespace qv
