// The box that opens after a while: its button in the city shows the time left or that it waits to be emptied.
#pragma once

#include "engine/Node.h"
#include "kit/Countdown.h"

namespace qv {

class qvButton;

class LoginAward : public Node {
public:
    LoginAward();
    void createView();  // from LOGIN_AWARD

private:
    void tick();

    qvButton* button_;
    Node* content_ = nullptr;
    Countdown left_;
    bool waiting_ = false;
};

}  // namespace qv
