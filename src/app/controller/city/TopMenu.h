// The feature buttons along the top of the city: tasks, activities, recharge, treasure hunt, lucky draw, exam, and the
// box that opens after a while.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/parts/Features.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;
class Sprite;
class qvButton;

class TopMenu : public Node {
public:
    explicit TopMenu(BaseCtrl& page);

    void updateLocks(Unsaid);
    void showRedDot();

private:
    void addLock(qvButton&, std::string_view feature);

    std::map<std::string, qvButton*, std::less<>> topBtnMap_;  // by reminder
    std::vector<std::pair<std::string_view, Sprite*>> locks_;  // by feature
};

}  // namespace qv
