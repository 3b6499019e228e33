// What the next level needs, row by row, with its state and a way to what is lacking.
#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Sprite;
class StockLine;
class qvButton;

class ConditionList : public Node {
public:
    // `next` holds the conditions or says why there are none; `meet` gets the row whose button was pressed.
    ConditionList(const Value& next, const Value& tips, std::function<void(const Value& condition)> meet);

    // Reads the stores anew. True once, when they hold the last thing that was lacking.
    bool refresh();

private:
    struct Resource {
        double cost = 0;
        Value cid;
        bool met = false;
        StockLine* stock = nullptr;
        Sprite* mark = nullptr;
        qvButton* way = nullptr;  // to more of it
    };
    using State = std::pair<Sprite*, qvButton*>;  // the mark, and the button of what is not met

    void addRow(Node& row, const Value& condition, Node& list);
    bool addResource(Node& row, const Value& condition, Node& list);
    State addState(Node& row, const Value& condition, bool met, Node& list);

    std::function<void(const Value&)> meet_;
    Node* box_;
    std::vector<Resource> updateResArray_;
    bool resourceTypeReach_ = true, otherTypeReach_ = true;
};

}  // namespace qv
