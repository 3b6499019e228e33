#include "app/controller/army/SoldierPanel.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kPanel{250, 400};
constexpr float kMiddle = kPanel.w / 2, kFoot = 36;

}  // namespace

SoldierPanel::SoldierPanel(const Value& kind, std::function<void()> recruit) {
    setSize(kPanel);
    place(*this, qvdisplay::createScale9Back10(kPanel), {kMiddle, kPanel.h / 2});
    const float top = kPanel.h - 38;
    place<Sprite>(*this, {kMiddle, top}, kByMiddle, "home/pa_btframe_1.png");
    place<Sprite>(*this, {40, top}, kByMiddle, "cardBg/arm_" + kind["army_type"].text() + ".png");
    place(*this, qvdisplay::createNicknameLabel(kind["sort"].integer(), kind["name"], fontSize22), {kMiddle, top});
    auto* soldier = place<UnitFigure>(
        *this, {kMiddle, 142}, kByBottom, Unit::Soldier, kind, UnitOptions{.super = kind["super"].is(1)});
    addOwned(kind);  // before long lances
    if (kind["status_recruit"].num() == 0) {
        qvdisplay::lockNode(*soldier);
        place(*this, qvdisplay::newLabel2(kind["button_info"], fontSize20, redColor), {kMiddle, kFoot + 20});
        return;
    }
    place<TimeNode>(*this, {kMiddle, kFoot + 42}, kByMiddle, kind["build_time"], 4.0f);
    recruit_ =
        add<qvButton>(Vec2{kMiddle, kFoot}, ButtonOptions{.text = I18N("招募"), .clickCallback = std::move(recruit)});
}

void SoldierPanel::addOwned(const Value& kind) {
    constexpr Size kBox{236, 70};
    Node* box = place(*this, qvdisplay::createScale9Back2(kBox), {kMiddle, kPanel.h - 66}, kByTop);
    place(*box, qvdisplay::newLabel2(I18N("已拥有"), fontSize18, darkColor), {14, kBox.h / 2}, kByLeft);
    const auto line = [&](std::string text, float y) {
        place(*box, qvdisplay::newLabel2(text, fontSize18), {80, y}, kByLeft);
    };
    line(I18N("普通 %d", kind["num"].integer()), kBox.h - 19);
    line(I18N("特种 %d", kind["num_super"].integer()), 19);
}

}  // namespace qv
