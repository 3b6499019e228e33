// The board of one stage: stones that lie along a path, prizes on some of them, and the player's face that walks there.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class HuntBoard : public Node {
public:
    HuntBoard(const Value& cells, const Value& here);

    void walk(const Value& line, std::function<void()> arrived);
    void markTaken(const Value& cell);
    float middleOfWay() const;  // its height on the board, of which most ways take only a part

private:
    void addCell(const Value& cell, bool goal);

    Node* marker_;
    float lowest_ = 1000, highest_ = 0;  // of the cells
};

}  // namespace qv
