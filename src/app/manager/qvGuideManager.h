// Leads new players by the hand: covers that leave one button free, pointers, stories.
#pragma once

#include "base/Single.h"

namespace qv {

class qvGuideManager : public Single<qvGuideManager> {
public:
    bool hasForceGuide() const { return forced_; }  // the player can only do what the guide wants

private:
    bool forced_ = false;
};

}  // namespace qv
