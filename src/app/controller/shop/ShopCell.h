// Goods on offer, four to a row, with their prices. Whoever touches one is asked how many he wants.
#pragma once

#include "kit/Callback.h"
#include "kit/list/List.h"

namespace qv {

class ShopCell : public Node {
public:
    // The goods from `first` on, as far as there are four. `boxNode`: see ButtonOptions.
    ShopCell(Size, const Value& goods, std::size_t first, const Callback<const Value&>& chosen, Node* boxNode);

private:
    void addGoods(const Value& record, float left, const Callback<const Value&>& chosen, Node* boxNode);
};

// The shelves of a shop; `from` is the shop's number.
class Shelves : public List {
public:
    Shelves(Size view, int from);
    void showGoods(const Value& goods);

private:
    Value goods_;
};

}  // namespace qv
