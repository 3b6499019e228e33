// The wall with its defenders, and troops that help.
#include "app/navigation/qvResourceManager.h"
#include "app/navigation/qvSceneManager.h"
#include "play/Shots.h"
#include "practice/server/Server.h"
#include "practice/server/control/Control.h"

namespace qv {
namespace {

void openWall(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["userdata"].set("gid", 1);
        return obey(call, "level 3 4");
    });
    gqvSceneManager().replaceSceneWithName("WallScene");
    player.wait(2);
    for (int i = 0; i < 2; ++i) {
        player.tap("pa_ico_plus");
        player.wait(0.5);
        player.tap("任命");
        player.wait(1);
    }
}

void openHelp(Player& player) {
    openWall(player);
    player.tap("btn_tj");
    player.wait(1);
    player.tap("邀请");
    player.wait(1);
}

const Shot whole("WallCtrl", openWall);
const Shot undead("WallCtrl_undead", [](Player& player) {
    gqvResourceManager().setRace(2);
    openWall(player);
});
const Shot burning("WallCtrl_fire", [](Player& player) {
    openWall(player);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["userdata"]["wall_defence"].set("value", 700);
        return Value();
    });
    player.wait(1);
    gqvSceneManager().replaceSceneWithName("WallScene");
    player.wait(2);
});
const Shot help("WallPopCtrl", openHelp);
const Shot unfolded("WallPopCtrl_army", [](Player& player) {
    openHelp(player);
    player.tap("部队数");
    player.wait(1);
});

}  // namespace
}  // namespace qv
