// An empty or locked place for a thing: its default picture with a plus to press, or a lock, and what it says below.
#pragma once

#include "kit/face/FaceButton.h"

namespace qv {

class FaceSlot : public Node {
public:
    FaceSlot(int kind, const Value& record, const FaceOptions&);
    qvButton* plus() const { return plus_; }

private:
    void addPicture(int kind, const FaceOptions&);
    void addPlus(int kind, const FaceOptions&);
    void addLock(int kind);
    void addTitle(const Value& title, bool middle);

    qvButton* plus_ = nullptr;
};

}  // namespace qv
