#include "app/controller/chat/DanmuView.h"

#include <algorithm>

#include "app/controller/chat/ChatUtil.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"

namespace qv {

namespace {

constexpr float kFont = 22, kRow = 30, kAbove = 150, kLongest = 10000;
constexpr double kLatest = 30;  // seconds that a comment waits at most

}  // namespace

DanmuView::DanmuView(Size size)
    : Clip(size),
      rows_(std::clamp<std::size_t>(static_cast<std::size_t>(std::max(0.f, size.h - kAbove) / kRow), 1, kRows)),
      dice_(static_cast<std::uint64_t>(Loop::get().clock.wallMs())) {}

void DanmuView::showMsgWithText(const Value& message, double after) {
    const int type = message["type"].integer();
    if (type == ChatUtil::CHAT_TYPE_SYS_GUILD || ChatUtil::messageDanmuIsClose(type)) return;
    const double now = Loop::get().clock.steady(), start = std::max(now + after, free_[next_]);
    if (start - now > kLatest) return;
    const int seconds = 6 + dice_.randNumber(5);
    free_[next_] = start + seconds;
    run(seq(wait(start - now), call([this, message, row = next_, seconds] { fly(message, row, seconds); })));
    next_ = (next_ + 1) % rows_;
}

void DanmuView::fly(const Value& message, std::size_t row, double seconds) {
    auto text = ChatUtil::createLine(
        "[color=" + ChatUtil::indexToHex(message["color"]) + "]" + ChatUtil::messageConvert(message) + "[/color]",
        kLongest, {.size = kFont, .underline = false});
    text->passOpacity(true);
    if (message["uid"].sameText(USER_DATA["uid"]))
        text->add<ColourBox>(ChatUtil::indexToColor(message["color"]), Size{text->size().w + 10, 5})
            ->setPosition({-5, -5});
    auto band = qvdisplay::onBand(std::move(text));
    const float width = band->size().w, y = size().h - static_cast<float>(row + 1) * kRow + 12 - kAbove;
    Node* comment = place(*this, std::move(band), {size().w + width / 2, y});
    comment->passOpacity(true);
    comment->setOpacity(210);  // what lies behind stays to be seen
    comment->run(seq(moveBy({-size().w - width, 0}, seconds), removeSelf()));
}

}  // namespace qv
