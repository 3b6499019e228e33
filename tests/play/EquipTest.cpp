// Equipment made better: levels, stars and gems in the workshop, and the lord's artifacts.
#include <doctest/doctest.h>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/serverApi/card.h"
#include "engine/Stage.h"
#include "play/Company.h"
#include "play/OnScreen.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/lord/Relics.h"

using namespace qv;

namespace {

// At the workshop of the first hero, his weapon before him.
Value openWorkshop(Player& player, int level = 1) {
    gather(player, 0);
    player.server().happen(player.server().lastLord(), [level](Call& call) {
        for (const int piece : {122, 122, 122}) addGear(call, piece).set("level", level);
        return Value();
    });
    for (const char* tap : {"home_btn_1.", "资质", "一键装备", "card_3_", "强化"}) {
        player.tap(tap);
        player.wait(0.5);
    }
    REQUIRE(gqvLayerManager().topLayer()->name() == "EquipFunctionCtrl");
    const Value lord = player.server().lastLord();
    return wornBy(lord, heroesOf(lord).front(), 1);
}

// Another artifact is to give a line for the first one of the worn one.
void openRefining(Player& player) {
    for (const char* tap : {"ico_zhan_0", "神器", "card_7_701", "装备", "card_7_701", "洗炼"}) {
        player.tap(tap);
    }
    player.tap(relicRecord(wornRelic(player.server().lastLord(), 1))["base"].at(0)["title"].text());
}

}  // namespace

TEST_CASE("a piece grows once for two quick taps, also when the player looks at another one before the answer") {
    Player player;
    const Value weapon = openWorkshop(player);
    const double gold = player.server().lastLord()["userdata"]["v_money1"].num();
    player.net().latency = 2;
    player.tap("强化", 2);
    player.tap("强化", 2);
    player.tap("一键强化");    // not before the first has its answer
    player.net().latency = 1;  // what he looks at now comes first
    player.tap("card_3_", 3);  // the first one is what is being worked on
    player.wait(4);
    CHECK(weapon["level"].is(2));
    CHECK(player.sees("1/30"));
    player.net().latency = 0.05;
    player.tap("card_3_", 2);
    CHECK(player.sees("2/30"));
    player.tap("一键强化");
    CHECK(weapon["level"].is(2));  // first the price is told
    player.tap("确定");
    CHECK(weapon["level"].num() > 2);
    CHECK(player.server().lastLord()["userdata"]["v_money1"].num() < gold);
    player.tap("btn_back");
    CHECK(gqvLayerManager().topLayer()->name() == "HeroFunctionCtrl");
    CHECK(player.sees("一键卸下"));
}

TEST_CASE("another piece goes for a star") {
    Player player;
    const Value weapon = openWorkshop(player);
    const Value lord = player.server().lastLord();
    Value treasure;
    player.server().happen(lord, [&](Call& call) {
        treasure = addGear(call, 124);
        treasure.merge({{"level", 6}, {"stones", {{"1", 15}, {"2", 25}}}});
        return Value();
    });
    const std::size_t before = lord["gear"].size();
    player.tap("升星");
    player.tap("选择");
    REQUIRE(player.sees("选择装备"));
    player.tap("确定");
    CHECK(player.sees("1/1"));
    player.tap("升星", 2);
    CHECK(weapon["star"].is(1));
    CHECK(lord["gear"].size() == before - 1);
    CHECK(findGear(lord, treasure["bid"]).present());  // the poorest was chosen
    CHECK(player.sees("0/1"));                         // for the next one

    player.tap("选择");
    player.wait(0.5);
    player.tap("card_3_", 1);  // not the one that is chosen already
    player.tap("card_3_124");
    player.tap("确定");
    player.tap("升星", 2);
    CHECK(weapon["star"].is(1));  // a good one does not go unasked
    player.tap("确定");
    CHECK(weapon["star"].is(2));
    CHECK(player.sees("card_4_15"));  // its gems are told
    CHECK(itemsOf(lord, 15) == 1);
    CHECK(itemsOf(lord, 25) == 1);
}

TEST_CASE("a gem is set, makes way for a better one, and is taken out") {
    Player player;
    const Value weapon = openWorkshop(player, 10);
    player.tap("镶嵌");
    player.tap("可镶嵌");
    REQUIRE(player.sees("宝石镶嵌"));
    player.tap("card_4_11");
    player.tap("btn_bz_1.");
    CHECK(weapon["stones"]["1"].is(11));
    player.tap("card_4_11");
    player.net().delays = [] { return 1.0; };
    player.tap("替换高级");
    player.net().delays = {};
    player.tap("卸下");  // too early
    player.wait(1);
    CHECK(weapon["stones"]["1"].is(12));
    player.tap("card_4_12");
    player.tap("卸下");
    CHECK_FALSE(weapon["stones"]["1"].present());
    CHECK_FALSE(player.sees("card_4_"));
}

