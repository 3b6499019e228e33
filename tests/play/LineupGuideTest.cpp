// Lessons about line-ups.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "constant/serverApi/world.h"
#include "engine/Stage.h"
#include "play/LineupPage.h"
#include "play/Newcomer.h"
#include "play/OnScreen.h"
#include "practice/server/control/Control.h"

using namespace qv;
using namespace qv::lineupPage;

TEST_CASE("the tutorial leads a new hero to his place, through his soldiers to saving, and home") {
    Player player;
    giveHero(player, 120);
    GUIDE_DATA.set("team_hero", Value{{"parm", {{"pos", 3}, {"card_id", 120}}}});
    openPage(player);
    player.tap(kBack);  // held back
    player.drag(kFifthHero, kFirst);
    CHECK_FALSE(player.sees(kSave));
    player.drag(kFifthHero, kThird);
    player.tap("btn_bz_tb");
    player.server().happen(
        player.server().lastLord(), [](Call& call) { return obey(call, "code 0 game do_team_swap"); });
    player.tap(kSave);  // refused
    player.wait(1);
    player.tap(kSave);
    CHECK(findHero(player.server().lastLord(), standsOn(player, "3"))["cid"].is(120));
    player.tap(kBack);
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("the row of heroes can be scrolled again once the new one stands in his place") {
    Player player;
    for (const int cid : heroKinds(false)) giveHero(player, cid);
    const HeroKind wanted = heroKind(heroKinds(false).at(6));
    GUIDE_DATA.set("team_hero", Value{{"parm", {{"force", 0}, {"pos", 3}, {"card_id", wanted.cid}}}});
    openPage(player);
    const Vec2 there = findOnScreen(Stage::get(), wanted.name, Reach::Visible).at(0).middle;
    player.drag(there, kThird);
    REQUIRE(player.sees(kSave));
    player.drag(there, there + Vec2{200, 0});
    CHECK_FALSE(player.sees(wanted.name));
}

TEST_CASE("a hand that only shows a new hero's place keeps nobody from arming the others, or from leaving") {
    Player player;
    giveHero(player, 120);
    sendSomeAway(player);
    GUIDE_DATA.set("team_hero", Value{{"parm", {{"force", 0}, {"pos", 3}, {"card_id", 120}}}});
    openPage(player);
    REQUIRE(player.sees("toguild"));
    player.tap("btn_bz_tb");
    REQUIRE(player.sees(kSave));
    player.tap(kBack);
    REQUIRE(player.sees("阵容还没有保存"));
    player.tap("取消");
    player.tap(kSave);
    player.wait(0.5);
    CHECK_FALSE(player.sees(kSave));
    player.tap(kBack);
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("a new hero who cannot stand where the tutorial wants him, or need not any more, holds nobody back") {
    Player player;
    bool ends = false;
    giveHero(player, 120);
    const auto want = [](int cell) { GUIDE_DATA.set("team_hero", Value{{"parm", {{"pos", cell}, {"card_id", 120}}}}); };
    SUBCASE("his place is locked") { want(9); }
    SUBCASE("his like stands elsewhere") {
        want(3);
        const Value first = findHero(player.server().lastLord(), standsOn(player, "1"));
        GUIDE_DATA["team_hero"]["parm"].set("card_id", first["cid"]);
        giveHero(player, first["cid"].integer());
    }
    SUBCASE("the lesson ends") {
        want(3);
        ends = true;
    }
    openPage(player);
    if (ends) GUIDE_DATA.erase("team_hero");
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    player.tap(kBack);
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("a commander who only follows the hand leads two generals of different classes against the fiend") {
    Player player;
    player.server().world().lordNamed("云中客").erase("knows_world");
    player.tap("home_bbtn_1.png");
    player.tap("home_bbtn_1_3");
    REQUIRE(player.waitFor("城门外面", 15));
    Value generals;
    refuseFight(player, serverApi::world_build_team, generals);
    Newcomer newcomer(player);
    for (int step = 0; step < 20 && !generals.present(); ++step) {
        if (newcomer.goOn() != "waits") continue;
        player.tap(kNowhere);  // something has been explained
        player.wait(0.5);
    }
    const auto classOf = [&](const char* general) {
        const Value hero = findHero(player.server().lastLord(), std::atoi(generals[general].text().c_str()));
        return heroKind(hero["cid"].integer()).heroClass;
    };
    CHECK(classOf("team1") != 0);
    CHECK(classOf("team2") != 0);
    CHECK(classOf("team1") != classOf("team2"));
}

TEST_CASE("the tutorial has the first hero lead soldiers, then everybody; until it ends nobody changes places") {
    Player player;
    Value first = player.server().lastLord()["teams"]["1"]["1"];
    for (const std::size_t men : {2, 3}) first.setAt(men, 0);
    const Value lesson{{"content2", "点这里"}, {"content3", "一起来"}, {"content4", "记下来"}};
    GUIDE_DATA.set("team_army", lesson);
    openPage(player);
    CHECK(player.sees("点这里"));
    player.drag(kFirst, kFourth);
    CHECK_FALSE(player.sees(kSave));
    player.tap(kFirst);
    player.tap("确定");
    CHECK(player.sees("一起来"));
    player.tap("btn_bz_tb");
    CHECK(player.sees("记下来"));
    player.tap(kSave);
    CHECK(player.server().lastLord()["teams"]["1"]["1"].at(2).num() > 0);
    player.tap(kBack);
    player.wait(1);
    GUIDE_DATA.set("team_army", lesson);
    openPage(player);
    CHECK_FALSE(player.sees("点这里"));  // he has them
    GUIDE_DATA.erase("team_army");
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    player.wait(0.2);
    player.drag(kFirst, kFourth);
    CHECK(player.sees(kSave));
    player.drag(kFirst, kFourth);
    player.tap(kBack);
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("the tutorial has the first hero change places before anybody fights, and never locks him in") {
    Player player;
    GUIDE_DATA.set("newbie_guide", Value{{"parm", Value::record()}, {"lineup", {{"content", "拖动英雄交换位置"}}}});
    SUBCASE("it shows how") {
        pushScreen("FightLineupTeamCtrl", {{"id", 101}, {"stage_type", 1}});
        player.wait(1);
        player.tap("战斗");
        player.drag({773, 481}, {547, 481});  // another one
        CHECK(player.sees("拖动英雄"));
        player.drag({773, 481}, {793, 357});
        CHECK_FALSE(player.sees("拖动英雄"));
        player.tap("战斗");
        CHECK(player.waitFor("btn_bag_zt"));
    }
    const auto leaves = [&player] {
        player.wait(3);
        player.tap("btn_close");
        CHECK_FALSE(player.sees("战斗"));
    };
    SUBCASE("without a team there is still a way out") {
        player.server().trouble(serverApi::game_team, refuse("稍后再试"));
        pushScreen("FightLineupTeamCtrl", {{"id", 1}, {"stage_type", 1}});
        leaves();
    }
    SUBCASE("and when the fight is refused") {
        player.server().trouble(serverApi::fight_stage_normal, refuse("体力不足"));
        pushScreen("FightLineupTeamCtrl", {{"id", 1}, {"stage_type", 1}});
        player.wait(1);
        player.drag({773, 481}, {793, 357});
        player.tap("战斗");
        leaves();
    }
}
