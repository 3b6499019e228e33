// The road through the campaign: from the city to a chapter's stages, what they give, and the way back.
#include <doctest/doctest.h>

#include "app/guide/qvGuideManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/award.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "engine/Stage.h"
#include "play/Conquest.h"
#include "practice/server/DirectNet.h"
#include "practice/server/control/Control.h"

using namespace qv;

namespace {

constexpr Vec2 kTaskOnMap{465, 40};

const Node* within(const Node& node, std::string_view text) {
    if (node.content().find(text) != std::string_view::npos) return &node;
    for (const auto& child : node.children())
        if (const Node* found = within(*child, text)) return found;
    return nullptr;
}

}  // namespace

TEST_CASE("what others say of a stage flies below the names and the clock of its battle") {
    Player player;
    conquer(player, 0, {3, 3});
    enterFirstChapter(player);
    for (const char* button : {"狼群小径", "挑战", "战斗"}) player.tap(button);
    REQUIRE(player.waitFor("02:00"));
    player.wait(1);
    const Node* comment = within(Stage::get().root(), "狼怕箭");
    REQUIRE(comment);
    const Rect line = comment->screenBox();
    constexpr float kClock = 524;  // its lower edge
    CHECK(line.y + line.h <= kClock);
}

TEST_CASE("whoever presses on until his team has come does not begin its battle unseen") {
    Player player;
    enterFirstChapter(player);
    player.tap("林边哨卡");
    player.net().latency = 1.2;
    const Vec2 button{810, 128};
    for (int times = 0; times < 6; ++times) {
        Stage::get().touchBegan(1, button);
        player.wait(0.1);
        Stage::get().touchEnded(1, button);
        player.wait(0.3);
    }
    player.wait(3);
    CHECK(player.sees("战斗"));
    player.tap("战斗");
    CHECK(player.waitFor("btn_bag_zt"));
}

TEST_CASE("a chapter opens to its stages, as far as the player has come") {
    Player player;
    conquer(player, 1, {3, 2});
    enterCampaign(player);
    CHECK(player.sees("暮色森林"));
    player.tap("list_map_3.png");
    CHECK(player.sees("通关上一章节解锁"));
    player.tap("list_map_2.png");
    REQUIRE(player.waitFor("碎石坡"));
    CHECK(player.sees("悬索桥"));
    CHECK_FALSE(player.sees("矮人岗楼"));

    player.tap("弃置矿道");
    REQUIRE(player.waitFor("挑战"));
    CHECK(player.sees("达成3星可以解锁扫荡功能"));
    player.tap("btn_close");
    player.tap("碎石坡");
    REQUIRE(player.waitFor("x5"));  // scrolls
    player.tap("扫荡");
    CHECK(player.sees("x4"));
    player.tap(Vec2{100, 500});  // past its spoils
    player.tap("扫荡x10");
    REQUIRE(player.sees("跳过卷轴只够扫荡4次"));
    player.server().trouble(serverApi::fight_sweep_normal, Trouble::Cut);
    player.tap("确定");
    player.tap("取消");  // does not have it sent again
    player.wait(4);
    player.tap("扫荡x10");  // and hears what his yes has brought
    CHECK(player.waitFor("第1战"));
    CHECK(player.sees("x0"));
    player.tap(Vec2{20, 20});  // past his new level
    player.tap("扫荡", 3);     // below the title
    player.tap("去购买");
    player.tap("跳过卷轴");
    player.tap("购买");
    for (int window = 0; window < 2; ++window) player.tap("btn_close");
    CHECK(player.sees("第1战"));
    CHECK_FALSE(player.sees("x0"));  // neither here nor at the stage below
    const Value nothingTwice = Value::list({Value::list(), Value::list()});
    player.server().trouble(
        serverApi::fight_sweep_normal, Value{{"ok", 1}, {"data", {{"award", nothingTwice}, {"skip_fight", 7}}}});
    player.net().latency = 1;
    player.tap("扫荡x10");
    player.tap("btn_close");  // before he has heard what they have brought
    CHECK(player.waitFor("第2战"));
    player.tap("btn_close");
    CHECK(player.sees("x7"));
}

TEST_CASE("from the city into battle and back to the same place, with new stars") {
    Player player;
    enterFirstChapter(player);
    CHECK(player.sees("0/24"));
    player.tap("林边哨卡");
    REQUIRE(player.waitFor("挑战"));
    CHECK(player.sees("首胜"));
    player.tap("挑战");
    REQUIRE(player.waitFor("战斗"));
    player.wait(0.5);
    player.tap("战斗");
    REQUIRE(player.waitFor("炊烟就在林子那边"));
    for (int line = 0; line < 4; ++line) player.tap(Vec2{568, 100});
    REQUIRE(player.waitFor("哨卡拿下了", 90));
    for (int line = 0; line < 2; ++line) player.tap(Vec2{568, 100});
    REQUIRE(player.waitFor("t_win"));
    player.wait(5);
    player.tap("btn_back");
    REQUIRE(player.waitFor("断桥"));
    CHECK(player.sees("3/24"));
    player.tap("林边哨卡");
    REQUIRE(player.waitFor("挑战"));
    CHECK_FALSE(player.sees("首胜"));
}

