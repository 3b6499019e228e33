// Covers the screen while a battle's pictures load: a band sweeps in, the crossed swords follow, a tip stands below.
#pragma once

#include "engine/Node.h"

namespace qv {

class FightLoadingView : public Node {
public:
    explicit FightLoadingView(const Value& tips);
};

}  // namespace qv
