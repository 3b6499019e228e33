// What a box holds, and the button that takes it: boxes of stars and of the day's tasks, and of a finished campaign.
#pragma once

#include "app/navigation/PopCtrl.h"
#include "app/parts/award/PublicPopCtrl.h"

namespace qv {

class AwardBox : public PopCtrl {
public:
    explicit AwardBox(PublicPop);
};

class StageAward : public PopCtrl {
public:
    explicit StageAward(PublicPop);
};

}  // namespace qv
