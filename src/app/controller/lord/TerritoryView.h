// What the lord's territory holds: wall, troops and stores. Amounts follow the tables while they are on show.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class TerritoryView : public Node {
public:
    TerritoryView(Size, const Value& rows);
};

}  // namespace qv
