// A fund that is bought once and pays gems back with the lord's levels.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;
class List;

class GrowthFund : public Node {
public:
    GrowthFund(BaseCtrl& page, const Value& data);

private:
    void addPurchase();
    void fill(Node& cell, Value payment);

    BaseCtrl& page_;
    Value data_;
    Node* purchase_ = nullptr;
    List* list_;
};

}  // namespace qv
