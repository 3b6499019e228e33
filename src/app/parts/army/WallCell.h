// A troop that helps, unfolded with its heroes and soldiers after a touch, or a free place for one. Also for the
// members of an attack that several march together.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

struct WallCellCalls {
    Callback<const Value& /*row*/> unfold{};
    Callback<const Value& /*action*/> act{};  // a button of the server, see ServerAction
};

class WallCell : public Node {
public:
    WallCell(Size, const Value& row, WallCellCalls, Node* boxNode);

    static float heightOf(const Value& row, float width);

private:
    void addPlace(const Value& row);
    void addTroop(const Value& row);
    void addArmy(const Value& info);
    void addAction(const Value& action, Vec2 middle);

    WallCellCalls calls_;
    Node* box_;
    float middle_;  // of the row itself, above what is unfolded
};

}  // namespace qv
