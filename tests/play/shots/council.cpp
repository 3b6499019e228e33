// The council with its posts.
#include "play/Company.h"
#include "play/Shots.h"

namespace qv {
namespace {

const Shot council("BattleCardCtrl", [](Player& player) {
    gather(player);
    enterCouncil(player);
    for (int i = 0; i < 2; ++i) {
        player.tap("pa_ico_plus");
        player.wait(0.5);
        player.tap("任命");
        player.wait(1);
    }
});

}  // namespace
}  // namespace qv
