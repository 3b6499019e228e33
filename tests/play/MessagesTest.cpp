// What the server says and gives, and where it leads.
#include <doctest/doctest.h>

#include "app/guide/qvGuideManager.h"
#include "app/message/alert/Choices.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/PopCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/room.h"
#include "constant/serverApi/world.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "native/NativeBridge.h"
#include "play/Newcomer.h"
#include "play/Player.h"
#include "practice/server/Deeds.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/control/Control.h"

using namespace qv;

namespace {

constexpr const char* kTasks = "home_btn_7.png";

void show(Player& player, const std::string& message) {
    player.server().happen(player.server().lastLord(), [&](Call& call) { return obey(call, "/show " + message); });
    player.wait(0.3);
}

}  // namespace

TEST_CASE("a day's box is opened, its award shown above everything, and the box stays empty") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        did(call, "stage", 3);
        return Value();
    });
    player.tap(kTasks);
    CHECK(player.sees("添砖加瓦"));
    player.tap("box_1_1.png");
    player.tap("领取");
    player.wait(0.5);
    CHECK(player.sees("text_gxhd"));
    player.tap(Vec2{568, 60});
    CHECK_FALSE(player.sees("text_gxhd"));
    CHECK(player.sees("box_1_2.png"));
    player.tap("box_1_2.png");
    CHECK(player.sees("已领取"));
}

TEST_CASE("a phone shows the page of the announcement itself, until its window is closed") {
    Player player;
    std::string shown;
    const auto create = [&](const Value& page, const auto&) {
        shown = page["address"].text();
        return Value();
    };
    const auto end = [&](const Value&, const auto&) {
        shown.clear();
        return Value();
    };
    NativeBridge::get().offer("tools/GameTools", "CreateWebview", create);
    NativeBridge::get().offer("tools/GameTools", "RemoveWebview", end);
    pushScreen("AnnouncementView", "https://example.org/news");
    player.wait(0.3);
    CHECK(shown == "https://example.org/news");
    player.tap("确定");
    player.wait(0.3);
    CHECK(shown.empty());
}

TEST_CASE("a new hero is seen at once; a tap on an award closes the view and leaves the tip of what was tapped") {
    Player player;
    const auto award = [&player](const char* which) {
        show(player, which);
        gqvHttpRequestManager().send(0, serverApi::main_task_list, {});
        player.wait(0.5);
    };
    award("award_hero");
    CHECK(player.sees("瓦伦丁"));
    player.tap(Vec2{20, 300});
    award("award_many");
    player.tap("card_99_3");
    CHECK_FALSE(player.sees("text_gxhd"));
    CHECK(player.sees("晶石"));
    player.tap(Vec2{20, 300});
    CHECK_FALSE(player.sees("晶石"));
}

TEST_CASE("no task of the day leads through a door that is still shut") {
    Player player({.tutorial = true});
    pushScreen("TaskCtrl");
    player.wait(1);
    player.drag({400, 250}, {400, 520});
    player.wait(1);
    REQUIRE(player.sees("擂台之上"));
    player.tap("前往");
    CHECK(player.sees(HOMEMAP_DATA["7"]["tips"].text()));
    CHECK(player.sees("擂台之上"));
}

TEST_CASE("a task of the day leads to where it is done") {
    Player player;
    player.tap(kTasks);
    player.tap("前往", 3);  // the mystery box
    player.wait(0.5);
    CHECK_FALSE(player.sees("好奇心"));
    CHECK(player.sees("可以开启此宝箱"));
    player.wait(62);  // the countdown ends by itself
    CHECK(player.sees("领取"));
}

TEST_CASE("an alarm flashes until the player silences it, and leads to who is coming") {
    Player player;
    player.server().on(serverApi::world_world_act_about_local, [](Call&) {
        return reply(*Value::parse(R"({"list": [{"type": 4, "time": 20, "total_time": 60, "name": "霜牙",
            "content": [{"type": 10, "content": "旗号不明"}]}]})"));
    });
    show(player, "scouts");
    player.tap("btn_zc_tz");
    show(player, "warning");  // while he reads about the scouts
    CHECK(player.sees("zc_tb_00"));
    CHECK(player.sees("攻击部队还有"));
    CHECK_FALSE(player.sees("旗号不明"));
    player.tap("霜牙");
    CHECK(player.sees("旗号不明"));
    player.tap("关闭提示");
    CHECK_FALSE(player.sees("霜牙"));
    CHECK_FALSE(player.sees("zc_tb_00"));
    CHECK(player.sees("btn_zc_tz"));
    show(player, "peace");
    CHECK_FALSE(player.sees("btn_zc_tz"));
}

