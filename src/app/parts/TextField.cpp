#include "app/parts/TextField.h"

#include "app/parts/InputView.h"
#include "engine/Label.h"
#include "kit/text/Labels.h"

namespace qv {

ButtonOptions fieldLook(Size size, float fontsize) {
    return {
        .normalPath = "home/di_1.png",
        .isScale9 = true,
        .scale9OriginRect = {0, 0, 56, 56},
        .scale9Rect = {25, 25, 6, 6},
        .scale9Size = size,
        .fontsize = fontsize,
        .isScale = false};
}

TextField::TextField(Vec2 middle, ButtonOptions look, TextFieldOptions field)
    : qvButton(
          middle,
          [&] {
              look.text = field.hint;
              look.clickCallback = [this] { edit(); };
              return std::move(look);
          }()),
      field_(std::move(field)),
      colour_(getButtonLabel().style().colour) {
    clear();
}

void TextField::setText(std::string_view text) {
    text_ = text;
    untouched_ = false;
    text.empty() ? show(field_.hint, gameSys::grayColor) : show(text, colour_);
}

void TextField::clear() {
    text_.clear();
    untouched_ = true;
    show(field_.hint, gameSys::grayColor);
}

void TextField::show(std::string_view text, Colour colour) {
    constexpr float kRims = 22;
    const float room = size().w - kRims;
    Label& label = getButtonLabel();
    TextStyle line = label.style();
    line.box = {};
    setButtonTextColor(colour);
    setButtonText(qvdisplay::cutToFit(text, line, room));  // unlike a caption it never becomes smaller
    if (field_.fromLeft) label.setBox({room, 0});
}

void TextField::edit() {
    const auto entered = [field = Weak(this), before = text_, changed = field_.changed](const std::string& text) {
        if (field && text == before && field.get()->text() != before) return;  // not his: it has come meanwhile
        if (field) field.get()->setText(text);
        if (changed) changed(text);
    };
    InputView::show(
        field_.owner ? *field_.owner : *this, entered,
        {.placeholder = field_.hint, .text = text_, .maxlength = field_.maxlength, .sender = sender_.get()});
}

}  // namespace qv
