// The wheel stops where the server said, and leads to the cards and back.
#include <doctest/doctest.h>

#include <cmath>

#include "app/controller/luck/LuckyWheel.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/serverApi/act.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Stock.h"
#include "practice/server/talk/Letters.h"

using namespace qv;

namespace {

constexpr int kDie = 9701;

void enter(Player& player) {
    gqvSceneManager().replaceSceneWithName("LuckyDrawScene");
    REQUIRE(player.waitFor("zp_4"));
}

// The next turn ends on this segment.
void promise(Player& player, int segment, const Value& more = {}) {
    Value reply = Value{{"ok", 1}, {"data", {{"rand_num", segment}, {"price", {{"num", 5}, {"need_num", 0}}}}}};
    reply.merge(more);
    player.server().trouble(serverApi::act_luopan_go, reply);
}

}  // namespace

TEST_CASE("every segment can stop under the pointer") {
    constexpr int kPointer = 90, kSegment = 30;
    for (int segment = 1; segment <= 12; ++segment)
        for (int turns = 5; turns <= 8; ++turns) {
            const float angle = wheelAngle(segment, turns);
            CHECK(std::fmod(angle + static_cast<float>(kSegment * (segment - 1)), 360.0f) == kPointer);
            CHECK(angle > 4 * 360);
        }
}

TEST_CASE("a turn shows what it costs, what it won and what the next one costs") {
    Player player;
    addItems(player.server().lastLord(), kDie, 20);
    enter(player);
    promise(player, 9, Value{{"award_data", {{"type", 4}, {"get_num", 2}, {"content", Value::list()}}}});
    player.tap("zp_4");
    player.tap("zp_4");  // turns already
    player.wait(1);
    CHECK(player.sees("5"));
    Loop::get().events.dispatch(eventSys::REF_LUCKYDRAW);  // a reload waits for the prize
    player.wait(1);
    CHECK(player.sees("zp_4"));
    player.wait(4);
    CHECK(player.waitFor("zp_4"));

    player.server().trouble(serverApi::act_luopan_go, Value{{"ok", 0}});
    player.tap("zp_4");  // refused: it can be tried again
    player.wait(0.5);
    promise(player, 1);
    player.tap("zp_4");
    player.wait(6);
    CHECK(player.sees("免费"));
}

TEST_CASE("a turn whose answer is lost is paid once, and the next press tells what it has won") {
    Player player;
    const Value lord = player.server().lastLord();
    addItems(lord, kDie, 20);
    enter(player);
    player.server().trouble(serverApi::act_luopan_go, Trouble::Cut);
    player.tap("zp_4");
    REQUIRE(player.waitFor("是否重新连接"));
    const Value after = lord["bag"].copy();
    SUBCASE("the wheel comes anew") { player.tap("取消"); }
    SUBCASE("its answer is lost, too") {
        player.server().trouble(serverApi::act_luopan, Trouble::Cut);
        player.tap("取消");
        REQUIRE(player.waitFor("是否重新连接"));
        player.tap("取消");
    }
    player.wait(6);
    player.tap("zp_4");
    player.wait(1);
    CHECK(lord["bag"].json() == after.json());
    CHECK(player.waitFor("获得"));
}

TEST_CASE("who leaves the turning wheel learns what he has won") {
    Player player;
    addItems(player.server().lastLord(), kDie, 20);
    enter(player);
    promise(player, 9, Value{{"award_data", {{"type", 1}, {"content", "金币十枚"}}}});
    SUBCASE("after the answer") {}
    SUBCASE("before it") { player.net().latency = 1; }
    player.tap("zp_4");
    player.tap("btn_back");
    CHECK(player.waitFor("金币十枚", 3));
}

TEST_CASE("who wants more dice finds them in front of the shop, and their new number on the page") {
    Player player;
    enter(player);
    player.tap(Vec2{175, 610});  // the plus beside them
    REQUIRE(player.waitFor("星座骰"));
    player.wait(0.5);
    player.tap("星座骰");
    player.tap("购买");
    player.tap("btn_close");
    player.tap("btn_close");
    CHECK(player.sees("21"));
}

