// The world map and what opens from it.
#include "app/controller/world/WorldCtrl.h"
#include "engine/Stage.h"
#include "play/OnTheMap.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

Shot from(const char* name, Journey then) {
    return {name, [then = std::move(then)](Player& player) {
                onTheMap::open(player);
                then(player);
                player.wait(1);
            }};
}

const Shot world = from("WorldCtrl", [](Player&) {});
const Shot burning("WorldCtrl_burning", [](Player& player) {
    player.server().lastLord()["userdata"]["wall_defence"].set("value", 400);
    onTheMap::open(player);
});
const Shot far = from("WorldCtrl_far", [](Player& player) { player.drag({300, 200}, {900, 500}); });
const Shot folded = from("WorldCtrl_folded", [](Player& player) { player.tap("world/home_bbtn_0"); });

void setUp(Player& player) {
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.tap("采集");
    player.wait(1);
}

void march(Player& player) {
    setUp(player);
    player.tap("快速选择");
    player.wait(0.5);
    player.tap("采集");
    player.wait(4);
}

const Shot field = from("MapTiledTips", [](Player& player) { onTheMap::tapPlace(player, TILED_TYPE_RES); });
const Shot city = from("MapTiledTips_city", [](Player& player) { onTheMap::tapPlace(player, TILED_TYPE_USER); });
const Shot ruin = from("MapTiledTips_ruin", [](Player& player) { onTheMap::tapPlace(player, TILED_TYPE_Ruins); });
const Shot army = from("WorldBZCtrl", setUp);
const Shot chosen = from("WorldBZCtrl_army", [](Player& player) {
    setUp(player);
    player.tap("快速选择");
});
const Shot marching = from("WorldCtrl_march", march);
const Shot gathering = from("WorldCtrl_gathering", [](Player& player) {
    march(player);
    player.waitFor("采集中", 200);
    onTheMap::goTo(player, TILED_TYPE_RES);
    player.tap({Stage::get().view().w / 2, Stage::get().view().h / 2});
});
void attack(Player& player) {
    onTheMap::goTo(player, TILED_TYPE_MONSTER);
    auto& page = onTheMap::page();
    const SIdx monster = page.getMap().geometry().sXYToSidx(page.getMap().getMapPosition());
    page.eventRequest(Value{{"action", 1}, {"url", "/world/set_out"}, {"parm", Value{{"type", 3}}}}, monster.v);
    player.wait(0.5);
    player.tap("快速选择");
    player.wait(0.5);
    player.tap("出征");
    player.waitFor("战争中", 200);
    page.setMapPosition(monster);
    player.wait(1.5);
}

const Shot battle = from("WorldCtrl_battle", attack);
const Shot marchTips = from("QueueTips", [](Player& player) {
    march(player);
    player.tap("采集行军");
});
const Shot haste = from("ResUseCtrl_march", [](Player& player) {
    march(player);
    player.tap("word_bs_41");
});
// A lord who has never looked beyond his walls.
Shot firstLook(const char* name, double seconds) {
    return {name, [seconds](Player& player) {
                player.server().world().lordNamed("云中客").erase("knows_world");
                onTheMap::open(player);
                player.wait(seconds);
            }};
}

const Shot fiend = firstLook("WorldGuide", 5);
const Shot fiendTapped{"WorldGuide_fiend", [](Player& player) {
                           player.server().world().lordNamed("云中客").erase("knows_world");
                           onTheMap::open(player);
                           player.waitFor("城门外面", 15);
                           for (int line = 0; line < 3; ++line) {
                               player.tap({Stage::get().view().w / 2, 250});
                               player.wait(0.3);
                           }
                           player.wait(1);
                       }};
// The way through the first look until the own city stands there.
void loseToFiend(Player& player) {
    player.server().world().lordNamed("云中客").erase("knows_world");
    onTheMap::open(player);
    player.waitFor("城门外面", 15);
    const auto listen = [&player](int lines) {
        for (int line = 0; line < lines; ++line) {
            player.tap({Stage::get().view().w / 2, 250});
            player.wait(0.3);
        }
    };
    listen(3);
    onTheMap::attackFiend(player);
    player.waitFor("快撤", 30);
    listen(2);
    player.waitFor("您的城就立在这里了", 20);
}

const Shot film{"WorldGuide_film", [](Player& player) {
                    loseToFiend(player);
                    player.wait(1);
                }};
const Shot errand{"WorldGuide_errand", [](Player& player) {
                      loseToFiend(player);
                      for (int line = 0; line < 2; ++line) {
                          player.tap({Stage::get().view().w / 2, 200});
                          player.wait(0.3);
                      }
                      player.wait(1);
                  }};
Shot site(const char* name, SIdx place) {
    return from(name, [place](Player& player) {
        onTheMap::page().setMapPosition(place);
        player.wait(2);
    });
}

const Shot wonder = site("WorldCtrl_wonder", YaoSaiData[0].id);
const Shot fortress = site("WorldCtrl_fortress", YaoSaiData[1].id);
const Shot snow = site("WorldCtrl_snow", YaoSaiData[3].id);
const Shot mountains = site("WorldCtrl_mountains", {390 + 1024 * 437});
const Shot ice = site("WorldCtrl_ice", {402 + 1024 * 125});
const Shot fire = site("WorldCtrl_fire", {882 + 1024 * 941});
const Shot steppe = site("WorldCtrl_steppe", {306 + 1024 * 665});
void moveCity(Player& player) {
    player.tap({400, 225});
    player.wait(1);
    player.tap("迁城");
    player.wait(0.5);
}

const Shot moving = from("MovingHome", moveCity);
const Shot map = from("ThumbMap", [](Player& player) { player.tap("world_btn_3"); });
const Shot mapLayers = from("ThumbMap_layers", [](Player& player) {
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.tap("word_bs_plus");
    player.wait(1);
    player.tap("确定");
    player.wait(1);
    player.tap("world_btn_3");
    player.wait(1);
    player.tap("world_btn_6");
    player.tap("world_btn_8");
});
const Shot search = from("SearchPage", [](Player& player) { player.tap("world_btn_look"); });

}  // namespace
}  // namespace qv
