#include "app/controller/chat/ChatBottomView.h"

#include <utility>

#include "app/controller/chat/ChatPanels.h"
#include "app/parts/TextField.h"
#include "base/TextTools.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"

namespace qv {

ChatBottomView::ChatBottomView(
    Size size, ChatBarLook look, Node& page, Value channels, ChatCallback callback, int colour)
    : page_(page), channels_(std::move(channels)), callback_(std::move(callback)) {
    setSize(size);
    field_ = add<TextField>(
        look.fieldAt, fieldLook(look.field), TextFieldOptions{.hint = I18N("最多输入30个字"), .fromLeft = true});
    const auto button = [this](Vec2 at, const char* picture, std::function<void()> pressed, float scale = 1) {
        return add<qvButton>(
            at, ButtonOptions{.normalPath = picture, .scale = scale, .clickCallback = std::move(pressed)});
    };
    const float width = page.size().w;
    button(
        look.emoji, "home/btn_emoji.png",
        [this, width] { open(std::make_unique<EmojiView>(width, [this](int emoji) { addEmoji(emoji); })); },
        look.emojiScale);
    field_->sentBy(add<qvButton>(
        look.send, ButtonOptions{.look = Look::Go, .text = I18N("发送"), .clickCallback = [this] { send(); }}));
    colourButton_ = button(look.colour, "home/btn_tc_text_1.png", [this, width] {
        open(std::make_unique<ChatColorView>(width, [this](int chosen) {
            setFontColor(chosen);
            callback_(kChatColour, chosen);
        }));
    });
    button(look.settings, "home/btn_tc_text_2.png", [this, width] {
        open(std::make_unique<ChatSettingView>(width, channels_));
    });
    if (look.showsWhite || colour != ChatUtil::kDefaultColour) setFontColor(colour);
}

void ChatBottomView::open(std::unique_ptr<Node> panel) {
    if (panel_) panel_.get()->remove();
    panel_ = page_.add(std::move(panel));
}

void ChatBottomView::addEmoji(int number) { field_->setText(field_->text() + "#" + std::to_string(number)); }

void ChatBottomView::setFontColor(int number) {
    if (strip_) strip_->remove();
    strip_ = colourButton_->add<ColourBox>(ChatUtil::indexToColor(number), Size{colourButton_->size().w - 10, 10});
    strip_->setPosition({5, 5});
}

// Blanks around them are not sent.
std::string ChatBottomView::words() const { return std::string(trim(field_->text())); }

void ChatBottomView::sent(const std::string& text) {
    if (words() == text) field_->clear();
}

void ChatBottomView::send() {
    if (const std::string text = words(); !text.empty()) callback_(kChatSend, text);
}

}  // namespace qv
