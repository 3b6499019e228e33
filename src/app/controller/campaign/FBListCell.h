// A place of a list that shows one activity with fights as a card: its picture and name, and how far the player is in
// it, or why it is closed.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class FBListCell : public Node {
public:
    explicit FBListCell(Size size) { setSize(size); }

    void setData(const Value& record);
    void closeViewNode() { removeChildren(); }
};

}  // namespace qv
