// For developers: measures a hero's skeleton, draws the box over it and prints the row for the table of figure sizes.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class SpinCtrl : public PopCtrl {
public:
    explicit SpinCtrl(int hero = 1001);
};

}  // namespace qv
