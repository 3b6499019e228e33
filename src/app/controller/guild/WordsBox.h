// A text of several lines in a box, where a long one scrolls. Whoever may change it touches the box and types.
#pragma once

#include <string>

#include "engine/Node.h"

namespace qv {

class List;

struct WordsBoxOptions {
    bool editable = false;
    std::string hint{};
    std::function<void(const std::string& text)> changed{};  // by the player
    Node* owner = nullptr;                                   // as that of a TextField
    Node* sender = nullptr;                                  // the button that sends the text
};

class WordsBox : public Node {
public:
    WordsBox(Size, std::string text, WordsBoxOptions = {});
    const std::string& text() const { return text_; }

private:
    void edit();

    std::string text_;
    WordsBoxOptions options_;
    List* view_;  // of one row
};

}  // namespace qv
