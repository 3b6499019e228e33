// A band in which the server's announcements pass from right to left, again and again. New ones appear when the present
// round is over.
#pragma once

#include "base/Value.h"
#include "engine/Sprite.h"

namespace qv {

class HornView : public Clip {
public:
    explicit HornView(Size);
    void onEnter() override;

private:
    void pass();
    void build();

    Node* richTextNode_ = nullptr;
    bool isUpdateHornText_ = true, listens_ = false;
};

}  // namespace qv