TEST_CASE("who leaves a stage's battle has lost it, and has his strength back at once") {
    Player player;
    conquer(player, 1, {3});
    enterFirstChapter(player);
    const double strength = USER_DATA["ap1"]["value"].num();
    player.tap("断桥");
    player.tap("挑战");
    player.tap("战斗");
    REQUIRE(player.waitFor("btn_bag_zt"));
    CHECK(USER_DATA["ap1"]["value"].num() < strength);
    player.tap("btn_bag_zt");
    player.tap("btn_fight_tc");
    player.tap("确定");
    REQUIRE(player.waitFor("断桥"));
    CHECK(USER_DATA["ap1"]["value"].num() == strength);
}

TEST_CASE("whatever a hand points at, an award can be taken, and the task leads where it is done") {
    constexpr Vec2 kElite{160, 580};
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 4"); });
    enterCampaign(player);
    GUIDE_DATA = Value::parse(R"({"recruit_hero": {"parm": {"force": 1}}})").value();
    player.wait(0.5);
    player.tap(kElite);  // only the way back is open
    player.wait(0.5);
    CHECK_FALSE(player.sees("list_map_101"));
    player.tap(kTaskOnMap);
    REQUIRE(player.waitFor("text_gxhd"));
    player.tap(Vec2{20, 20});
    GUIDE_DATA = Value::record();
    player.wait(0.5);
    player.tap("前往");
    CHECK(player.waitFor("toguild"));
}

TEST_CASE("a level that an award brings is celebrated on the page where it was taken") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        const Value answer = obey(call, "level 2 4");
        Value(call.lord["userdata"]).set("this_exp", 500);  // the next point raises him
        return answer;
    });
    enterCampaign(player);
    player.tap(kTaskOnMap);
    REQUIRE(player.waitFor("text_gxhd"));
    player.tap(Vec2{20, 20});
    player.wait(1);
    CHECK(player.sees("领主等级"));
    player.tap(Vec2{20, 20});
    player.wait(1);
    CHECK_FALSE(player.sees("领主等级"));
}

TEST_CASE("the stars of a chapter open a chest, once") {
    Player player;
    conquer(player, 0, {3, 3, 3});
    enterFirstChapter(player);
    player.tap("box_1_1");
    SUBCASE("as he hears") {
        player.tap("领取");
        REQUIRE(player.waitFor("text_gxhd"));
        player.tap(Vec2{20, 20});
    }
    SUBCASE("as the page shows, for the answer is lost") {
        const BaseCtrl* page = gqvLayerManager().getTopPage();
        player.server().trouble(serverApi::award_get_star_award, Trouble::Cut);
        player.tap("领取");
        REQUIRE(player.waitFor("是否重新连接"));
        player.tap("取消");
        player.wait(1);
        CHECK(gqvLayerManager().topLayer() == page);
    }
    CHECK(player.sees("box_1_2"));
}

TEST_CASE("after a battle the chapter lies as it was left, with what has been won") {
    Player player;
    conquer(player, 0, {3, 3, 3, 3, 3, 3, 3});
    enterFirstChapter(player);
    conquer(player, 1);
    player.tap("狼骑大营");  // any answer brings the new state
    player.wait(0.5);
    SEL_STAGE_DATA.set("stage_type", gameSys::STAGE_NORMAL_LIST);
    MAGIC_DATA = 1;
    SUBCASE("which is celebrated") {
        gqvSceneManager().replaceSceneWithName("StageScene", SEL_STAGE_DATA);
        REQUIRE(player.waitFor("word_tg"));
        CHECK(player.sees("24/24"));
        player.tap(Vec2{100, 500});
    }
    SUBCASE("but not in the next chapter, where he goes before it has come") {
        player.server().trouble(serverApi::stage_normal_sub_list, Trouble::Late);
        gqvSceneManager().replaceSceneWithName("StageScene", SEL_STAGE_DATA);
        player.wait(0.5);
    }
    CHECK_FALSE(player.sees("word_tg"));
    player.tap("btn_next");
    CHECK(player.waitFor("碎石坡"));
    CHECK_FALSE(player.sees("word_tg"));
}

