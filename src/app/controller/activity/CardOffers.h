// Supplies, some free, some for real money.
#pragma once

#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;
class List;

class CardOffers : public Node {
public:
    CardOffers(BaseCtrl& page, const Value& data, std::string url);  // from where the same offers come anew

private:
    void show(const Value& data);
    void fill(Node& cell, const Value& offer);
    void press(const Value& offer);

    BaseCtrl& page_;
    std::string url_;
    Value offers_;
    Node *box_, *title_ = nullptr;
    List* list_;
};

}  // namespace qv
