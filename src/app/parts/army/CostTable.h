// What so many of something cost, beside what the player has, which changes by itself.
#pragma once

#include <functional>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class List;
class Sprite;
class StockLine;
class qvButton;

class CostTable : public Node {
public:
    // `prices`: of one piece; what he has is read from the stores, unless it says so itself (`own_num`).
    // `lacking`: the player wants more of that good; he needs so much.
    CostTable(Size, Value prices, std::function<void(const Value& price, double needed)> lacking = {});

    void show(int count);
    int affordable() const;  // 0 also when nothing is asked for

private:
    struct Row {
        Value price;
        Weak<StockLine> stock;  // gone with the row when it leaves the view
        Weak<Sprite> mark;
        Weak<qvButton> more;
    };
    void fill(Node& cell, const Value& price);
    void refresh();

    Value prices_;
    std::function<void(const Value&, double)> lacking_;
    int count_ = 1;
    List* list_;
    std::vector<Row> rows_;
};

}  // namespace qv
