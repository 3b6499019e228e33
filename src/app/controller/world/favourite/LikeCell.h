// A place that the player keeps in mind: its picture, its name, where it is, and what he can do with it.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

struct LikeActions {
    Callback<const Value&> forget{}, edit{}, share{}, visit{};
    Node* boxNode = nullptr;  // the list in which the row scrolls
};

class LikeCell : public Node {
public:
    static constexpr float kHeight = 100;

    LikeCell(float width, const Value& place, const LikeActions&);
};

}  // namespace qv