TEST_CASE("a piece grows in every way from its hero's page, which then shows him stronger") {
    Player player;
    const Value weapon = openWorkshop(player, 10), lord = player.server().lastLord();
    Value(lord["userdata"]).set("v_level", 10);  // which lets his equipment grow
    const auto go = [&](std::string_view what, int nth = 1) { player.tap(what, nth); };
    go("强化", 2);
    go("升星");
    go("选择");
    go("确定");
    go("升星", 2);
    go("镶嵌");
    go("可镶嵌");
    go("btn_bz_1.");
    go("btn_back");
    CHECK(player.sees(std::to_string(heroPower(lord, heroesOf(lord).front()))));
    go("card_3_");
    CHECK(player.sees("LV11/30"));
    CHECK(player.sees("card_4_12"));  // the best one was offered first
    go("可镶嵌");                     // the next place, from here
    go("btn_bz_1.");
    CHECK(weapon["stones"].size() == 2);
    CHECK(player.sees("LV11/30"));  // it stays open
    CHECK(player.sees(std::to_string(heroPower(lord, heroesOf(lord).front()))));
    go("卸下");
    CHECK_FALSE(weapon["on"].present());
    CHECK_FALSE(player.sees("LV11/30"));
    CHECK(player.sees("card_default_equip_1"));
}

TEST_CASE("three gems become a better one, and the bag knows") {
    Player player;
    for (const char* tap : {"home_btn_5.", "宝石", "合成"}) {
        player.tap(tap);
    }
    REQUIRE(player.sees("宝石融合"));
    player.tap("合成");
    CHECK(itemsOf(player.server().lastLord(), 12) == 2);
    player.tap(Vec2{568, 610});  // past the award
    player.wait(0.5);
    player.tap("btn_close");
    CHECK(player.sees("x2"));
}

TEST_CASE("an empty place for an artifact offers what fits") {
    Player player;
    for (const char* tap : {"ico_zhan_0", "神器", "pa_ico_plus", "穿戴"}) {
        player.tap(tap);
    }
    CHECK_FALSE(player.sees("装备穿戴"));
    CHECK(wornRelic(player.server().lastLord(), 1).present());
}

TEST_CASE("an artifact is refined once, after a refusal again, and the old line is bought back") {
    Player player;
    openRefining(player);
    REQUIRE(player.sees("附加属性将随机覆盖到原神器上"));
    player.server().trouble(serverApi::card_do_replace_equip_master, refuse("稍后再来"));
    player.tap("洗炼");
    player.wait(2);
    const std::size_t before = player.server().lastLord()["relics"].size();
    player.tap("洗炼");
    REQUIRE(player.sees("不再回来"));
    SUBCASE("the answer comes") {}
    SUBCASE("it is lost, and the next press tells it") {
        player.server().trouble(serverApi::card_do_replace_equip_master, Trouble::Cut);
        player.tap("确定");
        REQUIRE(player.waitFor("是否重新连接"));
        player.tap("取消");
        player.wait(6);
        player.tap("洗炼");
    }
    if (player.sees("不再回来")) player.tap("确定");
    player.wait(6);
    CHECK(player.server().lastLord()["relics"].size() == before - 1);
    REQUIRE(player.sees("恢复消耗"));
    player.tap("恢复");
    CHECK_FALSE(player.sees("恢复消耗"));
    CHECK(player.server().lastLord()["userdata"]["v_money3"].num() == 280);
}

TEST_CASE("who leaves before he has seen what refining gave finds the new line, and no more what it used up") {
    Player player;
    openRefining(player);
    player.tap("洗炼");
    SUBCASE("the answer got lost") {
        player.server().trouble(serverApi::card_do_replace_equip_master, Trouble::Cut);
        player.tap("确定");
        REQUIRE(player.waitFor("是否重新连接"));
        player.tap("取消");
        player.wait(6);
    }
    SUBCASE("the light is still rolling") { player.tap("确定"); }
    player.tap("btn_close");
    REQUIRE(player.sees("个人信息"));
    CHECK(findOnScreen(Stage::get(), "card_7_701", Reach::Visible).size() == 1);  // the worn one
    player.tap("card_7_701");
    for (const Value& line : relicRecord(wornRelic(player.server().lastLord(), 1))["base"].rows())
        CHECK_MESSAGE(player.sees(line["title"].text()), player.screen());
}

TEST_CASE("nobody is held by the choice between an artifact's lines when the server knows nothing of it") {
    Player player;
    openRefining(player);
    player.tap("洗炼");
    player.tap("确定");
    player.wait(6);
    REQUIRE(player.sees("恢复消耗"));
    player.server().trouble(serverApi::card_do_replace_equip_master_op, refuse("没有可以恢复的属性"), 2);
    player.tap("恢复");
    CHECK(player.sees("恢复消耗"));
    player.tap("确定");
    CHECK_FALSE(player.sees("恢复消耗"));
}
