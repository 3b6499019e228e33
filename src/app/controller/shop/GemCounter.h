// How many gems the player has, with the way to more.
#pragma once

#include "kit/Money.h"

namespace qv {

class GemCounter : public TitleAtt {
public:
    GemCounter();
};

}  // namespace qv
