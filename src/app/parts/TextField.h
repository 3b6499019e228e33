// A button that looks like a field: touched, it opens the text input and then shows what was typed. While it is
// empty it shows its hint, which never counts as the text.
#pragma once

#include <string>

#include "kit/qvButton.h"

namespace qv {

struct TextFieldOptions {
    std::string hint{};
    std::size_t maxlength = 1000;            // characters
    Callback<const std::string&> changed{};  // by the player; gets the text
    bool fromLeft = false;                   // a line that begins at the left and ends in "…" where it is too long
    Node* owner = nullptr;  // goes on taking what he types where the field itself may be drawn anew meanwhile
};

ButtonOptions fieldLook(Size, float fontsize = gameSys::fontSize24);  // a dark box, as almost all fields have

class TextField : public qvButton {
public:
    TextField(Vec2 middle, ButtonOptions look, TextFieldOptions);

    const std::string& text() const { return text_; }
    void setText(std::string_view);
    void clear();                                    // the hint comes back
    bool untouched() const { return untouched_; }    // nobody has entered anything; an emptied field is a text
    void sentBy(Node* button) { sender_ = button; }  // a touch on it sends also what he is still typing

private:
    void edit();
    void show(std::string_view text, Colour);

    TextFieldOptions field_;
    Colour colour_;  // of what was typed; the hint is grey
    std::string text_;
    bool untouched_ = true;
    Weak<Node> sender_;
};

}  // namespace qv
