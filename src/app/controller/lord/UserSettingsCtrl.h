// Switches for sound and notices, gift codes, and the way out of the game.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class TextField;

class UserSettingsCtrl : public PopCtrl {
public:
    UserSettingsCtrl();
    void askAnew() override {}  // the code would be gone

private:
    Node& addSection(Node& content, const std::string& title, float top);
    void addSound(Node& section);
    void addNotices(Node& section);
    void addGifts(Node& section);
    void redeem();

    TextField* code_ = nullptr;
};

}  // namespace qv
