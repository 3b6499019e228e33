// The player's marches at the left edge of the map, a row each.
#pragma once

#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class List;
class WorldCtrl;

class WorldMapExtView : public Node {
public:
    explicit WorldMapExtView(WorldCtrl& page);
    void reload();

private:
    List* list_;
    std::vector<Value> marches_{};
};

}  // namespace qv
