#include "app/controller/equip/EquipParts.h"
#include "app/controller/equip/EquipView.h"
#include "app/parts/hero/HeroParts.h"
#include "app/parts/items/GemPlace.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

GemView::GemView(EquipFunctionCtrl& page, const Value& card) : EquipView(page) {
    constexpr Vec2 kCentre{kFunctionHalf.w / 2, 315};
    constexpr float kAside = 145, kAbove = 120, kGem = 82;
    auto* ring = place<Sprite>(*this, kCentre, kByMiddle, "home/g_jn.png");
    ring->setScale(1.7f, 1.5f);
    ring->setOpacity(110);
    place(*this, createPieceOnBack(card), kCentre);
    for (int i = 1; i <= kGemPlaces; ++i) {
        auto gem = createGemPlace(card, i, GemPlaceIn::Workshop);
        if (!gem)
            gem = std::make_unique<FaceButton>(
                Value{{"type", faceKind::kStone}, {"status", 2}}, FaceOptions{.noTips = true, .circle = true});
        gem->setScale(kGem / gem->size().w);
        place(
            *this, std::move(gem),
            {kCentre.x + (i % 2 == 1 ? -kAside : kAside), kCentre.y + (i <= 2 ? kAbove : -kAbove)});
    }
    addNote(*this, I18N("点击宝石孔可以为装备镶嵌特定类型的宝石"), 60);
}

}  // namespace qv
