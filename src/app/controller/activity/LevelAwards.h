// Awards that wait for the lord's next levels.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class List;

class LevelAwards : public Node {
public:
    explicit LevelAwards(const Value& data);

private:
    void fill(Node& cell, Value award);

    List* list_;
};

}  // namespace qv
