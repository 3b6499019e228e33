// Turns while a request to the account platform is open, from a moment after its start, and then takes all touches.
#pragma once

#include "engine/Node.h"

namespace qv {

class Sprite;

class LoadingIcon : public Node {
public:
    LoadingIcon();
    void startAni();
    void stopAni();

private:
    Sprite* indicator_ = nullptr;
    int touches_ = 0;
};

}  // namespace qv
