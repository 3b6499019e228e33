#include "app/controller/army/RecruitSoldierCell.h"

#include <algorithm>

#include "app/controller/army/SoldierOffer.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

void RecruitSoldierCell::setData(const Value& records, const Pressed& pressed, Node* boxNode) {
    constexpr std::size_t kInRow = 4;
    removeChildren();
    const float step = kSoldierOffer + (size().w - kInRow * kSoldierOffer) / (kInRow - 1);
    for (std::size_t i = 0; i < std::min(records.size(), kInRow); ++i)
        addOffer(step * static_cast<float>(i), records.at(i), pressed, boxNode);
}

void RecruitSoldierCell::addOffer(float x, const Value& record, const Pressed& pressed, Node* boxNode) {
    constexpr float kFoot = 85, kMiddle = kSoldierOffer / 2;
    const float height = size().h;
    const bool open = record["status"].is(1);
    const auto press = [&](Tag tag) { return [pressed, record, tag] { pressed(record, tag); }; };
    Node* offer = place(
        *this, createSoldierOffer(record, record["num"], open ? record["info"] : Value(), height, kFoot), {x, 0},
        kByBottomLeft);
    if (!open) qvdisplay::darkNode(*offer);
    auto* recruit = place<qvButton>(
        *offer, {kMiddle, 26}, kByMiddle, Vec2{},
        ButtonOptions{.text = I18N("招募"), .boxNode = boxNode, .clickCallback = press(kRecruit)});
    recruit->setUsable(open);
    offer->add<qvButton>(
        Vec2{kSoldierOffer - 20, height - 20},
        ButtonOptions{.normalPath = "home/btn_info.png", .boxNode = boxNode, .clickCallback = press(kInfo)});
    if (open) return;
    place(
        *offer,
        std::make_unique<Label>(
            record["info"].text(),
            TextStyle{.size = gameSys::fontSize18, .outline = 2, .box = {kSoldierOffer, 0}, .x = AlignX::Middle}),
        {kMiddle, (height + kFoot) / 2});
}

}  // namespace qv
