// What each level of a building or a science brings, as a table.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class LevelTable : public PopCtrl {
public:
    explicit LevelTable(const Value& data);
};

}  // namespace qv
