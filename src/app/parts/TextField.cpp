#include "app/parts/TextField.h"

#include "app/parts/InputView.h"
#include "kit/text/Labels.h"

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
    // Unlike a caption it never becomes smaller.
    constexpr float kRims = 22;
    setButtonText(qvdisplay::cutToFit(text_, getButtonLabel().style(), size().w - kRims));
}

void TextField::edit() {
    const auto entered = [this](const std::string& text) { setText(text); };
    InputView::show(scope(), entered, {.placeholder = field_.hint, .text = text_, .maxlength = field_.maxlength});
}

}  // namespace qv
