// The one place where a player types: a bar across the top of the screen, over everything else.
//     InputView::show(*this, [this](const std::string& name) { rename(name); }, {.placeholder = I18N("名称")});
// The return key, "确定", a touch beside the bar or a text that grows too long hands the text over. Beside the bar he
// presses nothing else than the button that sends these words, and what he has not changed stays as it was.
#pragma once

#include <functional>
#include <string>

#include "engine/Node.h"

namespace qv {

class EditBox;

struct InputOptions {
    std::string placeholder{};
    std::string text{};
    Colour textColor = kBlack;
    std::size_t maxlength = 1000;  // characters
    bool severalLines = false;     // else pasted line breaks become blanks
    Node* sender = nullptr;        // the button that sends these words
};

class InputView : public Node {
public:
    using Done = std::function<void(const std::string& text)>;

    // `done` runs at most once. When whoever asks is removed, the bar goes, too.
    static InputView* show(Node& asks, Done done, InputOptions = {});

    InputView(Done, InputOptions);
    void openKeyboard();
    void closeKeyboard();
    void closePage();

private:
    void changed();
    void finish(bool tooLong);

    std::string typed() const;

    Done done_;
    std::size_t maxLength_;
    bool severalLines_;
    EditBox* box_ = nullptr;
    bool finished_ = false;
};

}  // namespace qv
