#include "app/controller/lineup/FormationParts.h"

#include <algorithm>
#include <cmath>

#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

std::unique_ptr<Node> formationGround(Size size) {
    constexpr Size kPainted{1400, 936};
    auto ground = std::make_unique<Clip>(size);
    const float scale = std::max(size.w / kPainted.w, size.h / kPainted.h);
    for (const int half : {0, 1}) {
        auto* picture = place<Sprite>(
            *ground, {size.w / 2, size.h}, Vec2{half == 0 ? 1.0f : 0.0f, 1},
            "fight/background/buzhen_1_" + std::to_string(half) + ".png");
        picture->setScale(scale);
    }
    return ground;
}

std::unique_ptr<Node> createGlidingHand(Vec2 from, Vec2 to, double before) {
    auto hand = std::make_unique<Sprite>("home/toguild.png");
    hand->setAnchor(kByBottomLeft);  // its fingertip
    hand->setPosition(from);
    const Action back = tween(0, [from](Node& node, float) { node.setPosition(from); });
    hand->run(forever(seq(wait(before), moveTo(to, 1.5), wait(0.5 - before), back)));
    return hand;
}

AttackPlate::AttackPlate() {
    constexpr Size kPlate{210, 38};
    setSize(kPlate);
    Node* back = place(*this, createAmountPlate(kPlate), {kPlate.w / 2, kPlate.h / 2});
    back->setOpacity(200);
    place<Sprite>(*this, {8, kPlate.h / 2}, kByMiddle, "home/ico_zhan.png");
    digits_ =
        place(*this, qvdisplay::newLabelAtals("0", "icon/numatk_1.png", {22, 30}), {kPlate.w / 2 + 10, kPlate.h / 2});
}

void AttackPlate::show(double attack) {
    digits_->setText(numberText(std::round(attack)));
    fit(*digits_, size().w - 50);
}

}  // namespace qv
