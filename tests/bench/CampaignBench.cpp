// The campaign's map, and a chapter with all its stages.
#include <cmath>

#include "bench/Bench.h"
#include "bench/Screen.h"
#include "engine/Stage.h"
#include "play/Conquest.h"

using namespace qv;

namespace {

Player atMap() { return Player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()}); }

void openMap(Player& player) {
    conquer(player, 9);
    enterCampaign(player);
    for (int i = 0; i < 30; ++i) drawFrame(player);
}

// From the tap on a chapter, which is answered at once, to its painting with everybody in it. 150 ms at most.
const Bench opening("chapter-open", [] {
    Player player = atMap();
    openMap(player);
    return Result{.value = slowestFrame(player, 30, [&](int i) {
                      if (i == 0) player.tap("list_map_9.png");
                  })};
});

const Bench dragging("campaign-drag", [] {
    Player player = atMap();
    openMap(player);
    Stage::get().touchBegan(0, {900, 80});
    return Result{.value = slowestFrame(player, 200, [](int i) {
                      Stage::get().touchMoved(0, {900 - 800 * std::abs(std::sin(static_cast<float>(i) / 30)), 80});
                  })};
});

}  // namespace
