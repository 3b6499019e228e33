// A pop-up over the current page: takes every touch, dims what lies below, and builds its window.
#pragma once

#include "app/navigation/BaseCtrl.h"
#include "kit/Windows.h"

namespace qv {

struct PopOptions {
    Size size{800, 500};
    bool hideBellow = false;  // once shown, everything below it becomes invisible
    bool showCapture = true;  // off: never runs onQVEnter, as for a pop-up that is a part of another screen
};

class PopCtrl : public BaseCtrl {
public:
    explicit PopCtrl(std::string name, PopOptions = {});
    bool isPopup() const override { return true; }
    void askAnew() override;

    virtual void onQVEnter() {}  // a moment after the pop-up was shown: content may start

    // Kind 1 or 2. Without a callback the close button closes this screen.
    Window setBackGroundType(int kind, WindowOptions);

    void setBlackCoverVisible(bool);
    void setNoCheckBellow(bool flag) { noCheckBellow_ = flag; }
    bool getNoCheckBellow() const { return noCheckBellow_; }

protected:
    void doubtBelow();  // what lies there asks anew as soon as he is back

private:
    PopOptions options_;
    Node* blackCover_ = nullptr;
    bool noCheckBellow_ = false;
};

}  // namespace qv
