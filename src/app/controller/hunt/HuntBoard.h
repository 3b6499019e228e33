// The board of one stage, a constellation: prizes on some of its stars, a chest at its end, and the player's face that
// walks there.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class HuntBoard : public Node {
public:
    HuntBoard(const Value& cells, const Value& here);

    void walk(const Value& line, std::function<void()> arrived);
    void markTaken(const Value& cell);

private:
    void addCell(const Value& cell, bool goal);

    Node* marker_;
};

}  // namespace qv
