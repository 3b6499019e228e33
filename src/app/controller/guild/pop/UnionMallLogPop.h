// Who has bought what in the guild's shop, or who has brought it there.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UnionMallLogPop : public PopCtrl {
public:
    UnionMallLogPop(const Value& log, int tab);  // the shop's: 1 bought, 2 exchanged
};

}  // namespace qv
