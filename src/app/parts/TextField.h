// A button that looks like a field: touched, it opens the text input and then shows what was typed. While it is
// empty it shows its hint, which never counts as the text.
#pragma once

#include <string>

#include "kit/qvButton.h"

namespace qv {

struct TextFieldOptions {
    std::string hint{};
    std::size_t maxlength = 1000;            // characters
    std::size_t maxwidth = 2000;             // of names, where a Chinese sign counts as two
    Callback<const std::string&> changed{};  // by the player; gets the text
    bool fromLeft = false;                   // a line that begins at the left and ends in "…" where it is too long
};

ButtonOptions fieldLook(Size, float fontsize = gameSys::fontSize24);  // a dark box, as almost all fields have

class TextField : public qvButton {
public:
    TextField(Vec2 middle, ButtonOptions look, TextFieldOptions);

    const std::string& text() const { return text_; }
    void setText(std::string_view);
    void setMaxLength(std::size_t characters) { field_.maxlength = characters; }  // from the next typing on
    void clear();                                                                 // the hint comes back
    bool untouched() const { return untouched_; }  // nobody has entered anything; an emptied field is a text

private:
    void edit();
    void show(std::string_view text, Colour);

    TextFieldOptions field_;
    Colour colour_;  // of what was typed; the hint is grey
    std::string text_;
    bool untouched_ = true;
};

}  // namespace qv
