// Offers the goods that help where something is lacking: a resource, or time of a march. The server opens it by a
// message. Its head shows the stock against the need, or the march's progress.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class AmountLine;
class Label;
class Progress;

class ResUseCtrl : public PopCtrl {
public:
    explicit ResUseCtrl(const Value& shopData);

private:
    void addResHead(const Value& info);
    void addQueueHead(const Value& info);
    void showMarch();
    void updateData();

    Value need_;
    Node* content_;
    AmountLine* stock_ = nullptr;
    Value march_;
    Progress* bar_ = nullptr;
    Label *needed_ = nullptr, *left_ = nullptr;
};

}  // namespace qv
