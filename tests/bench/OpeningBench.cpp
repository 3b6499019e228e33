// From the tap on their button: screens that are opened all day long, and have no bench of their own. 100 ms at most.
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "bench/Bench.h"
#include "bench/Screen.h"

using namespace qv;

namespace {

Bench opening(const char* name, std::function<void()> open) {
    return Bench(name, [open = std::move(open)] {
        Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
        for (int i = 0; i < 30; ++i) drawFrame(player);
        return Result{.value = slowestFrame(player, 30, [&](int i) {
                          if (i == 0) open();
                      })};
    });
}

const Bench screens[] = {
    opening("arena-open", [] { gqvSceneManager().replaceSceneWithName("ArenaScene"); }),
    opening("barracks-open", [] { gqvSceneManager().replaceSceneWithName("RecruitArmyScene"); }),
    opening("shop-open", [] { pushScreen("ShopCtrl"); }),
    opening("tasks-open", [] { pushScreen("TaskCtrl"); }),
};

}  // namespace
