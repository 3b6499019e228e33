// The science tower and its maps.
#include "app/navigation/qvSceneManager.h"
#include "play/Shots.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/control/Control.h"

namespace qv {
namespace {

void openTower(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord.set("sciences", Value{{"101", 4}, {"102", 10}, {"103", 1}});
        addMoney(call.lord, moneySys::kFood, 20000);
        return obey(call, "level 8 6");
    });
    player.wait(0.5);
    player.tap(Vec2{20, 20});  // past the level that the tower has brought
    gqvSceneManager().replaceSceneWithName("ResearchScene");
    player.wait(2);
}

const Shot tower("ResearchCtrl", openTower);
const Shot science("BuidingUpgradeCtrl_science", [](Player& player) {
    openTower(player);
    player.tap("kj_ico_1");
    player.wait(1);
    player.tap("card_102_100");
    player.wait(1);
});
const Shot map("ResearchMapCtrl", [](Player& player) {
    openTower(player);
    player.tap("kj_ico_1");
    player.wait(1);
    player.tap("card_102_100");
    player.wait(1);
    player.tap("btn_y_1");
    player.wait(2);
    player.tap(Vec2{20, 20});  // past the new level
    player.wait(1);
});

}  // namespace
}  // namespace qv
