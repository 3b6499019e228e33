#include "app/controller/chat/ChatBgView.h"

#include "app/controller/chat/ChatBottomView.h"
#include "app/controller/chat/ChatView.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kBar = 90, kColumn = 100;

qvButton* addClose(Node& panel, Vec2 at, const ChatCallback& callback) {
    auto* close = panel.add<qvButton>(
        at,
        ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = [callback] { callback(kChatClose, {}); }});
    close->setZ(10);
    return close;
}

}  // namespace

void ChatPage::sent(const std::string& text) { bottom_->sent(text); }

ChatBgView::ChatBgView(Size size, ChatCallback callback, const Value& channels, int colour) : callback_(callback) {
    setSize(size);
    place(*this, qvdisplay::create9Png("home/ver1_frame_0.png", {12, 12}, size), {size.w / 2, size.h / 2});
    auto* across = place<Sprite>(*this, {size.w / 2, kBar}, kByMiddle, "home/line_2.png");
    across->setScale(size.w / across->size().w, 1);
    auto* upright = place<Sprite>(*this, {kColumn, (size.h + kBar) / 2}, kByMiddle, "home/line_2.png");
    upright->setRotation(90);
    upright->setScale((size.h - kBar) / upright->size().w, 1);
    Node* everywhere = add<Node>();
    everywhere->setSize(Stage::get().view());
    everywhere->setZ(-1);
    everywhere->onTouch(
        {.began = [](const Touch&) { return true; },
         .ended =
             [this, callback](const Touch& touch) {
                 if (!screenBox().contains(touch.at)) callback(kChatClose, {});
             },
         .cancelled = [](const Touch&) {}});  // the second tap on what lay above, such as 确定 beside what he has typed
    addClose(*this, {size.w - 25, size.h - 25}, callback);
    view_ = add<ChatView>(Size{size.w - kColumn, size.h - kBar - 5}, callback);
    view_->setPosition({kColumn, kBar});
    bottom_ = add<ChatBottomView>(Size{size.w, kBar}, ChatBarLook{}, *this, channels, callback, colour);
    showChannels(channels);
}

// One below the other; the chosen one's messages are loaded anew at each touch.
void ChatBgView::showChannels(const Value& channels) {
    constexpr Size kButton{60, 50};
    bottom_->setChannels(channels);
    if (channels_) channels_->remove();
    channels_ = add<Node>();
    Node* mark = place<Sprite>(*channels_, {kColumn / 2, 0}, kByMiddle, "home/btn_tc_xz.png");
    mark->setScale(0.7f);
    const std::size_t first = ChatUtil::defaultPanelIndex(channels);
    for (std::size_t i = 0; i < channels.size(); ++i) {
        const Value channel = channels.at(i);
        const Vec2 at{kColumn / 2, size().h - kButton.h * (static_cast<float>(i) + 0.5f)};
        const auto choose = [this, mark, at, channel] {
            mark->setPosition(at);
            callback_(kChatChannel, channel);
        };
        channels_->add<qvButton>(
            at, ButtonOptions{
                    .size = kButton,
                    .text = channel["title"].text(),
                    .fontsize = fontSize20,
                    .fontcolor = yellowColor,
                    .clickCallback = choose});
        if (i > 0)
            place<Sprite>(*channels_, at + Vec2{0, kButton.h / 2}, kByMiddle, "home/line0-6.png")->setScale(0.2f, 1);
        if (i == first) mark->setPosition(at);
    }
}

void ChatBgView::showLog(const Value& lines) {
    bottom_->setVisible(false);
    view_->setSocketLogData(lines);
}

void ChatBgView::showInput() { bottom_->setVisible(true); }

ChatViewGK::ChatViewGK(Size size, ChatCallback callback, const Value& channels, int colour) {
    constexpr Size kFrame{500, 165}, kField{415, 40};
    constexpr ChatBarLook kLook{
        .field = kField,
        .fieldAt = {12 + kField.w / 2, kFrame.h - 65},
        .emoji = {101, 43},
        .send = {kFrame.w - 65, 43},
        .colour = {kFrame.w - 35, kFrame.h - 65},
        .settings = {35, 43},
        .emojiScale = 0.75f,
        .showsWhite = false};
    const bool forStage = ChatUtil::isStage(channels.at(0)["chat_type"].integer());  // else all the world reads it
    setSize(size);
    onTouch({.began = [](const Touch&) { return true; }});
    Node* frame =
        place(*this, qvdisplay::create9Png("home/ver1_frame_0.png", {12, 12}, kFrame), {size.w / 2, size.h / 2});
    Node* title = place(
        *frame, qvdisplay::create9Png("home/pa_btframe_1.png", {60, 10}, {kFrame.w - 100, 44}),
        {kFrame.w / 2, kFrame.h}, kByTop);
    place(
        *title, qvdisplay::newLabel2(forStage ? I18N("吐槽") : I18N("对全世界说"), fontSize18),
        {title->size().w / 2, 22});
    addClose(*frame, {kFrame.w - 20, kFrame.h - 8}, callback);
    bottom_ = frame->add<ChatBottomView>(kFrame, kLook, *this, channels, callback, colour);
}

}  // namespace qv
