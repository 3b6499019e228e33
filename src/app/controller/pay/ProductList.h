// Products for real money, mostly gems, in a window of their own.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class List;

class ProductList : public Node {
public:
    ProductList(const Value& products, std::function<void()> close);
    Node* closeButton() const { return close_; }

private:
    void fill(Node& row, const Value& product);

    Node* close_;
    List* list_;
};

}  // namespace qv