TEST_CASE("shared awards that cannot be fetched hold nobody up") {
    Player player;
    player.server().trouble(
        serverApi::room_zhanxing_info, *Value::parse(R"({"ok": 0, "msg": {"type": 1, "content": "已经过期"}})"));
    player.server().happen(player.server().lastLord(), [](Call&) {
        return *Value::parse(R"({"c_action": {"action": 2, "url": 201, "parm": {}}})");
    });
    gqvHttpRequestManager().send(0, serverApi::main_task_list, {});
    player.wait(1);
    player.tap(kTasks);
    CHECK(player.sees("每日必做"));
}

TEST_CASE("a step of the tutorial survives a lost network and a restart") {
    Player player({.tutorial = true});
    CHECK(player.sees("城堡的屋顶该修了"));
    player.tap("前往");
    player.comeBack();
    player.waitFor("城堡的屋顶该修了");
    player.tap("前往");
    followHand(player, 1);
    player.server().trouble("*", Trouble::Status500);
    followHand(player, 1);
    CHECK(player.waitFor("请重新尝试"));
    player.tap("确定");
    followHand(player, 1);
    CHECK(QUEUE_DATA["1"]["2_0"].present());
}

TEST_CASE("messages of an answer that changes the scene are shown in the new one") {
    Player player;
    const char* message = R"({"msgs": [{"type": 0, "content": "欢迎回来"}]})";
    SUBCASE("several") {}
    SUBCASE("one") { message = R"({"msg": {"type": 0, "content": "欢迎回来"}})"; }
    player.server().onOpen("/leads", [&](const Value&) {
        Value answer = Value::parse(message).value();
        answer.merge(*Value::parse(R"({"ok": 1, "c_action": {"action": 2, "url": 20, "parm": {}}})"));
        return answer;
    });
    gqvHttpRequestManager().send(0, "/leads", {});
    player.wait(1);
    CHECK(player.sees("欢迎回来"));
    player.tap("确定");
    CHECK_FALSE(player.sees("欢迎回来"));
}

TEST_CASE("an award, or a question that stands, is read before the scene changes to which an answer leads") {
    Player player;
    bool isPressed = false;
    Value answer = *Value::parse(R"({"ok": 1, "c_action": {"action": 2, "url": 93, "parm": {}}})");
    const char* seen = "text_gxhd";
    SUBCASE("an award") { answer.set("award", Value{{"list", Value::list({face(9, 9001, "加速1分钟")})}}); }
    SUBCASE("a question") {
        seen = "要去哪里";
        gqvAlertManager().confirm(seen, [&] { isPressed = true; });
    }
    player.server().onOpen("/leads", [&](const Value&) { return answer; });
    gqvHttpRequestManager().send(0, "/leads", {});
    player.wait(2);
    CHECK(player.sees(seen));
    CHECK(gqvSceneManager().getCureSceneName() == "HomeScene");
    if (answer["award"].present())
        player.tap(Vec2{20, 20});
    else
        player.tap("确定");
    player.wait(2);
    CHECK(gqvSceneManager().getCureSceneName() != "HomeScene");
    CHECK(isPressed != answer["award"].present());
}

TEST_CASE("short messages wait until there is room for them, and none is said twice at a time") {
    Player player(Player::At::EmptyScene);
    for (const char* words : {"天", "地", "玄", "黄", "黄", "天"}) gqvAlertManager().createAlertView1(words);
    player.wait(1.4);
    CHECK(player.sees("天"));  // it was said again
    CHECK_FALSE(player.sees("黄"));
    player.wait(1);
    CHECK(player.sees("黄"));
    CHECK_FALSE(player.sees("天"));
    player.wait(1);
    CHECK_FALSE(player.sees("黄"));
}

TEST_CASE("banners for the same place come one after another") {
    Player player(Player::At::EmptyScene);
    for (const char* words : {"天", "地"}) gqvAlertManager().createAlert(Value{{"type", 14}, {"content", words}});
    player.wait(1);
    CHECK(player.sees("天"));
    CHECK_FALSE(player.sees("地"));
    player.wait(3);
    CHECK(player.sees("地"));
}

