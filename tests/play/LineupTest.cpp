// Arranging teams: on their own page, and on the way to a fight.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/hero/HeroReplaceCtrl.h"
#include "app/player/PlayerTables.h"
#include "base/Entries.h"
#include "constant/serverApi/arena.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/recruit.h"
#include "engine/Stage.h"
#include "play/Conquest.h"
#include "play/LineupPage.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/army/Teams.h"
#include "practice/server/heroes/Heroes.h"

using namespace qv;
using namespace qv::lineupPage;

namespace {

constexpr const char* kUnsaved = "阵容还没有保存";

}  // namespace

TEST_CASE("heroes change places, and the change lasts once it is saved") {
    Player player;
    openPage(player);
    const Value first = standsOn(player, "1"), fourth = standsOn(player, "4");
    player.drag(kFirst, kFourth);
    player.tap("btn_back");
    CHECK(player.sees(kUnsaved));
    player.tap("取消");
    player.server().trouble(serverApi::game_do_team_swap, refuse("稍后再试"));
    player.tap(kSave);
    player.tap(kSave);  // refused, it can still be saved
    CHECK_FALSE(player.sees(kSave));
    CHECK(standsOn(player, "4").sameText(first));
    CHECK(standsOn(player, "1").sameText(fourth));
    player.server().trouble(serverApi::game_do_team_swap, Trouble::Cut);
    player.drag(kFirst, kFourth);
    player.tap(kSave);
    REQUIRE(player.waitFor("是否重新连接"));
    player.tap("取消");
    player.drag(kFirst, kFourth);  // as before, though no longer on the server
    player.tap(kSave);
    CHECK(standsOn(player, "4").sameText(first));
    player.drag(kFirst, kThird);  // where nobody stands
    CHECK_FALSE(player.sees(kSave));
    for (int time = 0; time < 2; ++time) player.drag(kFirst, kFourth);  // as before
    player.tap("btn_back");
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("what has been sent counts as saved, and what was changed since does not") {
    Player player;
    openPage(player);
    const Value first = standsOn(player, "1");
    player.net().latency = 1;
    player.drag(kFirst, kFourth);
    player.tap(kSave);
    player.drag(kFirst, kFourth);  // back again, before the answer
    SUBCASE("whoever leaves then is asked") {}
    SUBCASE("also after the answer") { player.wait(2); }
    SUBCASE("but not once that is saved, too, whichever answer comes last") {
        player.net().latency = 0.1;
        player.tap(kSave);
        player.wait(2);
        CHECK_FALSE(player.sees(kSave));
        CHECK(standsOn(player, "1").sameText(first));
        return;
    }
    player.tap("btn_back");
    CHECK(player.sees(kUnsaved));
}

TEST_CASE("a tap sends a hero's soldiers away, the next one chooses new ones") {
    Player player;
    openPage(player);
    for (int taps = 0; taps < 2; ++taps) {  // a double one counts once
        Stage::get().touchBegan(0, kFirst);
        Stage::get().touchEnded(0, kFirst);
        player.wait(0.1);
    }
    CHECK(player.sees("点击上兵"));
    player.tap("btn_bz_tb");
    player.tap("14/14");
    CHECK(player.sees("点击上兵"));
    player.tap("点击上兵");
    CHECK(player.sees("14/14"));
    player.tap("btn_jian");
    player.tap("确定");
    CHECK(player.sees("13/14"));
    CHECK(player.sees(kSave));
}

TEST_CASE("the line-up's red dot goes once the strongest team is saved") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["homemap"]["2"].set("level", 5);  // new lords are not reminded of it
        return Value();
    });
    sendSomeAway(player);
    player.wait(1);
    CHECK(USER_DATA["remind"]["game_team"].is(1));
    openPage(player);
    player.tap("btn_bz_tb");
    player.tap(kSave);
    CHECK(USER_DATA["remind"]["game_team"].is(0));
}

TEST_CASE("a hero is carried from the row to a free cell, but not beside his like") {
    Player player;
    const auto carry = [&player](std::string_view until) {  // whoever can be lifted
        for (int hero = 0; hero < 5 && !player.sees(until); ++hero)
            player.drag(kFifthHero - Vec2{123.0f * static_cast<float>(hero), 0}, kThird);
        return player.sees(until);
    };
    SUBCASE("somebody new") {
        giveHero(player, 101);
        openPage(player);
        player.drag(kFifthHero, kFifthHero + Vec2{0, 40});
        CHECK_FALSE(player.sees(kSave));
        CHECK(carry(kSave));
    }
    SUBCASE("his like") {
        giveHero(player, findHero(player.server().lastLord(), standsOn(player, "1"))["cid"].integer());
        openPage(player);
        CHECK(carry("同一位英雄只能上阵一次"));
        CHECK_FALSE(player.sees(kSave));
    }
}

