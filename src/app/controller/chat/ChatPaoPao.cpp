#include "app/controller/chat/ChatPaoPao.h"

#include <algorithm>
#include <cstdio>

#include "app/player/PlayerTables.h"
#include "app/player/qvDataManager.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Markup.h"

namespace qv {

namespace {

constexpr std::string_view kPlaceKey = "DEFAULT_CHAT_BT_POSITION";
constexpr Size kBar{390, 70};
constexpr Vec2 kPlace{40, 80};

// Where the player left the button, if that is still on the screen.
Vec2 storedPlace(Size view) {
    const Value stored = Value::parse(qvDataManager::readStringData(kPlaceKey)).value_or(Value());
    const auto within = [](double stored, float size, float otherwise) {
        return stored >= 0 && stored <= size ? static_cast<float>(stored) : otherwise;
    };
    return {within(stored["x"].num(-1), view.w, kPlace.x), within(stored["y"].num(-1), view.h, kPlace.y)};
}

}  // namespace

ChatPaoPao::ChatPaoPao(Size size, bool isBar, int channel, Callback<> open)
    : open_(std::move(open)), channel_(channel) {
    setSize(size);
    isBar ? addBar() : addButton();
}

void ChatPaoPao::addBar() {
    bar_ = place(*this, qvdisplay::create9Png("home/ver1_frame_0.png", {12, 12}, kBar), {-5, 30}, kByBottomLeft);
    bar_->add<qvButton>(
            Vec2{kBar.w / 2, kBar.h / 2}, ButtonOptions{.size = kBar, .isScale = false, .clickCallback = open_})
        ->setZ(1);
    updateMessage();
}

void ChatPaoPao::setPaoPaoChannel(int channel) { channel_ = channel; }

void ChatPaoPao::updateMessage() {
    constexpr float kTexts = 52;
    if (!bar_) return;
    if (content_) content_->remove();
    content_ = bar_->add<Node>();
    auto* icon =
        place<Sprite>(*content_, {10, kBar.h / 2}, kByLeft, "home/ico_chat_" + std::to_string(channel_) + ".png");
    if (icon->empty()) icon->setVisible(false);
    const Value messages = CHAT_DATA[std::to_string(channel_)];
    for (std::size_t i = 0; i < std::min<std::size_t>(2, messages.size()); ++i)
        place(*content_, line(messages.at(i)), {kTexts, i == 0 ? kBar.h - 22 : 22}, kByLeft);
}

std::unique_ptr<Node> ChatPaoPao::line(const Value& message) const {
    const std::string colour = ChatUtil::isSystem(message) ? "#00FF00" : "#FFFFFF";
    return ChatUtil::createLine(
        "[color=" + colour + "]" + RichText::plain(ChatUtil::senderName(message)) + ":" +
            ChatUtil::messageConvert(message, "20*20") + "[/color]",
        kBar.w - 80, {.size = gameSys::fontSize14, .outline = 0, .doOutLine = 2, .underline = false});
}

// The button follows the finger, then returns to the left edge. A touch that hardly moves opens the chat.
void ChatPaoPao::addButton() {
    button_ = place<Sprite>(*this, storedPlace(size()), kByMiddle, "home/home_bbtn_2.png");
    const auto follow = [this](const Touch& touch) { button_->setPosition(fromScreen(touch.at)); };
    button_->onTouch(
        {.began =
             [this, follow](const Touch& touch) {
                 if (!button_->screenBox().contains(touch.at)) return false;
                 button_->stopActions();
                 follow(touch);
                 return true;
             },
         .moved = follow,
         .ended = [this](const Touch& touch) { dropped(touch); }});
}

void ChatPaoPao::dropped(const Touch& touch) {
    constexpr float kClick = 30;
    const float y = button_->position().y;
    const Vec2 rest{kPlace.x, y >= 0 && y <= size().h ? y : kPlace.y};
    button_->run(seq(wait(0.3), moveTo(rest, 0.2)));
    char text[64];
    std::snprintf(
        text, sizeof text, R"({"x":%d.000000,"y":%d.000000})", static_cast<int>(rest.x), static_cast<int>(rest.y));
    qvDataManager::saveStringData(kPlaceKey, text);
    qvDataManager::flush();
    if (!touch.seen || (touch.at - touch.start).length() > kClick) return;
    meant();
    open_();
}

}  // namespace qv
