// Teams and who stands in them.
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/hero/HeroReplaceCtrl.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/others.h"
#include "engine/Stage.h"
#include "play/Company.h"
#include "play/Newcomer.h"
#include "play/Shots.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"

namespace qv {
namespace {

void openLineup(Player& player) {
    player.tap("home_btn_2.png");
    player.wait(2);
}

Vec2 ridersAt() { return {Stage::get().view().w / 2 + 251, Stage::get().view().h / 2 + 60}; }

const Shot page("LineupTeamCtrl", openLineup);
const Shot carrying("LineupTeamCtrl_drag", [](Player& player) {
    openLineup(player);
    const Vec2 army = ridersAt();
    Stage::get().touchBegan(0, army);
    Stage::get().touchMoved(0, army + Vec2{-80, 0});
    Stage::get().touchMoved(0, army + Vec2{-260, 0});
    player.wait(0.1);
});
const Shot full("LineupTeamCtrl_full", [](Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        Value cells = Value::record();
        for (int i = 0; i < 14; ++i) {
            Value hero = addHero(call, 101 + i);
            hero.set("level", 50);
            const int troop = troopFor(1, heroKind(101 + i).heroClass, i % 4);
            addTroops(call.lord, troop, 40);
            if (i < 9) cells.set(std::to_string(9 - i), Value::list({hero["bid"], troop, 20 - i}));
        }
        call.lord["userdata"].set("v_level", 50);
        call.lord["teams"].set("1", cells);
        return Value();
    });
    openLineup(player);
});
const Shot arena("LineupTeamCtrl_arena", [](Player& player) {
    pushScreen("LineupTeamCtrl", {{"team_type", gameSys::kTEAM_TYPE_ARENA}, {"fromPage", "ArenaCtrl"}});
    player.wait(1);
    player.tap("btn_bz_sx");
    player.wait(0.5);
});
const Shot guided("LineupTeamCtrl_guide", [](Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        addHero(call, 107);
        return Value();
    });
    GUIDE_DATA.set("team_hero", Value{{"parm", {{"pos", 3}, {"card_id", 107}}}});
    openLineup(player);
});
const Shot soldiers("LineupSoldierCtrl", [](Player& player) {
    openLineup(player);
    player.tap("14/14");
    player.wait(0.5);
    player.tap("点击上兵");
    player.wait(0.5);
});
const Shot leaving("LineupTeamCtrl_leaving", [](Player& player) {
    openLineup(player);
    Stage::get().touchBegan(0, ridersAt());
    Stage::get().touchEnded(0, ridersAt());
    player.wait(0.15);
});
const Shot beforeFight("FightLineupTeamCtrl", [](Player& player) {
    pushScreen("FightLineupTeamCtrl", {{"id", 1}, {"stage_type", 1}});
    player.wait(1);
});

const Shot lesson("FightLineupTeamCtrl_guide", [](Player& player) {
    GUIDE_DATA.set(
        "newbie_guide", Value{
                            {"parm", Value::record()},
                            {"lineup", {{"content", "敌人从中路来。让罗兰去挡：\n按住他，拖到中排的英雄身上"}}}});
    pushScreen("FightLineupTeamCtrl", {{"id", 1}, {"stage_type", 1}});
    player.wait(2);
});
const Shot firstSoldiers("LineupTeamCtrl_guide_army", [](Player& player) {
    Value first = player.server().lastLord()["teams"]["1"]["1"];
    for (const std::size_t men : {2, 3}) first.setAt(men, 0);
    GUIDE_DATA.set("team_army", Value{{"content2", "点这里"}});
    openLineup(player);
});

const Shot rival("ObjTeamLineupCtrl", [](Player& player) {
    pushScreen("ObjTeamLineupCtrl", {{"id", 3}, {"uid", 9003}, {"fight", 1}});
    player.wait(1);
});
void choose(Player& player, HeroReplaceOptions options) {
    gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(std::move(options)));
    player.wait(1);
}
const Shot chooser("HeroReplaceCtrl", [](Player& player) {
    choose(
        player, {.title = "选择英雄",
                 .classTabs = false,
                 .api = std::string(serverApi::master_appoint_hero),
                 .parm = {{"pid", 1}}});
});
const Shot material("HeroReplaceCtrl_material", [](Player& player) {
    gather(player, 6);
    Value lord = player.server().lastLord();
    const Value hero = heroesOf(lord).front(), minister = heroesOf(lord).back();
    lord.set("posts", Value{{"council", {{"1", minister["bid"]}}}});
    choose(
        player, {.title = "选择英雄",
                 .classTabs = false,
                 .api = std::string(serverApi::card_evolve_choose_stuff),
                 .parm = {{"type", 1}, {"bid", hero["bid"]}}});
});
const Shot marcher("HeroReplaceCtrl_march", [](Player& player) {
    choose(
        player, {.title = "选择主将", .api = std::string(serverApi::worldteam), .parm = {{"type", 1}, {"id", 4000}}});
});
const Shot secondGeneral("HeroReplaceCtrl_guide", [](Player& player) {
    player.server().world().lordNamed("云中客").erase("knows_world");
    player.tap("home_bbtn_1.png");
    player.wait(0.5);
    player.tap("home_bbtn_1_3");
    player.waitFor("城门外面", 15);
    Newcomer newcomer(player);
    for (int step = 0; step < 15 && !player.sees("选择副将"); ++step)
        if (newcomer.goOn() == "waits") player.tap({568, 40});  // something has been explained
    player.wait(1);
});
const Shot army("AramyInfoCtrl", [](Player& player) {
    pushScreen("AramyInfoCtrl");
    player.wait(1);
});

}  // namespace
}  // namespace qv
