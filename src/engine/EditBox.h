// A line of text that the player types. It is edited from a touch on it until the return key, until another box is
// edited or until it leaves the screen. What an input method still composes is shown underlined, and belongs to the
// text only once it is committed.
#pragma once

#include <functional>
#include <string>

#include "engine/Keyboard.h"
#include "engine/Node.h"

namespace qv {

class ColourBox;
class Label;

struct EditBoxOptions {
    float fontSize = 24;
    Colour colour = kBlack;
    std::string hint{};  // shown while there is no text
    Colour hintColour{120, 120, 120, 255};
    std::size_t maxLength = 0;  // characters that can be typed; a text set by the program may be longer. 0: any number
    bool password = false;      // shows dots

    std::function<void()> began{}, changed{}, returned{}, ended{};  // changed: by the player, pasted text included
};

class EditBox : public Node {
public:
    EditBox(Size, EditBoxOptions = {});

    const std::string& text() const { return text_; }
    void setText(std::string_view);
    void setHint(std::string_view);
    void setPassword(bool);
    void setNext(EditBox* next) { next_ = next; }  // edited after this one when the player presses the tabulator

    void open();
    void close();
    bool isOpen() const { return typing_ != 0; }

    void onExit() override;

private:
    void typed(std::string_view);
    void pressed(EditKey, bool extendsSelection);
    void replaceSelection(std::string_view);
    void moveTo(std::size_t at, bool extendsSelection);
    std::size_t before(std::size_t at) const;
    std::size_t after(std::size_t at) const;

    std::string shownAs(std::string_view part) const;  // dots for a password
    float widthOf(std::string_view part) const;
    std::size_t placeAt(Vec2 screen) const;
    void redraw();

    EditBoxOptions options_;
    std::string text_, hint_, composed_;
    std::size_t caret_ = 0, start_ = 0;  // bytes before them; what lies between is selected
    float scrolled_ = 0;
    int typing_ = 0;
    Weak<EditBox> next_;

    Node* line_ = nullptr;  // all that scrolls when the text is longer than the box
    Label *label_ = nullptr, *hintLabel_ = nullptr;
    ColourBox *selection_ = nullptr, *underline_ = nullptr, *cursor_ = nullptr;
};

}  // namespace qv
