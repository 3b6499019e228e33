// The bag: what is used, sold, combined and worn from it.
#include <doctest/doctest.h>

#include "app/guide/qvGuideManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/hero/HeroParts.h"
#include "app/player/PlayerTables.h"
#include "play/AtOnce.h"
#include "play/Company.h"
#include "play/Newcomer.h"
#include "play/OnScreen.h"
#include "practice/server/DirectNet.h"
#include "practice/server/army/Teams.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/items/Goods.h"

using namespace qv;

namespace {

void openBag(Player& player, std::string_view tab = {}) {
    player.tap("home_btn_5.");
    player.wait(0.5);
    if (!tab.empty()) player.tap(tab);
    player.wait(0.5);
}

}  // namespace

TEST_CASE("some pieces of a thing are used, the rest is sold, and the thing is gone") {
    Player player;
    openBag(player, "道具");
    player.tap("card_9_30");  // three bundles of wood
    REQUIRE(player.sees("小捆木材"));
    const double gold = USER_DATA["v_money1"].num();
    player.tap("使用");
    player.tap("使用");
    CHECK(player.sees("小捆木材"));  // it stays the chosen one
    CHECK(itemsOf(player.server().lastLord(), 9111) == 2);
    player.tap("出售");
    player.tap("btn_jia.");
    player.tap("出售");
    CHECK_FALSE(player.sees("card_9_30"));
    CHECK_FALSE(player.sees("小捆木材"));
    CHECK(USER_DATA["v_money1"].num() == gold + 120);
}

TEST_CASE("who presses on at \"使用\" uses nothing else when the thing was the last of its kind") {
    constexpr int kBanner = 9211, kOrder = 9212;
    Player player;
    Value lord = player.server().lastLord();
    lord.set("bag", Value::record());
    for (const int cid : {kBanner, kOrder}) addItems(lord, cid, 1);
    openBag(player, "道具");
    const Vec2 use = findOnScreen(Stage::get(), "使用", Reach::Touchable).at(0).middle;
    pressAgain(player, use, 2, 0.15);
    player.wait(1);
    CHECK(itemsOf(lord, kBanner) + itemsOf(lord, kOrder) == 1);
    player.tap(use);
    CHECK(itemsOf(lord, kBanner) + itemsOf(lord, kOrder) == 0);

    for (const int cid : {kBanner, kOrder}) addItems(lord, cid, 1);
    player.tap("宝石");
    player.tap("道具");
    player.wait(1);
    pressOn(player, use);
    CHECK(itemsOf(lord, kBanner) + itemsOf(lord, kOrder) == 1);

    lord.set("bag", Value::record());
    Value things;
    for (const int cid : {kBanner, kOrder}) {
        addItems(lord, cid, 1);
        things.push(Value{{"bid", cid}, {"cid", cid}, {"num", 1}});  // not for sale
    }
    pushScreen("ResUseCtrl", Value{{"list", things}});  // what helps out of a shortage
    player.wait(1);
    pressOn(player, findOnScreen(Stage::get(), "使用", Reach::Touchable).at(0).middle);
    CHECK(itemsOf(lord, kBanner) + itemsOf(lord, kOrder) == 1);
}

TEST_CASE("nothing is left to sell of a thing whose last piece has been used meanwhile") {
    constexpr int kBanner = 9211, kOrder = 9212;
    Player player;
    Value lord = player.server().lastLord();
    lord.set("bag", Value::record());
    for (const int cid : {kBanner, kOrder}) addItems(lord, cid, 1);
    openBag(player, "道具");
    player.net().latency = 1.2;
    for (const char* order : {"使用", "出售"}) {
        touchAtOnce(player, findOnScreen(Stage::get(), order, Reach::Touchable).at(0).middle);
        player.wait(0.5);
    }
    REQUIRE(player.sees("出售数量"));
    player.wait(1.5);
    CHECK_FALSE(player.sees("出售数量"));
    player.tap("出售");  // the other one
    CHECK(player.sees("出售数量"));
}

TEST_CASE("all things of a tab can be reached") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (int i = 0; i < 60; ++i) addGear(call, 104);
        addItems(call.lord, kShards + 109, 25);
        return Value();
    });
    openBag(player);
    for (int i = 0; i < 12; ++i) player.drag({750, 150}, {750, 450});
    player.wait(1);
    player.tap("card_3_109");  // shards come after all pieces
    CHECK(player.sees("合成"));
}

TEST_CASE("a page of the bag that did not come is there with the next touch") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (int i = 0; i < 20; ++i) addGear(call, 104);
        addItems(call.lord, kShards + 109, 25);
        return Value();
    });
    int asked = 0;
    player.net().loses = [&asked] { return ++asked == 2; };
    openBag(player);
    REQUIRE(player.waitFor("是否重新连接"));
    player.tap("取消");
    CHECK_FALSE(player.sees("card_3_109"));
    player.tap("card_3_", 3);
    player.wait(0.5);
    for (int i = 0; i < 4; ++i) player.drag({750, 150}, {750, 450});
    CHECK(player.sees("card_3_109"));
}

