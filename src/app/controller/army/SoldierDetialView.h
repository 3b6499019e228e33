// All about one soldier: his picture and price, his values, and what is told of him.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class SoldierDetialView : public Node {
public:
    // As large as the screen. `coversAll`: nothing below it can be touched.
    explicit SoldierDetialView(const Value& soldier, Callback<> closed = {}, bool coversAll = false);
};

}  // namespace qv
