// The tap of a finger that is already on its way when something else comes to its place.
#pragma once

#include "engine/Stage.h"
#include "play/Player.h"

namespace qv {

// `Player::tap` looks first at what has come there.
inline void touchAtOnce(Player& player, Vec2 at) {
    Stage::get().touchBegan(1, at);
    player.wait(0.05);
    Stage::get().touchEnded(1, at);
}

}  // namespace qv