TEST_CASE("answers for a tab that the player has left change nothing on the next one") {
    Player player;
    openBag(player, "宝箱");
    player.net().latency = 2;
    player.tap("使用");
    for (const char* tab : {"宝石", "材料", "宝石"}) player.tap(tab);
    player.wait(6);
    CHECK(player.sees("card_4_11"));
    CHECK_FALSE(player.sees("card_9_100"));  // materials
    CHECK_FALSE(player.sees("card_9_54"));   // the box
}

TEST_CASE("many boxes are opened at once, and give one award") {
    constexpr int kBox = 9401, kGrain = 9101;
    Player player;
    const Value lord = player.server().lastLord();
    addItems(lord, kBox, 30 - itemsOf(lord, kBox));
    const int grain = itemsOf(lord, kGrain);
    openBag(player, "宝箱");
    player.tap("使用");
    player.drag({433, 217}, {760, 217});  // all of them
    player.tap("使用", 1);
    REQUIRE(player.waitFor("text_gxhd"));
    CHECK(itemsOf(lord, kBox) == 0);
    CHECK(itemsOf(lord, kGrain) == grain + 30);
    player.tap(Vec2{20, 20});
    player.wait(1);
    CHECK_FALSE(player.sees("text_gxhd"));
    CHECK_FALSE(player.sees("开拓者宝箱"));
}

TEST_CASE("pages of a blueprint become the blueprint, once for two quick taps") {
    Player player;
    openBag(player, "图纸");
    player.tap("card_3_112");
    player.net().latency = 0.5;
    player.tap("合成");
    player.tap("合成");
    player.wait(2);
    CHECK(itemsOf(player.server().lastLord(), kPages + 112) == 1);
    CHECK(itemsOf(player.server().lastLord(), kBlueprints + 112) == 1);
}

TEST_CASE("shards become the piece, whose gems come out again") {
    Player player;
    const Value lord = player.server().lastLord();
    addItems(lord, kShards + 109, 25 - itemsOf(lord, kShards + 109));
    openBag(player);
    player.tap("card_3_109");
    player.tap("合成");
    player.tap(Vec2{568, 610});  // past the award
    player.wait(1);
    CHECK(itemsOf(lord, kShards + 109) == 0);
    player.tap("card_3_109");
    CHECK(player.sees("追风马刀"));
    CHECK_FALSE(player.sees("卸石"));

    Value made;
    for (const std::string& bid : lord["gear"].keys())
        if (lord["gear"][bid]["cid"].is(109)) made = lord["gear"][bid];
    made.set("stones", Value{{"1", 13}});
    player.tap("宝石");
    player.tap("装备");
    player.tap("card_3_109");
    player.tap("卸石");
    CHECK(itemsOf(lord, 13) == 1);
    CHECK(player.sees("追风马刀"));
    CHECK_FALSE(player.sees("卸石"));
}

TEST_CASE("a potion leads from the bag to the heroes") {
    Player player;
    openBag(player, "道具");
    player.tap("card_9_40");
    player.tap("使用");
    followHand(player, 3);  // out of the bag, to the heroes, and to one of them
    CHECK(player.sees("资质"));
}

TEST_CASE("another hero is chosen for a place of the line-up") {
    Player player;
    gather(player, 6);
    const Value lord = player.server().lastLord(), place = Value{{"type", 1}, {"position", 1}};
    chooseFromBag("更换英雄", place, place);
    player.wait(1);
    const Value before = cellOf(lord, "1", 1).hero["bid"];
    player.tap("上阵");
    CHECK_FALSE(player.sees("更换英雄"));
    CHECK_FALSE(cellOf(lord, "1", 1).hero["bid"].sameText(before));
}

TEST_CASE("a sword goes from the chooser into its place, which counts though the player does not wait") {
    Player player;
    player.tap("home_btn_1.");
    player.tap("资质");
    player.tap("card_default_equip_1");
    REQUIRE(player.sees("装备穿戴"));
    player.net().latency = 1;
    player.tap("穿戴");
    player.tap("btn_close");
    player.wait(2);
    CHECK_FALSE(player.sees("装备穿戴"));
    CHECK(player.sees("card_3_1"));
}

TEST_CASE("the tutorial leads through the bag to a blueprint, and lets go when its thing is not there") {
    constexpr Vec2 kBeside{300, 300};
    Player player;
    GUIDE_DATA.set("equip_combine", Value{{"parm", {{"card_id", kPages + 112}}}, {"content2", "拼起来"}});
    openBag(player);
    player.tap(kBeside);  // only one tab can be touched
    player.tap("图纸");
    player.tap("card_3_112");
    CHECK(player.sees("拼起来"));
    player.tap(kBeside);
    player.tap("合成");
    GUIDE_DATA = Value::record();
    player.wait(0.5);
    CHECK(itemsOf(player.server().lastLord(), kBlueprints + 112) == 1);
    player.tap(Vec2{568, 610});  // past the award
    player.wait(1);
    player.tap("btn_close");

    GUIDE_DATA.set("equip_combine", Value{{"parm", {{"card_id", 7}}}});
    openBag(player, "图纸");
    CHECK_FALSE(gqvGuideManager().getContentLayer());
    player.tap("btn_close");
    CHECK_FALSE(player.sees("图纸"));
}
