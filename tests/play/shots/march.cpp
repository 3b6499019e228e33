// Armies on their way over the world map, and what is written home about them.
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/guild.h"
#include "engine/Stage.h"
#include "play/Company.h"
#include "play/Mates.h"
#include "play/Raided.h"
#include "play/Shots.h"
#include "practice/server/army/Troops.h"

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
const Shot joining{"WorldBZCtrl_joining", [](Player& player) {
                       joinGuild(player);
                       onTheMap::open(player);
                       player.tap("home_btn_45");
                       player.wait(1);
                       player.tap("加 入");
                       player.wait(1);
                       player.tap("快速选择");
                       player.wait(1);
                   }};
const Shot onItsWay{"WorldCtrl_rally", [](Player& player) {
                        rally(player);
                        player.waitFor("集结行军", 400);
                        player.wait(6);
                        player.tap("集结行军");
                        player.wait(1);
                    }};

// What comes of a march against the nearest city.
Journey reportOf(const char* order, const char* then, const char* back, bool showsEnd = false) {
    return [=](Player& player) {
        onTheMap::open(player);
        onTheMap::tapPlace(player, TILED_TYPE_USER);
        player.tap(order);
        player.wait(1);
        if (std::string(order) == "攻击") player.tap("快速选择");
        player.wait(0.5);
        player.tap(then);
        player.waitFor(back, 300);
        player.wait(3);
        player.tap("home_btn_12");
        player.wait(1);
        if (showsEnd) player.drag({700, 250}, {700, 560});
        player.wait(1);
    };
}

const Shot scouted{"EmailCtrl_scouted", reportOf("侦察", "侦 察", "侦察返回")};
const Shot scoutedEnd{"EmailCtrl_scouted_end", reportOf("侦察", "侦 察", "侦察返回", true)};
const Shot raided{"EmailCtrl_raided", reportOf("攻击", "出征", "战争返回")};
const Shot raidedEnd{"EmailCtrl_raided_end", reportOf("攻击", "出征", "战争返回", true)};
const Shot seenAgain{"FightCtrl_raid", [](Player& player) {
                         reportOf("攻击", "出征", "战争返回")(player);
                         player.tap("观 战");
                         player.waitFor("vs_1", 20);
                         player.wait(6);
                     }};
const Shot robbed{"EmailCtrl_robbed", [](Player& player) {
                      beRaided(player, 90);
                      player.tap("home_btn_12");
                      player.tap("报告");
                      player.wait(0.5);
                  }};
const Shot fromTheWall{"FightCtrl_raided", [](Player& player) {
                           beRaided(player, 30);
                           player.tap("home_btn_12");
                           player.tap("报告");
                           player.tap("观 战");
                           player.waitFor("vs_1", 20);
                           player.wait(6);
                       }};
const Shot talk{"ChatViewGK_raid", [](Player& player) {
                    reportOf("攻击", "出征", "战争返回")(player);
                    player.tap("观 战");
                    player.waitFor("vs_1", 20);
                    player.tap("home_bbtn_2");
                    player.wait(0.5);
                }};
const Shot seenEnd{"FightOverCtrl_raid", [](Player& player) {
                       reportOf("攻击", "出征", "战争返回")(player);
                       player.tap("观 战");
                       player.waitFor("vs_1", 20);
                       player.waitFor("fight/t_", 150);
                       player.wait(3);
                   }};

void meetBoss(Player& player) {
    joinGuild(player);
    onTheMap::open(player);
    onTheMap::summonBoss(player);
    onTheMap::tapPlace(player, TILED_TYPE_GHBoss);
}

const Shot boss{"MapTiledTips_boss", meetBoss};
const Shot bossDetail{"NPCInfo_boss", [](Player& player) {
                          meetBoss(player);
                          player.tap("攻击");
                          player.wait(1);
                      }};
const Shot bossFight{"WorldCtrl_boss", [](Player& player) {
                         meetBoss(player);
                         player.tap("攻击");
                         player.wait(1);
                         player.tap("攻 击");
                         send(player, "出征");
                         player.waitFor("战争中", 200);
                         onTheMap::goTo(player, TILED_TYPE_GHBoss);
                     }};

const Shot carts{"WorldCtrl_carts", [](Player& player) {
                     onTheMap::visitMate(player);
                     player.tap("运输");
                     player.wait(1);
                     const Vec2 knob{Stage::get().view().w / 2 - 238, Stage::get().view().h / 2 + 167};
                     player.drag(knob, knob + Vec2{150, 0});
                     player.tap("出发");
                     player.wait(5);
                     player.tap("运输行军");
                     player.wait(1);
                 }};

const Shot rows{"WorldQueueCell", [](Player& player) {
                    rally(player);
                    onTheMap::tapPlace(player, TILED_TYPE_RES);
                    player.tap("采集");
                    player.wait(1);
                    player.tap("plus");
                    player.wait(1);
                    player.tap("上阵");
                    player.wait(1);
                    player.tap("采集");
                    player.wait(1);
                }};

// A lord who has everything, and much of it.
const Shot large{"WorldBZCtrl_large", [](Player& player) {
                     gather(player);
                     player.server().happen(player.server().lastLord(), [](Call& call) {
                         for (const int kind : troopsOf(1)) addTroops(call.lord, kind, 148000);
                         return Value();
                     });
                     onTheMap::open(player);
                     onTheMap::tapPlace(player, TILED_TYPE_USER);
                     player.tap("攻击");
                     player.wait(1);
                     player.tap("快速选择");
                     player.wait(1);
                 }};

}  // namespace
}  // namespace qv
