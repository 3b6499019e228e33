// What members of each rank may do.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UnionLevelChmodList : public PopCtrl {
public:
    explicit UnionLevelChmodList(const Value& table);
};

}  // namespace qv
