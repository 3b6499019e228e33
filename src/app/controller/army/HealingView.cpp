#include "app/controller/army/HealingView.h"

#include "app/parts/QueueView.h"
#include "app/parts/ServerButtons.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/face/FaceStrip.h"
#include "kit/text/Labels.h"

namespace qv {

HealingView::HealingView(Size size, const Value& healing, std::function<void(const Value&)> pressed) {
    constexpr float kBand = 245, kFace = 82, kInSight = 8, kBetween = 145;
    setSize(size);
    const Vec2 middle{size.w / 2, size.h / 2};
    addVeil(*this);
    Node* band = place(*this, qvdisplay::createScale9Back10({size.w - 8, kBand}), middle);
    const float x = band->size().w / 2;
    place(
        *band, qvdisplay::newLabel2(healing["btn"]["content"], gameSys::fontSize20, gameSys::yellowColor2),
        {x, kBand - 27});
    const auto nameless = [](const Value&) { return std::string(); };
    place<FaceStrip>(
        *band, {x, kBand - 43}, kByTop, Size{kInSight * kFace, 96}, healing["list"],
        FaceStripOptions{.width = kFace, .scale = 0.8f, .caption = nameless});
    auto* bar = place<QueueBar>(*band, {x, 88}, kByMiddle);
    bar->follow(healing["queue_type"].text(std::string(gameSys::kBUILD_QUEUE_TYPE7)), healing["queue_id"]);
    const Value buttons = healing["btn"]["button"];
    float at = x - kBetween * (static_cast<float>(buttons.size()) - 1) / 2;
    for (const Value& button : buttons.rows()) {
        addServerButton(*band, {at, 42}, button, [pressed, button] { pressed(button); });
        at += kBetween;
    }
}

}  // namespace qv
