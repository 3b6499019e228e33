// A kind of soldier as lists show it: standing in his frame, with his class and name below a line about him, and a
// button that tells all the rest.
#pragma once

#include <string>

#include "kit/face/Bodies.h"

namespace qv {

class SoldierTile : public SoldierBody {
public:
    SoldierTile(const Value& kind, const std::string& line, Callback<> tapped, Node* boxNode);

    void setChosen(bool);
    void lock(const Value& reason);

private:
    Node *band_, *frame_;
};

}  // namespace qv
