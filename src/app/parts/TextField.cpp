#include "app/parts/TextField.h"

#include "app/parts/InputView.h"

namespace qv {

TextField::TextField(Vec2 middle, ButtonOptions look, TextFieldOptions field)
    : qvButton(middle,
               [&] {
                   look.text = field.hint;
                   look.clickCallback = [this] { edit(); };
                   return std::move(look);
               }()),
      field_(std::move(field)) {}

void TextField::setText(std::string_view text) {
    text_ = text;
    untouched_ = false;
    setButtonText(text);
}

void TextField::edit() {
    const auto entered = [this](const std::string& text) {
        setText(text);
        if (const auto changed = field_.changed) changed();
    };
    InputView::show(scope(), entered, {.placeholder = field_.hint, .text = text_, .maxlength = field_.maxlength});
}

}  // namespace qv