TEST_CASE("a late answer leads nobody out of what he has begun since, and asks nothing about what he has left") {
    Player player;
    player.server().onOpen("/asks", [&player](const Value&) {
        return askFirst(Call{.server = player.server(), .parm = Value::record()}, "/asks", "卖掉吗？");
    });
    player.server().onOpen("/confirms", [](const Value&) {  // another server has its own word for a yes
        return *Value::parse(
            R"({"ok": 0, "msg": {"type": 0, "content": "拆掉吗？", "button": [
                {"name": "拆掉", "action": 1, "url": "/confirms", "parm": {"confirm": 1}}]}})");
    });
    player.server().onOpen("/lacks", [](const Value&) { return refuseMoney(moneySys::kGold); });
    player.server().onOpen("/leads", [](const Value&) {
        return *Value::parse(R"({"ok": 1, "c_action": {"action": 2, "url": 107, "parm": {}}})");
    });
    player.server().onOpen("/offers", [](const Value&) {
        return *Value::parse(R"({"ok": 1, "msg": {"type": 6, "shop_data": {"info": {}, "list": []}}})");
    });
    player.net().latency = 3;
    for (const char* path : {"/leads", "/lacks", "/asks", "/confirms", "/offers"})
        gqvHttpRequestManager().send(0, path, {});
    player.net().latency = 0.05;
    player.tap(kTasks);
    player.wait(5);
    CHECK(player.sees("每日必做"));
    CHECK_FALSE(player.sees("卖掉吗"));
    CHECK_FALSE(player.sees("拆掉吗"));
    CHECK(player.sees("金币不足"));  // nothing has come of his order
    CHECK(gqvLayerManager().topLayer()->name() == "TaskCtrl");
}

TEST_CASE("a question that outlives its screen calls nobody back") {
    Player player(Player::At::EmptyScene);
    gqvLayerManager().push(std::make_unique<PageCtrl>("Below"));
    int asked = 0;
    BaseCtrl* screen = gqvLayerManager().push(std::make_unique<PopCtrl>("Asks"));
    gqvAlertManager().createAlertView0(
        {.content = "卖掉吗？", .buttons = {{"卖掉"}}, .pressed = [&](int) { ++asked; }});
    screen->closeSelf();
    player.wait(0.1);
    player.tap("卖掉");
    CHECK(asked == 0);
    CHECK_FALSE(player.sees("卖掉吗"));
}

TEST_CASE("the exam that was closed too early is there at the next try") {
    Player player;
    player.net().latency = 1.5;
    alert::createExamView();
    player.wait(0.5);
    player.tap("btn_close");
    alert::createExamView();
    player.wait(3);
    CHECK(player.sees("今日还有5题"));
    player.net().latency = 0;
    player.tap("btn_y_1.", 2);
    player.wait(2);
    CHECK_FALSE(player.sees("今日还有"));
    alert::createExamView();
    player.wait(1);
    CHECK(player.sees("今日还有4题"));
}

TEST_CASE("a slow frame does not send the tutorial's hand astray") {
    Player player;
    const Value smithy{{"build_id", 9}};
    GUIDE_DATA.set("equip_forge", Value{{"parm", smithy}});
    Loop::get().events.dispatch(eventSys::HOMEMAP_GUIDE_UPDATE);
    player.wait(3);  // the city moves
    const Node* building = gqvLayerManager().topLayer()->getTaskButton(taskSys::HomeMapCtrl_BUILD_ID, smithy);
    const Vec2 middle = qvGuideManager::getRect(building).middle();
    Stage::get().touchBegan(1, middle);
    player.wait(0.05);
    Stage::get().touchEnded(1, middle);
    player.wait(10.9);  // begins with a frame of one second
    player.tap("btn_jz_9");
    player.wait(1);
    CHECK(gqvSceneManager().getCureSceneName() == "BlackSmithScene");
}

TEST_CASE("a link in a dialog leads away at once") {
    Player player;
    gqvAlertManager().createAlert(Value{{"content", R"(去[do={"action":2,"url":93}]兵营[/do]看看)"}});
    player.tap("兵营");
    player.wait(1);
    CHECK(gqvSceneManager().getCureSceneName() == "RecruitArmyScene");
}

TEST_CASE("every question can be closed, however many answers it has or lacks") {
    Player player;
    Value choices = Value::list();
    for (int i = 0; i < 12; ++i) choices.push({{"title", "走"}, {"name", "走"}, {"type", 4}});
    const struct {
        Value message;
        const char* way;  // out
    } cases[] = {
        {Value{{"type", 10}, {"title", "去哪里"}}, "确定"},
        {Value{{"type", 3}, {"title", "去哪里"}, {"button", choices}}, "btn_close"},
        {Value{{"type", 12}, {"content", "去哪里"}, {"button", choices}}, "btn_close"}};
    for (const auto& [message, way] : cases) {
        gqvAlertManager().createAlert(message);
        player.wait(0.5);
        CHECK(player.sees("去哪里"));
        player.tap(way);
        CHECK_FALSE(player.sees("去哪里"));
    }
}
