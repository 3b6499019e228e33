// A stage of the treasure hunt is done: its prize is claimed, with a roll when it lies in a chest. The next press hands
// back the next stage's board, or the answer of the last one; nothing when neither came.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class qvButton;

class FindBoxPopCtrl : public PopCtrl {
public:
    FindBoxPopCtrl(Value stageClear, std::function<void(const Value& next)> closed);

private:
    void press();
    void addWayOut();
    void claimed(const Value& data);
    void roll(const Value& data);
    void showPrize(const Value& data);

    Value stageClear_;
    std::function<void(const Value&)> closed_;
    bool claimed_ = false;
    Value next_;
    Node *panel_, *prize_;
    qvButton* button_;
};

void showHuntMessage(Value message);  // floats up

}  // namespace qv
