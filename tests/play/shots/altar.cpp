// The altar and its heroes.
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "play/Shots.h"

namespace qv {
namespace {

void openAltar(Player& player) {
    gqvSceneManager().replaceSceneWithName("RecruitHeroScene");
    player.wait(2);
}

const Shot altar("RecruitHeroCtrl", openAltar);
const Shot preview("RecruitHeroPreviewCtrl", [](Player& player) {
    openAltar(player);
    player.tap("btn_yu");
    player.wait(1);
});

}  // namespace
}  // namespace qv
