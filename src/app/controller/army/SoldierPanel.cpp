#include "app/controller/army/SoldierPanel.h"

#include <algorithm>

#include "app/parts/army/FormationParts.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/face/ArmyBlock.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kPanel{262, 410};
constexpr float kMiddle = kPanel.w / 2, kFoot = 36;

}  // namespace

SoldierPanel::SoldierPanel(const Value& kind, std::function<void()> recruit) {
    setSize(kPanel);
    place(*this, qvdisplay::createScale9Back10(kPanel), {kMiddle, kPanel.h / 2});
    const float top = kPanel.h - 38;
    place<Sprite>(*this, {kMiddle, top}, kByMiddle, "home/pa_btframe_1.png");
    place<Sprite>(*this, {40, top}, kByMiddle, "cardBg/arm_" + kind["army_type"].text() + ".png");
    place(*this, qvdisplay::createNicknameLabel(kind["sort"].integer(), kind["name"], fontSize22), {kMiddle, top});
    addOwned(kind);
    Node* field = addField(kind);
    if (kind["status_recruit"].num() == 0) {
        qvdisplay::lockNode(*field);
        place(*this, qvdisplay::newLabel2(kind["button_info"], fontSize20, redColor), {kMiddle, kFoot + 20});
        return;
    }
    place<TimeNode>(*this, {kMiddle, kFoot + 42}, kByMiddle, kind["build_time"], 4.0f);
    recruit_ =
        add<qvButton>(Vec2{kMiddle, kFoot}, ButtonOptions{.text = I18N("招募"), .clickCallback = std::move(recruit)});
}

void SoldierPanel::addOwned(const Value& kind) {
    constexpr Size kBox{230, 62};
    Node* box = place(*this, qvdisplay::createScale9Back2(kBox), {kMiddle, kPanel.h - 66}, kByTop);
    place(*box, qvdisplay::newLabel2(I18N("已拥有"), fontSize18, darkColor), {14, kBox.h / 2}, kByLeft);
    const auto line = [&](std::string text, float y) {
        place(*box, qvdisplay::newLabel2(text, fontSize18), {80, y}, kByLeft);
    };
    line(I18N("普通 %d", kind["num"].integer()), kBox.h - 19);
    line(I18N("特种 %d", kind["num_super"].integer()), 19);
}

// On the meadow, as many as he has and as stand together in battle.
Node* SoldierPanel::addField(const Value& kind) {
    constexpr Size kField{230, 180}, kLand{620, 414};
    constexpr float kHorizon = 190, kScale = 1.15f;
    auto* field = place<Clip>(*this, {kMiddle, 96}, kByBottom, kField);
    place(*field, formationGround(kLand), {kField.w / 2, -kHorizon}, kByBottom);
    Value army = kind.copy();
    army.set("num", std::max(1, kind["num"].integer()));
    place<ArmyBlock>(*field, {kField.w / 2 + 14, 10}, kByBottom, Value(), army)->setScale(kScale);
    return field;
}

}  // namespace qv
