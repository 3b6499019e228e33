// From the tap on their button: screens that are opened all day long, and have no bench of their own. 100 ms at most.
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "play/Company.h"
#include "practice/server/Data.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/items/Goods.h"

using namespace qv;

namespace {

// After two months: 65 heroes, 130 pieces for them, and what it takes to forge any other.
void collect(Player& player) {
    gather(player, 65);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        const Value kinds = practiceData("gear")["kinds"];
        for (std::size_t i = 0; i < 130; ++i) addGear(call, kinds.at(i % kinds.size()).at(0).integer());
        for (const Value& kind : kinds.rows()) addItems(call.lord, kBlueprints + kind.at(0).integer(), 2);
        for (int material = 9801; material < 9810; ++material) addItems(call.lord, material, 500);
        return Value();
    });
}

Bench opening(const char* name, std::function<void()> open) {
    return Bench(name, [open = std::move(open)] {
        Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
        collect(player);
        for (int i = 0; i < 30; ++i) drawFrame(player);
        return Result{.value = slowestFrame(player, 30, [&](int i) {
                          if (i == 0) open();
                      })};
    });
}

const Bench screens[] = {
    opening("arena-open", [] { gqvSceneManager().replaceSceneWithName("ArenaScene"); }),
    opening("barracks-open", [] { gqvSceneManager().replaceSceneWithName("RecruitArmyScene"); }),
    opening("forge-open", [] { gqvSceneManager().replaceSceneWithName("BlackSmithScene"); }),
    opening("shop-open", [] { pushScreen("ShopCtrl"); }),
    opening("tasks-open", [] { pushScreen("TaskCtrl"); }),
};

}  // namespace