TEST_CASE("two fingers never move two heroes") {
    Player player;
    giveHero(player, 120);
    openPage(player);
    Stage& stage = Stage::get();
    stage.touchBegan(0, kFifthHero);
    for (const Vec2 at : {kFifthHero + Vec2{0, 60}, kThird}) stage.touchMoved(0, at);
    stage.touchBegan(1, kFirst);
    stage.touchMoved(1, kFirst + Vec2{-40, -40});
    stage.touchEnded(1, kFirst + Vec2{-40, -40});
    player.wait(0.1);
    CHECK_FALSE(player.sees(kSave));
    stage.touchEnded(0, kThird);
    player.wait(0.1);
    CHECK(player.sees(kSave));
}

TEST_CASE("a fight brings the line-up along only when it has changed") {
    Player player;
    Value asked;
    refuseFight(player, serverApi::fight_stage_normal, asked);
    constexpr Vec2 kHere{773, 481}, kThere{547, 481};
    pushScreen("FightLineupTeamCtrl", {{"id", 1}, {"stage_type", 1}});
    player.wait(1);
    const auto fight = [&] {
        player.tap("战斗");
        player.wait(2);
        return asked;
    };
    CHECK(fight()["id"].text() == "1");
    CHECK_FALSE(asked["team_index"].present());
    player.drag(kHere, kThere);
    CHECK(fight()["team_type"].text() == "1");
    CHECK(asked["team_index"].text().starts_with("1_" + standsOn(player, "4").text() + "_"));
    player.drag(kHere, kThere);
    CHECK_FALSE(fight()["team_index"].present());
}

TEST_CASE("two windows before a stage, one after the other, begin one battle") {
    Player player;
    for (int time = 0; time < 2; ++time) {
        player.net().latency = 0.05;
        pushScreen("FightLineupTeamCtrl", {{"id", 101}, {"stage_type", 1}});
        REQUIRE(player.waitFor("一键上兵"));
        player.net().latency = 5;
        player.tap("战斗");
        player.tap("btn_close");
    }
    REQUIRE(player.waitFor("btn_bag_zt"));
    CHECK(player.server().lastLord()["battle"]["flag"].text() == "100001");  // the first one of this world
}

TEST_CASE("who would fight with most heroes alone is asked before the fight") {
    Player player;
    for (Value cell : entriesOf(player.server().lastLord()["teams"]["1"]))
        for (const std::size_t number : {2, 3}) cell.setAt(number, 0);
    pushScreen("FightLineupTeamCtrl", {{"id", 101}, {"stage_type", 1}});
    REQUIRE(player.waitFor("一键上兵"));
    player.net().latency = 0.5;
    player.tap("战斗");
    player.tap("一键上兵");  // before the answer has come
    REQUIRE(player.waitFor("大半英雄没有带上士兵"));
    CHECK_FALSE(player.sees("14/14"));  // those about whom he is asked stand there
    SUBCASE("and may go all the same") { player.tap("确定"); }
    SUBCASE("or takes them along") {
        player.tap("取消");
        player.tap("一键上兵");
        player.tap("战斗");
    }
    CHECK(player.waitFor("btn_bag_zt"));
}

TEST_CASE("from the city to a stage, past a last look at the team, into battle with those who changed places") {
    Player player;
    const Value first = standsOn(player, "1");
    enterFirstChapter(player);
    player.tap("林边哨卡");
    REQUIRE(player.waitFor("挑战"));
    player.tap("挑战");
    REQUIRE(player.waitFor("战斗"));
    player.drag({773, 481}, {547, 481});
    player.tap("战斗");
    player.wait(3);
    CHECK(gqvSceneManager().getCureSceneName() == "FightingScene");
    CHECK(standsOn(player, "4").sameText(first));
}

TEST_CASE("what the line-up page saves counts in the fight from which it was opened, and nothing else") {
    Player player;
    Value asked;
    refuseFight(player, serverApi::fight_stage_normal, asked);
    const Value first = standsOn(player, "1");
    pushScreen("FightLineupTeamCtrl", {{"id", 1}, {"stage_type", 1}});
    player.wait(1);
    player.drag({773, 481}, {793, 357});  // given up again
    player.tap("home_btn_2");
    CHECK(standsOn(player, "1").sameText(first));
    player.drag(kFirst, kFourth);
    SUBCASE("once the answer is there") {
        player.tap(kSave);
        player.tap("btn_back");
    }
    SUBCASE("also for who leaves before it") {
        player.server().trouble(serverApi::game_do_team_swap, Trouble::Late);
        player.tap(kSave);
        player.tap("btn_back");
    }
    player.wait(0.5);
    player.tap("战斗");
    CHECK(asked["id"].text() == "1");
    CHECK_FALSE(asked["team_index"].present());
    CHECK(standsOn(player, "4").sameText(first));
}

TEST_CASE("whoever has no soldiers for his heroes reads where they come from") {
    Player player;
    Value lord = player.server().lastLord();
    const auto advice = [&](const char* words) {
        openPage(player);
        player.tap("btn_bz_tb");
        CHECK(player.sees(words));
        player.tap("btn_back");
        player.wait(2);
    };
    lord.set("troops", Value::record());
    advice("去兵营招募");
    lord.set("wounded", Value{{"301", 5}});
    advice("去医疗所");
    lord.set("marches", Value{{"7", {{"id", 7}, {"time", 4e9}, {"bands", Value::list({"3_301_5"})}}}});
    advice("部队还在城外");
}

