#include "app/controller/chat/ChatBottomView.h"

#include <utility>

#include "app/controller/chat/ChatPanels.h"
#include "app/parts/TextField.h"
#include "constant/I18N.h"
#include "constant/chatSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Place.h"

namespace qv {

ChatBottomView::ChatBottomView(Size size, ChatBarLook look, Node& page, Value channels, ChatCallback callback)
    : page_(page), channels_(std::move(channels)), callback_(std::move(callback)) {
    setSize(size);
    field_ = add<TextField>(
        look.fieldAt, fieldLook(look.field),
        TextFieldOptions{
            .hint = I18N("最多输入30个字"),
            .maxlength = chatSys::kLongestLine,
            .changed =
                [this](const std::string& text) {
                    if (text.empty()) field_->clear();
                    showWords();
                },
            .fromLeft = true});
    const auto button = [this](Vec2 at, const char* picture, std::function<void()> pressed, float scale = 1) {
        return add<qvButton>(
            at, ButtonOptions{.normalPath = picture, .scale = scale, .clickCallback = std::move(pressed)});
    };
    const float width = page.size().w;
    button(
        look.emoji, "home/btn_emoji.png",
        [this, width] { open(std::make_unique<EmojiView>(width, [this](int emoji) { addEmoji(emoji); })); },
        look.emojiScale);
    add<qvButton>(
        look.send, ButtonOptions{.look = Look::Go, .text = I18N("发送"), .clickCallback = [this] { send(); }});
    colourButton_ = button(look.colour, "home/btn_tc_text_1.png", [this, width] {
        open(std::make_unique<ChatColorView>(width, [this](int colour) { setFontColor(colour); }));
    });
    button(look.settings, "home/btn_tc_text_2.png", [this, width] {
        open(std::make_unique<ChatSettingView>(width, channels_));
    });
    setFontColor(ChatUtil::kDefaultColour);
}

void ChatBottomView::open(std::unique_ptr<Node> panel) {
    if (panel_) panel_.get()->remove();
    panel_ = page_.add(std::move(panel));
}

void ChatBottomView::addEmoji(int number) {
    field_->setText(field_->text() + "#" + std::to_string(number));
    showWords();
}

// With the pictures that "#5" and the like will be to others.
void ChatBottomView::showWords() {
    constexpr float kRim = 11;
    if (line_) std::exchange(line_, nullptr)->remove();
    field_->setMaxLength(chatSys::kLongestLine + chatSys::digitsOfPictures(field_->text()));
    const std::string markup = ChatUtil::messageConvert(Value{{"msg", field_->text()}});
    if (markup == RichText::plain(field_->text())) return;
    field_->setButtonText("");
    const Size size = field_->size();
    line_ = place(
        *field_, ChatUtil::createLine(markup, size.w - 2 * kRim, {.size = gameSys::fontSize24}), {kRim, size.h / 2},
        kByLeft);
}

void ChatBottomView::setFontColor(int number) {
    if (strip_) strip_->remove();
    strip_ = colourButton_->add<ColourBox>(ChatUtil::indexToColor(number), Size{colourButton_->size().w - 24, 6});
    strip_->setPosition({12, 5});
    callback_(kChatColour, number);
}

// Blanks around them are not sent.
std::string ChatBottomView::words() const {
    constexpr std::string_view kBlanks = " \t\r\n";
    const std::string& text = field_->text();
    const std::size_t first = text.find_first_not_of(kBlanks);
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

void ChatBottomView::sent(const std::string& text) {
    if (words() == text) field_->clear();
    showWords();
}

void ChatBottomView::write(const std::string& text) {
    if (text.empty()) return;
    field_->setText(text);
    showWords();
}

void ChatBottomView::send() {
    if (const std::string text = words(); !text.empty()) callback_(kChatSend, text);
}

}  // namespace qv
