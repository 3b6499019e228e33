// Armies on their way over the world map, and what is written home about them.
#include "app/constant/serverApi.h"
#include "app/server/qvHttpRequestManager.h"
#include "play/OnTheMap.h"
#include "play/Shots.h"

namespace qv {
namespace {

void joinGuild(Player& player) {
    gqvHttpRequestManager().send(0, serverApi::guild_join_guild, Value{{"gid", 1}});
    player.wait(2);
    player.tap("btn_back");
    player.wait(2);
}

void send(Player& player, const char* order) {
    player.wait(1);
    player.tap("快速选择");
    player.wait(0.5);
    player.tap(order);
    player.wait(1);
}

// Calls the guild against the nearest city.
void rally(Player& player) {
    joinGuild(player);
    onTheMap::open(player);
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("集结");
    player.wait(1);
    player.tap("确 定");
    send(player, "集结");
}

const Shot called{"UnionWar_own", [](Player& player) {
                      rally(player);
                      player.wait(120);
                      player.tap("home_btn_45");
                      player.wait(1);
                  }};
const Shot detail{"UnionWarDetail_own", [](Player& player) {
                      rally(player);
                      player.wait(120);
                      player.tap("home_btn_45");
                      player.wait(1);
                      player.tap("btn_nextpage");
                      player.wait(1);
                  }};
const Shot onItsWay{"WorldCtrl_rally", [](Player& player) {
                        rally(player);
                        player.waitFor("集结行军", 400);
                        player.wait(6);
                        player.tap("集结行军");
                        player.wait(1);
                    }};

}  // namespace
}  // namespace qv
