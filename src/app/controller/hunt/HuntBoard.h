// The board of one stage, a constellation: stars joined by the way, prizes on some of them, a chest at its end, and the
// player's face that walks there.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class HuntBoard : public Node {
public:
    HuntBoard(const Value& cells, const Value& here);

    void walk(const Value& line, std::function<void()> arrived);  // the field that he will reach shines
    void markTaken(const Value& cell);

private:
    void centrePlan(const Value& cells);
    Vec2 centre(const Value& cell) const;
    void addWay(Vec2 from, Vec2 to);
    void addCell(const Value& cell, bool goal);
    Node* light(Vec2 at);

    Vec2 corner_{};  // where the server's plan begins
    Node* marker_;
    Node* reached_ = nullptr;
};

}  // namespace qv