TEST_CASE("whoever asks for a hero gets the one that was confirmed") {
    Player player;
    Value chosen;
    gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(HeroReplaceOptions{
        .title = "选择主将",
        .api = std::string(serverApi::worldteam),
        .parm = {{"type", 1}, {"id", 4000}},
        .callback = [&](const Value& hero) { chosen = hero; }}));
    player.wait(1);
    player.tap("骑士");
    CHECK(player.sees("卡西安"));
    CHECK_FALSE(player.sees("罗兰"));
    player.tap("上阵");
    CHECK(chosen["name"].text() == "卡西安");
    CHECK_FALSE(player.sees("骑士"));
}

TEST_CASE("the arena takes over the home team, and keeps it once it is saved") {
    Player player;
    openPage(player);
    player.drag(kFirst, kFourth);
    player.tap(kSave);
    gqvSceneManager().replaceSceneWithName("LineupScene", 2);
    player.wait(1);
    CHECK_FALSE(player.sees(kSave));
    player.tap("btn_bz_sx");
    player.tap(kSave);
    CHECK_FALSE(player.sees(kSave));
    const Value lord = player.server().lastLord(), teams = lord["teams"];
    CHECK(teams["2"]["1"].json() == teams["1"]["1"].json());

    const Value first = cellOf(lord, "2", 1).hero;  // a larger team at home changes nothing here
    Value home = teams["1"];
    home.set("5", home["1"]);
    home.set("1", home["4"]);
    CHECK(cellOf(lord, "2", 1).hero.same(first));
}

TEST_CASE("a rival's hero is looked at, then the rival is challenged") {
    Player player;
    const int rival = player.server().lastLord()["arena"]["rivals"].at(0)["id"].integer();
    pushScreen("ObjTeamLineupCtrl", {{"id", rival}, {"uid", 9000 + rival}, {"fight", 1}});
    player.wait(0.5);
    player.tap(Vec2{802, 355});  // the first one himself
    CHECK(player.sees("统帅"));
    player.tap(Vec2{100, 20});
    player.tap("挑战");
    player.wait(3);
    CHECK(gqvSceneManager().getCureSceneName() == "FightingScene");
}

TEST_CASE("classes of soldiers fold and unfold") {
    Player player;
    pushScreen("AramyInfoCtrl");
    player.wait(0.5);
    CHECK(player.sees("长矛兵"));
    player.tap("步兵");
    CHECK_FALSE(player.sees("长矛兵"));
    player.tap("步兵");
    CHECK(player.sees("长矛兵"));
}

TEST_CASE("answers that make no sense leave the screens of teams and heroes standing") {
    struct Case {
        std::string_view path;
        const char* screen;
    };
    const Case cases[] = {
        {serverApi::game_team, "LineupTeamCtrl"},           {serverApi::game_team, "FightLineupTeamCtrl"},
        {serverApi::arena_team, "ObjTeamLineupCtrl"},       {serverApi::army_my_army_data, "AramyInfoCtrl"},
        {serverApi::recruit_hero_panel, "RecruitHeroCtrl"}, {serverApi::recruit_preview, "RecruitHeroPreviewCtrl"}};
    const char* answers[] = {
        R"({"ok": 1})", R"({"ok": 1, "data": "x"})",
        R"({"ok": 1, "data": {"team_data": 5, "hero_list": "a", "army_list": {}, "u_data": 1, "recruit_data": 2}})",
        R"({"ok": 1, "data": {
            "team_data": [3, {"position": 1, "bid": 1, "sort": 99, "star": 1e9, "command": -5, "ico": "../x",
                              "army": {"bid": 2, "num": 1e12, "command_need": -1, "form": {"row": 1e9, "col": -3}}}],
            "hero_list": [4, {"bid": {}, "sort": -7, "star": 1e9, "level": 1e15}], "army_list": [null, {"num": "x"}],
            "u_data": {"level": "x"}, "refresh": [], "soul": [1, {"type": 1e9}], "recruit_free": {"time_remain": 1e18},
            "recruit_data": [7, {"status": 1, "free_need_time": 1e18}, {"status": 77}, {"status": 3}, {"status": 1}],
            "info": {"content": 3}, "list_1": [2], "list_2": ["x", {"content": [4]}, {"info": {}}],
            "curr_cards": [1, {"sort": 1e9}], "next_cards": "x"}})"};
    for (const Case& c : cases) {
        for (const char* answer : answers) {
            CAPTURE(c.screen);
            CAPTURE(answer);
            Player player(Player::At::EmptyScene);
            player.server().trouble(c.path, *Value::parse(answer));
            pushScreen(c.screen);
            player.wait(0.5);
            for (const Vec2 finger : {kFirst, kThird, kFifthHero, Vec2{1071, 180}}) player.tap(finger);
            player.drag(kFirst, kFourth);
            player.drag(kFifthHero - Vec2{369, 0}, kThird);
            CHECK_NOTHROW(player.wait(0.5));
        }
    }
}
