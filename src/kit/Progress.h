// A bar on its back, filled from the left.
//     auto* bar = panel->add<Progress>("home/load_num_2.png", "home/load_num_3.png", percent(have, need));
#pragma once

#include <string_view>

#include "engine/Node.h"

namespace qv {

class ProgressBar;

class Progress : public Node {
public:
    Progress(std::string_view back, std::string_view bar, float percent = 0);

    void setPercent(float);  // 0 to 100
    void progressToActionMethod(double seconds, float percent, std::function<void()> done = {});

private:
    ProgressBar* progress_;
};

}  // namespace qv
