// The line-up page with a full team and everybody's soldiers.
#include <cmath>

#include "app/navigation/qvSceneManager.h"
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "engine/Stage.h"
#include "practice/server/Server.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"

using namespace qv;

namespace {

// Nine heroes in line, and one who waits.
void gather(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        Value cells = Value::record();
        for (int i = 0; i < 10; ++i) {
            const Value hero = addHero(call, 101 + i);
            const int troop = troopFor(1, heroKind(101 + i).heroClass, 0);
            addTroops(call.lord, troop, 20);
            if (i < 9) cells.set(std::to_string(i + 1), Value::list({hero["bid"], troop, 20}));
        }
        call.lord["userdata"].set("v_level", 50);
        call.lord["teams"].set("1", cells);
        return Value();
    });
}

// From the server's answer to everybody drawn in his place. 100 ms at most.
const Bench opening("lineup-open", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    gather(player);
    gqvSceneManager().replaceSceneWithName("LineupScene", 1);
    drawFrame(player);  // the empty page, which asks
    return Result{.value = slowestFrame(player, 30, [](int) {})};
});

// A hero is carried over all cells: no frame may be dropped.
const Bench carrying("lineup-drag", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    gather(player);
    gqvSceneManager().replaceSceneWithName("LineupScene", 1);
    player.wait(1);
    for (int i = 0; i < 30; ++i) drawFrame(player);
    Stage::get().touchBegan(0, {794, 495});
    return Result{.value = slowestFrame(player, 200, [](int i) {
                      const float turn = static_cast<float>(i) / 20;
                      Stage::get().touchMoved(0, {568 + 300 * std::cos(turn), 350 + 150 * std::sin(turn)});
                  })};
});

}  // namespace
