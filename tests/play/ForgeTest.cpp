// The smithy, and the house where things and heroes are taken apart.
#include <doctest/doctest.h>

#include "app/navigation/BaseCtrl.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "engine/Stage.h"
#include "play/AtOnce.h"
#include "play/Company.h"
#include "play/OnScreen.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/gear/Gear.h"

using namespace qv;

namespace {

void enter(Player& player, const char* scene) {
    gqvSceneManager().replaceSceneWithName(scene);
    player.wait(2);
}

std::size_t gearOf(Player& player) { return player.server().lastLord()["gear"].size(); }

}  // namespace

TEST_CASE(
    "two swords are forged by one order, however often it is tapped, and lie in the bag when their time is over") {
    Player player;
    enter(player, "BlackSmithScene");
    const std::size_t before = gearOf(player);
    const int iron = itemsOf(player.server().lastLord(), 9801);
    player.tap("军团剑");
    player.tap("btn_jia.");
    CHECK(player.sees("/6"));  // ingots for two
    player.net().latency = 0.5;
    const Vec2 button = findOnScreen(Stage::get(), "锻造", Reach::Touchable).at(0).middle;
    for (int tap = 0; tap < 3; ++tap) {
        Stage::get().touchBegan(0, button);
        Stage::get().touchEnded(0, button);
        player.wait(0.2);
    }
    while (player.sees("选择锻造数量")) player.wait(0.05);
    CHECK_FALSE(player.sees("空闲中"));
    player.wait(2);
    CHECK(itemsOf(player.server().lastLord(), 9801) == iron - 6);
    player.wait(245);
    CHECK(player.sees("空闲中"));
    CHECK(gearOf(player) == before + 2);
}

TEST_CASE("the tutorial leads to the forging of its piece, and of no other that the player looks at") {
    Player player;
    GUIDE_DATA =
        Value::parse(R"({"equip_forge": {"content3": "材料都齐了", "parm": {"force": 0, "card_id": 125}}})").value();
    enter(player, "BlackSmithScene");
    player.tap("军团剑");
    player.wait(1);
    CHECK_FALSE(player.sees("材料都齐了"));
    enter(player, "BlackSmithScene");
    player.tap("巡林弩");
    player.wait(1);
    CHECK(player.sees("材料都齐了"));
}

TEST_CASE("the smith shows the last piece and the last tab that were chosen, and a shortage that a purchase ends") {
    Player player;
    enter(player, "BlackSmithScene");
    player.net().latency = 2;
    player.tap("军团剑");
    player.net().latency = 1;  // overtakes
    player.tap("巡林弩");
    player.wait(3);
    CHECK(findOnScreen(Stage::get(), "巡林弩", Reach::Visible).size() == 2);  // in the list, and beside it
    player.tap("btn_close");
    player.net().latency = 2;
    player.tap("军团剑");
    player.tap("戒指");
    player.net().latency = 1;  // overtakes
    player.tap("头盔");
    player.wait(3);
    CHECK(player.sees("尖顶盔"));
    CHECK_FALSE(player.sees("石纹戒"));
    CHECK_FALSE(player.sees("选择锻造数量"));  // for the piece of a tab that he has left
    player.server().happen(player.server().lastLord(), [](Call& call) {
        addItems(call.lord, 9801, 2 - itemsOf(call.lord, 9801));
        return Value();
    });
    player.tap("尖顶盔");
    player.wait(2);
    CHECK(player.sees("failed"));
    player.server().trouble(serverApi::build_do_forge_queue, refuse("材料不足"));
    player.tap("锻造");
    player.wait(2);
    CHECK(player.sees("选择锻造数量"));
    player.net().latency = 0.01;
    player.tap("btn_info_jia");
    player.tap("精铁锭");
    for (int more = 0; more < 9; ++more) player.tap("btn_jia.");
    player.tap("购买");
    CHECK_FALSE(player.sees("failed"));
    for (int window = 0; window < 2; ++window) player.tap("btn_close");
    player.tap("btn_jia.");
    CHECK(player.sees("/6"));  // for two, as there is enough by now
}

