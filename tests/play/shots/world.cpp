// The world map and what opens from it.
#include "play/Shots.h"

namespace qv {
namespace {

void openWorld(Player& player) {
    player.tap("home_bbtn_1.png");
    player.wait(0.5);
    player.tap("home_bbtn_1_3");
    player.wait(3);
}

Shot from(const char* name, Journey then) {
    return {name, [then = std::move(then)](Player& player) {
                openWorld(player);
                then(player);
                player.wait(1);
            }};
}

const Shot world = from("WorldCtrl", [](Player&) {});
const Shot far = from("WorldCtrl_far", [](Player& player) { player.drag({300, 200}, {900, 500}); });
const Shot folded = from("WorldCtrl_folded", [](Player& player) { player.tap("world/home_bbtn_0"); });
const Shot map = from("ThumbMap", [](Player& player) { player.tap("world_btn_3"); });
const Shot search = from("SearchPage", [](Player& player) { player.tap("world_btn_look"); });

}  // namespace
}  // namespace qv
