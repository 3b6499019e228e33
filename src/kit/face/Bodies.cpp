#include "kit/face/Bodies.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kSide = 154, kBorder = 5;
constexpr float kGround = 34;  // under his feet; texts lie there

// What a lord takes up on a page, and where in his picture's width the body stands.
struct LordBox {
    std::string_view lord;
    Size size;
    float middle;
};

LordBox boxOf(const std::string& lord) {
    constexpr LordBox kBoxes[] = {{"101", {335, 455}, 0.5486f}, {"102", {340, 445}, 0.5176f},
                                  {"103", {376, 455}, 0.5093f}, {"104", {330, 450}, 0.5280f},
                                  {"201", {350, 490}, 0.5342f}, {"202", {298, 475}, 0.4596f},
                                  {"203", {358, 460}, 0.5486f}, {"204", {355, 448}, 0.4969f}};
    for (const LordBox& box : kBoxes)
        if (box.lord == lord) return box;
    return {{}, {}, 0.5f};
}

}  // namespace

SoldierBody::SoldierBody(const Value& record, Callback<SoldierBody&, const Value&> callback, Node* boxNode) {
    setSize({kSide, kSide});
    passOpacity(true);
    if (!record.present()) return;
    const Vec2 middle{kSide / 2, kSide / 2};
    const auto frame = [&](const std::string& picture) { add<Sprite>(picture)->setPosition(middle); };
    const std::string quality = "cardBg/cardSoldier_face_bg_" + record["sort"].text();

    frame(quality + "_1.png");
    Clip* inside = add<Clip>(Size{kSide - 2 * kBorder, kSide - 2 * kBorder});
    inside->setPosition({kBorder, kBorder});
    inside->passOpacity(true);
    auto* soldier = place<UnitFigure>(*inside, {kSide / 2 - kBorder, kGround}, kByBottom, Unit::Soldier, record);
    constexpr float kRoom = kSide - 2 * kBorder - kGround - 4;  // riders are tall
    soldier->setScale(std::min(1.0f, kRoom / std::max(1.0f, soldier->headHeight())));
    if (const Value info = record["info"]; info.present()) {
        Sprite* plate = place<Sprite>(*this, {kSide / 2, 10}, kByBottom, "home/tb_zz_00.png");
        place(*plate, qvdisplay::newLabel2(info, gameSys::fontSize18), {plate->size().w / 2, 5}, kByBottom)
            ->setBox(plate->size(), AlignX::Middle, AlignY::Bottom);
    }
    frame(quality + "_0.png");
    if (record["super"].num() == 1) frame("cardBg/card_bg_pat.png");

    touchBtn = add<qvButton>(
        middle, ButtonOptions{
                    .size = size(),
                    .swallowTouches = false,
                    .boxNode = boxNode,
                    .isScale = false,
                    .clickCallback = [this, record, callback] { callback(*this, record); }});
}

MasterBody::MasterBody(const Value& id) : picture_(add<Sprite>("register/lz_" + id.text() + ".png")) {
    const LordBox box = boxOf(id.text());
    setSize(box.size);
    passOpacity(true);
    picture_->setAnchor({box.middle, 0});
    picture_->setPosition({size().w / 2, 0});
}

void MasterBody::setDirection(int direction) { picture_->setScale(direction == 1 ? -1 : 1, 1); }

}  // namespace qv