TEST_CASE("who looks for what he lacks finds the number that he has chosen again") {
    Player player;
    enter(player, "BlackSmithScene");
    const Value recipe = *Value::parse(R"({"ok": 1, "data": {
        "card_info": {"num": 9}, "condition": [{"type": 9, "cid": 9801, "cost_num": 30}]}})");
    player.server().trouble(serverApi::building_equip_forge_info, recipe, 2);
    player.tap("军团剑");
    player.tap("btn_jia.");
    CHECK(player.sees("/60"));
    const Vec2 more = findOnScreen(Stage::get(), "btn_jia.", Reach::Touchable).at(0).middle;
    player.tap("btn_info_jia");
    player.wait(1);
    player.net().latency = 0.4;
    touchAtOnce(player, findOnScreen(Stage::get(), "btn_close", Reach::Touchable).at(0).middle);
    player.wait(0.35);
    touchAtOnce(player, more);  // his finger is down when the answer comes
    player.wait(1);
    CHECK(player.sees("/90"));
}

TEST_CASE("what is to be broken up can be looked at first, and is gone only when the player says so") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (int i = 0; i < 8; ++i) addGear(call, 300);
        return Value();
    });
    enter(player, "SplitRebornScene");
    player.tap("分解", 1);
    CHECK(player.sees("请先选择要分解的英雄"));
    player.wait(2);
    player.tap("装备分解");
    player.tap("pa_ico_plus");
    CHECK(player.sees("4/4"));  // the plainest
    player.tap("card_3_", 5);
    CHECK(player.sees("最多选择4个装备"));
    player.wait(2);
    player.tap("card_3_", 2);
    CHECK(player.sees("3/4"));
    player.tap("确定");
    const std::size_t before = gearOf(player);
    player.tap("btn_bz_1.", 1);
    REQUIRE(player.sees("分解可获得以下道具"));
    player.tap("取消");
    CHECK(player.sees("card_3_"));
    CHECK(gearOf(player) == before);
    player.net().latency = 0.5;
    player.tap("btn_bz_1.", 1);
    player.tap("btn_min.");  // before the answer has come
    player.wait(1);
    CHECK_FALSE(player.sees("分解可获得以下道具"));
    player.net().latency = 0.05;
    player.tap("btn_bz_1.", 1);
    player.tap("确定");
    CHECK(gearOf(player) == before - 2);
    player.tap(Vec2{20, 20});  // past what came of them
    player.tap("装备重生");
    player.tap("pa_ico_plus");
    CHECK(player.sees("还没有强化过"));
}

TEST_CASE("what is added by itself is nothing that a hero in the line-up could wear at once") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord.set("gear", Value::record());
        for (const Value& hero : heroesOf(call.lord)) addGear(call, 300).set("on", hero["bid"]);
        for (const int kind : {300, 400}) addGear(call, kind);  // everybody has a ring, nobody a coat
        return Value();
    });
    enter(player, "SplitRebornScene");
    player.tap("装备分解");
    player.tap("pa_ico_plus");
    CHECK(player.sees("1/4"));
    player.tap("btn_close");
    player.wait(0.5);
    player.tap("自动添加");
    player.wait(0.5);
    CHECK(player.sees("card_3_300"));
    CHECK_FALSE(player.sees("card_3_400"));
}

TEST_CASE("what a player would miss is offered last, and goes only when he has chosen it himself") {
    Player player;
    gather(player, 6);
    Value minister, treasure;
    const Value lord = player.server().lastLord();
    player.server().happen(lord, [&](Call& call) {
        for (const std::string& bid : call.lord["gear"].keys()) Value(call.lord["gear"][bid]).set("level", 2);
        treasure = addGear(call, 104);
        treasure.set("stones", Value{{"1", 15}});
        minister = addHero(call, 113);
        call.lord.set("posts", Value{{"council", {{"1", minister["bid"]}}}});
        return Value();
    });
    enter(player, "SplitRebornScene");
    player.tap("pa_ico_plus");
    player.tap("card_1_113", 2);
    CHECK(player.sees("现任"));
    player.tap("btn_close");
    player.tap("装备分解");
    player.tap("pa_ico_plus");
    CHECK(player.sees("0/4"));
    player.tap("card_3_104");
    player.tap("确定");
    player.tap("btn_bz_1.", 1);
    CHECK(player.sees("card_4_15"));
    player.tap("确定");
    REQUIRE(player.sees("不再回来"));
    player.tap("确定");
    CHECK_FALSE(lord["gear"][treasure["bid"].text()].present());
    CHECK(itemsOf(lord, 15) == 1);
}

TEST_CASE("a hero who is to be reborn shows his price, and can be given back") {
    Player player;
    gather(player);
    enter(player, "SplitRebornScene");
    player.tap("英雄重生");
    player.tap("pa_ico_plus");
    player.wait(2);
    player.tap("确定");
    CHECK(player.sees("50"));
    player.tap("btn_min");
    CHECK(player.sees("pa_ico_plus"));
}
