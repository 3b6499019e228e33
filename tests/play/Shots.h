// Pictures of screens. A feature's file in tests/play/shots names its screens and the way to each:
//
//     const Shot tasks("TaskCtrl", [](Player& player) { player.tap("任务"); });
//
// `./run --shots DIR [NAME…]` walks there and saves DIR/TaskCtrl.png.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "play/Player.h"

namespace qv {

using Journey = std::function<void(Player&)>;

class Shot {
public:
    Shot(std::string name, Journey, Player::At start = Player::At::City);
};

// Those whose names begin with one of `wanted`; none means all. A whole name means that one alone.
std::vector<std::string> shotNames(const std::vector<std::string>& wanted = {});

// Goes there without drawing anything, and does that.
void walkTo(const std::string& name, const Journey& then, Player::Options = {});

// Takes those, each of a player with these resources and this screen. Tells what went wrong and goes on; false if
// anything did. With a folder of earlier pictures only those that differ are kept, each beside the earlier one.
bool takeShots(
    const std::string& folder, const std::vector<std::string>& names, Player::Options, const std::string& before = "");

}  // namespace qv
