#include "app/controller/chat/DanmuView.h"

#include "app/controller/chat/ChatUtil.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "kit/Place.h"

namespace qv {

DanmuView::DanmuView(Size size) : Clip(size), dice_(static_cast<std::uint64_t>(Loop::get().clock.wallMs())) {}

void DanmuView::showMsgWithText(const Value& message) {
    constexpr float kFont = 34, kRow = 40, kAbove = 18, kLongest = 10000;
    const int type = message["type"].integer();
    if (type == ChatUtil::CHAT_TYPE_SYS_GUILD || ChatUtil::messageDanmuIsClose(type)) return;
    auto text = ChatUtil::createLine(
        "[color=" + ChatUtil::indexToHex(message["color"]) + "]" + ChatUtil::messageConvert(message) + "[/color]",
        kLongest, {.size = kFont, .underline = false});
    const float width = text->size().w;
    if (message["uid"].sameText(USER_DATA["uid"]))
        text->add<ColourBox>(ChatUtil::indexToColor(message["color"]), Size{width + 10, 5})->setPosition({-5, -5});
    Node* comment =
        place(*this, std::move(text), {size().w + width / 2, size().h - kAbove - kRow * static_cast<float>(row_ + 1)});
    double& time = rowTimes_.at(row_);
    const double seconds = 6 + dice_.randNumber(5);
    comment->run(seq(wait(time), moveBy({-size().w - width, 0}, seconds), call([&time] { time = 0; }), removeSelf()));
    time += seconds;
    row_ = (row_ + 1) % rowTimes_.size();
}

}  // namespace qv
