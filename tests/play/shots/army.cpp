// The barracks and the infirmary.
#include "app/navigation/qvSceneManager.h"
#include "play/Shots.h"

namespace qv {
namespace {

void openBarracks(Player& player) {
    gqvSceneManager().replaceSceneWithName("RecruitArmyScene");
    player.wait(2);
}

const Shot barracks("RecruitArmyCtrl", openBarracks);
const Shot recruiting("RecruitArmyPopCtrl", [](Player& player) {
    openBarracks(player);
    player.tap("招募");
    player.wait(1);
});

}  // namespace
}  // namespace qv
