// A row of the home queue panel. A running one counts for itself between two answers of the server.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Countdown.h"

namespace qv {

class HomeQueueCtrl;
class Label;
class ProgressBar;
class qvButton;

class HomeQueueCell : public Node {
public:
    static constexpr Size kSize{300, 44};

    // A record with its queue type in `type`; only that for an idle place.
    HomeQueueCell(HomeQueueCtrl& panel, Value record);

private:
    void addRunning();
    void addIdle();
    void tick();
    void showFree();

    HomeQueueCtrl& panel_;
    Value record_;
    Countdown left_;
    double told_ = 0;
    ProgressBar* bar_ = nullptr;
    Label *text_ = nullptr, *time_ = nullptr;
    qvButton* speed_ = nullptr;
    bool free_ = false;
};

}  // namespace qv
