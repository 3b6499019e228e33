#include "engine/Label.h"

#include "base/Utf8.h"
#include "engine/Painter.h"

namespace qv {

Label::Label(std::string_view text, float size) : Label(text, TextStyle{.size = size}) {}

Label::Label(std::string_view text, TextStyle style) : text_(repairUtf8(std::string(text))), style_(std::move(style)) {
    setAnchor({0.5f, 0.5f});
    layOut();
}

void Label::setText(std::string_view text) {
    if (text_ == text) return;
    text_ = repairUtf8(std::string(text));
    layOut();
}

void Label::setStyle(TextStyle style) {
    style_ = std::move(style);
    layOut();
}

void Label::setTextColour(Colour colour) { style_.colour = colour; }

void Label::layOut() {
    layout_ = layOutText(text_, style_);
    setSize(layout_.size);
}

void Label::draw(Painter&) {}

}  // namespace qv
