// Awards that wait for the lord's next levels.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;
class List;

class LevelAwards : public Node {
public:
    LevelAwards(BaseCtrl& page, const Value& data);

private:
    void fill(Node& cell, Value award);

    BaseCtrl& page_;
    List* list_;
};

}  // namespace qv
