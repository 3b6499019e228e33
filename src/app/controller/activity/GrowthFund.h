// A fund that is bought once and pays gems back with the lord's levels.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class List;

class GrowthFund : public Node {
public:
    explicit GrowthFund(const Value& data);

private:
    void addPurchase();
    void fill(Node& cell, Value payment);

    Value data_;
    Node* purchase_ = nullptr;
    List* list_;
};

}  // namespace qv