TEST_CASE("the cards are turned one by one until the player has enough") {
    Player player;
    Value lord = player.server().lastLord();
    addItems(lord, kDie, 60);
    enter(player);
    for (int i = 0; i < 60 && !gqvLayerManager().findByName("LuckyDrawPageCtrl"); ++i) {
        addItems(lord, kDie, 4);
        player.tap("zp_4");
        player.wait(7);
    }
    REQUIRE(player.sees("塔罗牌"));
    lord["cards"]["cards"].setAt(0, Value::list({"1", 500}));
    player.tap("tlp_bg_0");
    CHECK(player.sees("tlp_bg_1"));
    CHECK(lord["cards"]["turned"].size() == 1);
    player.tap("洗牌 2枚");
    for (int i = 0; i < 9; ++i) lord["cards"]["cards"].setAt(i, Value::list({"1", 500}));  // none ends the game
    player.wait(0.5);
    player.tap(Vec2{786, 290});  // all nine lie there upon each other
    player.wait(1.5);
    CHECK(lord["cards"]["turned"].size() == 1);
    player.tap("洗牌 2枚");
    player.wait(1.5);
    CHECK_FALSE(player.sees("tlp_bg_1"));
    const int dice = itemsOf(lord, kDie);
    player.tap("重新洗牌");  // nothing has been turned
    player.wait(1.5);
    CHECK(itemsOf(lord, kDie) == dice);
    player.tap("奖励一览");
    CHECK(player.sees("奖励记录"));
    player.tap("btn_close");
    player.tap("收手");
    REQUIRE(player.waitFor("免费翻开"));
    player.tap("确定");
    REQUIRE(player.waitFor("zp_4"));
    CHECK_FALSE(gqvLayerManager().findByName("LuckyDrawPageCtrl"));
}

TEST_CASE("the cards come also from a server that does not name them as such") {
    Player player;
    enter(player);
    promise(player, 1, Value{{"data", {{"rand_num", 1}, {"action", 1}, {"url", "/fair/cards"}}}});
    player.server().trouble("/fair/cards", Value{{"ok", 1}, {"data", {{"list", Value::list({{{"state", 0}}})}}}});
    player.tap("zp_4");
    CHECK(player.waitFor("塔罗牌", 7));
}

TEST_CASE("who leaves before his card lies open learns what he has won") {
    Player player;
    Value lord = player.server().lastLord();
    lord.set("cards", Value::record());
    Call call = player.server().callOf(lord);
    player.server().passOn("/act/shuffle_cards", call);
    lord["cards"]["cards"].setAt(0, Value::list({"1", 500}));
    gqvSceneManager().replaceSceneWithName("LuckyDrawScene");
    REQUIRE(player.waitFor("tlp_bg_0"));
    player.net().latency = 1;
    player.tap("tlp_bg_0");
    player.tap("btn_back");
    CHECK(player.waitFor("获得", 5));
}

TEST_CASE("a wheel that does not come leaves the way home") {
    Player player;
    player.server().trouble(serverApi::act_luopan, Value{{"ok", 0}});
    gqvSceneManager().replaceSceneWithName("LuckyDrawScene");
    player.wait(1);
    player.tap("btn_back");
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("whoever comes without dice finds those that lie in an unread letter") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        addItems(call.lord, kDie, -itemsOf(call.lord, kDie));
        put(call, Value{
                      {"tab", kNews},
                      {"title", "请柬"},
                      {"face", Value::list({9, kDie})},
                      {"content", Value::list()},
                      {"award", Value::list({Value::list({kDie, 8})})}});
        return Value();
    });
    gqvSceneManager().replaceSceneWithName("LuckyDrawScene");
    REQUIRE(player.waitFor("text_gxhd"));
    CHECK(player.sees("信件“请柬”的附件"));
    player.wait(2);
    player.tap(Vec2{20, 20});  // past the award
    CHECK(player.sees("8"));
    CHECK(itemsOf(player.server().lastLord(), kDie) == 8);
}
