// Larger pictures than faces: a soldier standing in his frame, and lords from head to foot.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class Sprite;
class qvButton;

// 154 × 154: the soldier as a figure, framed by quality, with the record's `info` on a plate.
class SoldierBody : public Node {
public:
    explicit SoldierBody(
        const Value& record, Callback<SoldierBody&, const Value&> callback = {}, Node* boxNode = nullptr);

    qvButton* touchBtn = nullptr;  // null without a record
};

class MasterBody : public Node {
public:
    explicit MasterBody(const Value& id);
    void setDirection(int);  // 1: mirrored

private:
    Sprite* picture_;
};

}  // namespace qv
