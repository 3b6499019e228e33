// The tap of a finger that is already on its way when something else comes to its place.
#pragma once

#include "engine/Stage.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"

namespace qv {

// `Player::tap` looks first at what has come there.
inline void touchAtOnce(Player& player, Vec2 at) {
    Stage::get().touchBegan(1, at);
    player.wait(0.05);
    Stage::get().touchEnded(1, at);
}

inline void pressAgain(Player& player, Vec2 at, int times, double pause = 0.4) {
    for (; times > 0; --times) {
        touchAtOnce(player, at);
        player.wait(pause);
    }
}

// Somebody presses on until a late answer comes, and once or twice more.
inline void pressOn(Player& player, Vec2 at) {
    player.net().delays = [] { return 1.2; };
    pressAgain(player, at, 5);
    player.wait(1);
    player.net().delays = {};
}

}  // namespace qv
