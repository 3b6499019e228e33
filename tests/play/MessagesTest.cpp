// What the server says and gives, and where it leads.
#include <doctest/doctest.h>

#include "app/constant/serverApi.h"
#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "play/Player.h"
#include "practice/server/Control.h"
#include "practice/server/Deeds.h"
#include "practice/server/Server.h"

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
    player.wait(0.5);
    CHECK(player.sees("添砖加瓦"));
    player.tap("box_1_1.png");
    player.wait(0.5);
    CHECK(player.sees("活跃达到20可领取"));
    player.tap("领取");
    player.wait(0.5);
    CHECK(player.sees("text_gxhd"));
    player.tap(Vec2{568, 60});
    CHECK_FALSE(player.sees("text_gxhd"));
    CHECK(player.sees("box_1_2.png"));
    player.tap("box_1_2.png");
    player.wait(0.5);
    CHECK(player.sees("已领取"));
}

TEST_CASE("a tap on an award closes the view and leaves the tip of what was tapped") {
    Player player;
    show(player, "award_many");
    gqvHttpRequestManager().send(0, serverApi::main_task_list, {});
    player.wait(0.5);
    player.tap("card_99_3");
    CHECK_FALSE(player.sees("text_gxhd"));
    CHECK(player.sees("晶石"));
    player.tap(Vec2{20, 300});
    CHECK_FALSE(player.sees("晶石"));
}

TEST_CASE("a task of the day leads to where it is done") {
    Player player;
    player.tap(kTasks);
    player.wait(0.5);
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
    show(player, "warning");
    CHECK(player.sees("zc_tb_00"));
    player.tap("btn_zc_tz");
    player.wait(0.5);
    CHECK(player.sees("攻击部队于"));
    CHECK_FALSE(player.sees("旗号不明"));
    player.tap("霜牙");
    CHECK(player.sees("旗号不明"));
    player.tap("关闭提示");
    player.wait(0.5);
    CHECK_FALSE(player.sees("霜牙"));
    CHECK_FALSE(player.sees("zc_tb_00"));
    CHECK(player.sees("btn_zc_tz"));
    show(player, "peace");
    CHECK_FALSE(player.sees("btn_zc_tz"));
}

TEST_CASE("shared awards that cannot be fetched hold nobody up") {
    Player player;
    player.server().trouble(serverApi::room_zhanxing_info,
                            *Value::parse(R"({"ok": 0, "msg": {"type": 1, "content": "已经过期"}})"));
    player.server().happen(player.server().lastLord(), [](Call&) {
        return *Value::parse(R"({"c_action": {"action": 2, "url": 201, "parm": {}}})");
    });
    gqvHttpRequestManager().send(0, serverApi::main_task_list, {});
    player.wait(1);
    player.tap(kTasks);
    player.wait(0.5);
    CHECK(player.sees("每日必做"));
}

TEST_CASE("a forced step of the tutorial survives a lost network and a restart") {
    Player player({.tutorial = true});
    const auto openCastle = [&] {
        player.tap("前往");
        player.wait(1);
        player.tap(Vec2{390, 330});
        player.tap("升级");
        player.wait(0.5);
    };
    CHECK(player.sees("把城堡扩建起来"));
    openCastle();
    player.comeBack();
    player.waitFor("把城堡扩建起来");
    player.tap("home_btn_5.png");
    CHECK_FALSE(player.sees("暂未开放"));  // nothing else can be done

    player.server().trouble("*", Trouble::Status500);
    openCastle();
    CHECK(player.waitFor("请重新尝试"));
    player.tap("确定");
    player.wait(1);
    player.tap(Vec2{568, 100});  // the story has been read
    player.tap("升级");
    player.wait(1);
    CHECK(QUEUE_DATA["1"]["2_0"].present());
}
