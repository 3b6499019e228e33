// A full screen. Every page behind the login carries the chat, six of them the task bar.
#pragma once

#include "app/navigation/BaseCtrl.h"

namespace qv {

constexpr float kOverChat = 100000;  // draw order of what covers a page with all that belongs to it

class PageCtrl : public BaseCtrl {
public:
    explicit PageCtrl(std::string name);

    virtual void clickTaskBtnCallback() {}  // the task bar's button was touched; its own action follows
    virtual Value getDanmuData() const;     // channels and style of the chat
    Node* taskView() const { return child("taskView"); }

    void onEnter() override;
};

}  // namespace qv
