// All of the player's soldiers: sums at the left, and at the right each class with its kinds, to be folded away.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class AramyInfoCtrl : public PopCtrl {
public:
    AramyInfoCtrl();

private:
    void addSums(const Value& data);
    void addClasses(const Value& groups);
    void fill(Node& cell, Value group, std::size_t row);

    Node *sums_, *classes_;
    List* list_ = nullptr;
};

}  // namespace qv
