// The player's guild at a glance, with its notice and its slogan. Whoever may change them types here; it is saved when
// the pop-up closes.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class WordsBox;

class UnionInfo : public PopCtrl {
public:
    UnionInfo();
    void askAnew() override {}  // what he has typed would be gone

private:
    void createView(const Value& guild);
    void addFacts(Node& content, const Value& guild);
    WordsBox* addWords(Node& content, float top, const char* title, const Value& text, int right, const char* hint);
    void close();

    Window window_;
    Value rights_;
    WordsBox *info1_ = nullptr, *info2_ = nullptr;  // notice and slogan
    bool infoUpdate_ = false;
};

}  // namespace qv
