// A text of several lines in a box. Whoever may change it touches the box and types.
#pragma once

#include <string>

#include "engine/Node.h"

namespace qv {

class Label;

struct WordsBoxOptions {
    bool editable = false;
    std::string hint{};
    std::function<void(const std::string& text)> changed{};  // by the player
    Node* boxNode = nullptr;                                 // the list that the box scrolls in
};

class WordsBox : public Node {
public:
    WordsBox(Size, const std::string& text, WordsBoxOptions);
    std::string text() const;

private:
    void edit();

    WordsBoxOptions options_;
    Label* label_;
};

}  // namespace qv