TEST_CASE("an elite chapter shows its stages over the map, and its box is opened once") {
    Player player;
    conquer(player, 1);
    Value won = player.server().lastLord()["campaign"];
    for (const char* stage : {"10101", "10102", "10103"}) won.set(stage, 3);
    enterCampaign(player);
    player.tap("home_btn_18");
    REQUIRE(player.waitFor("狼王巢穴"));
    player.tap("list_map_101");
    REQUIRE(player.waitFor("剩余次数"));
    SUBCASE("the first sweep's answer comes") {}
    SUBCASE("it is lost, and the next press tells it") {
        player.server().trouble(serverApi::fight_sweep_copy, Trouble::Cut);
        player.tap("扫荡");
        REQUIRE(player.waitFor("是否重新连接"));
        player.tap("取消");
        player.wait(6);
    }
    player.tap("扫荡");
    CHECK(player.sees("2/3"));
    CHECK(player.sees("sd_text"));
    player.tap(Vec2{100, 500});  // its spoils close wherever they are touched
    player.tap("btn_close");
    MAGIC_DATA = 1;  // as after the battle that ended the chapter: its box opens by itself
    gqvSceneManager().replaceSceneWithName("StageScene", SEL_STAGE_DATA);
    REQUIRE(player.waitFor("通关可领取"));
    player.tap("领取");
    CHECK(player.waitFor("box_1_2"));
    CHECK_FALSE(player.sees("通关可领取"));
}

TEST_CASE("chapters that a device has fetched are there again after the next login") {
    Player player;
    player.server().trouble(serverApi::stage_normal_list, Trouble::Late);
    enterCampaign(player);
    player.tap("btn_back");  // before they have come
    player.wait(1);
    enterCampaign(player);
    REQUIRE(player.sees("暮色森林"));
    player.comeBack();
    player.server().trouble(serverApi::stage_normal_list, refuse("稍后再试"));
    enterCampaign(player);
    CHECK(player.sees("list_map_1.png"));
}

TEST_CASE("a chapter list that fails to come leaves the way back open, and its tab asks again") {
    Player player;
    GUIDE_DATA.set("newbie_guide", Value{{"parm", {{"stage", 1}, {"sub_stage", 101}}}});
    player.server().trouble(serverApi::stage_normal_list, refuse("稍后再试"));
    gqvSceneManager().replaceSceneWithName("StageScene");
    player.wait(1);
    CHECK_FALSE(player.sees("list_map_1.png"));
    GUIDE_DATA.erase("newbie_guide");
    player.tap("home_btn_17");
    CHECK(player.waitFor("list_map_1.png"));
    player.tap("btn_back");
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("a new lord is led from the map to his first fight") {
    Player player;
    enterCampaign(player);
    GUIDE_DATA.set("newbie_guide", Value{{"parm", {{"stage", 1}, {"sub_stage", 101}}}});
    player.wait(0.5);
    player.tap(Vec2{1090, 595});  // the way back is covered
    player.drag({900, 300}, {300, 300});
    player.tap("list_map_1.png");
    REQUIRE(player.waitFor("林边哨卡"));
    player.wait(0.5);
    player.tap(Vec2{1090, 595});
    player.tap("林边哨卡");
    REQUIRE(player.waitFor("副本掉落"));
    player.wait(0.5);
    player.tap("挑战");
    CHECK(player.waitFor("战斗"));
}

TEST_CASE("the hand means one stage, not the one that he looks at instead") {
    Player player;
    enterCampaign(player);
    player.tap("list_map_1.png");
    player.tap("林边哨卡");
    REQUIRE(player.waitFor("副本掉落"));
    for (const int stage : {101, 102}) {
        GUIDE_DATA.set("newbie_guide", Value{{"parm", {{"force", 0}, {"stage", 1}, {"sub_stage", stage}}}});
        player.wait(1);
        CHECK((gqvGuideManager().getContentLayer() != nullptr) == (stage == 101));
    }
}

TEST_CASE("a step of the tutorial leads through the elite tab to its stage") {
    Player player;
    conquer(player, 1);
    enterCampaign(player);
    player.tap("btn_back");
    REQUIRE(player.waitFor("home_bbtn_1.png"));
    GUIDE_DATA.set(
        "stage_copy",
        Value{
            {"parm", {{"stage_type", 1}, {"stage", 101}, {"sub_stage", 10101}, {"once", 0}, {"force", 1}}},
            {"content2", "精英关在这里"}});
    player.wait(0.5);
    enterCampaign(player);
    CHECK(player.sees("精英关在这里"));
    player.tap(Vec2{1090, 595});
    player.tap("home_btn_18");
    REQUIRE(player.waitFor("狼王巢穴"));
    player.wait(0.5);
    player.tap("list_map_101");
    REQUIRE(player.waitFor("外围狼群"));
    player.wait(0.5);
    player.tap("挑战");
    CHECK(player.waitFor("战斗"));
}
