// What has sent the player away from his task bar: the task itself, or a lesson whose hand he follows. It is done as
// soon as the bar would say something else of it: the award waits, the work goes on without him, the next one is due.
#pragma once

#include <functional>

#include "app/guide/qvGuideManager.h"
#include "base/Value.h"

namespace qv {

class Errand {
public:
    Errand() = default;
    explicit Errand(const Value& task);  // by its `tid`
    explicit Errand(GuideKind lesson);

    bool isDone() const { return isDone_ && isDone_(); }  // never, while he has none

private:
    std::function<bool()> isDone_;
};

}  // namespace qv
