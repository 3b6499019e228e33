// What goes on between the server's answers.
#include <doctest/doctest.h>

#include "app/economy/qvGlobalManager.h"
#include "app/parts/QueueButton.h"
#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/server/ReplyTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/world/worldSys.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/world.h"
#include "engine/Label.h"
#include "kit/qvTimeManager.h"
#include "play/Player.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {
void merge(std::string_view json) { updateGlobalData(*Value::parse(json)); }
}  // namespace

TEST_CASE("a countdown shows its seconds, ends one tick after zero, and loops or goes") {
    Player game(Player::At::EmptyScene);
    std::string seen;
    const auto show = [&](const std::string& text, int left) { seen += text + "/" + std::to_string(left) + " "; };
    gqvTimeManager().add("once", {.countdownTime = 2, .perCallback = show, .endCallback = [&] { seen += "end "; }});
    game.wait(5);
    CHECK(seen == "00:02/2 00:01/1 00:00/0 00:00/0 end ");
    CHECK(gqvTimeManager().getCountTimeByKey("once") == 0);

    int ends = 0;
    gqvTimeManager().add("loop", {.countdownTime = 1, .endCallback = [&] { ++ends; }, .loop = true, .totalTime = 3});
    gqvTimeManager().add("loop", {.countdownTime = 0, .endCallback = [] {}});  // changes nothing
    game.wait(10.5);
    CHECK(ends == 3);  // after 2, 6 and 10 seconds
}

TEST_CASE("the first of a queue counts down, all builds do, and each end is reported once") {
    Player game(Player::At::EmptyScene);
    std::string finished;
    game.server().on(serverApi::building_queue_finish, [&](const Call& call) {
        finished += call.parm["id"].text() + " ";
        return Value::record({{"ok", 1}});
    });
    merge(R"({"userdata":{"queue_num_1":2,"queue_num_2":1},
              "queue":{"1":{"a":{"id":"a","time":3},"b":{"id":"b","time":5}},"2":[{"id":7,"time":9},{"id":8,"time":4}]}})");
    CHECK(gqvGlobalManager().getFreeQueueNumberByType("2") == 0);
    CHECK(gqvGlobalManager().getQueueingNumberByType("2") == 1);
    CHECK(gqvGlobalManager().getQueueDataByTypeAndId(2, "8")["time"].is(4));
    const QueueButton recruits({}, "2", [] {});
    CHECK(recruits.getButtonLabel().text() == "00:04");
    game.wait(10);
    CHECK(finished == "a 8 b ");
    CHECK(QUEUE_DATA["2"].at(0)["time"].is(9));
}

TEST_CASE("goods grow to the store's limit and shrink to nothing") {
    Player game(Player::At::EmptyScene);
    merge(R"({"userdata":{"r_money5":{"value":10,"max":12,"spd":3600},"r_money6":{"value":99,"max":50,"spd":3600},
                          "r_money7":{"value":3.5,"max":50,"spd":-3600}}})");
    CHECK(gqvGlobalManager().getResValueByCid(7) == 2);  // news are followed by a step at once
    game.wait(5);
    CHECK(gqvGlobalManager().getResValueByCid(5) == 12);
    CHECK(gqvGlobalManager().getResValueByCid(6) == 99);
    CHECK(gqvGlobalManager().getResValueByCid(7) == 0);
}

TEST_CASE("an action point comes in its time, whatever news come meanwhile") {
    Player game(Player::At::EmptyScene);
    const char* points = "ap1";
    SUBCASE("for fights at home") {}
    SUBCASE("for marches") { points = "ap2"; }
    const std::string each = R"({"value":5,"max":7,"remain":10,"retime":30})";
    merge(R"({"userdata":{"ap1":)" + each + R"(,"ap2":)" + each + "}}");
    for (int i = 0; i < 4; ++i) {
        game.wait(5);
        merge(R"({"userdata":{"gold":1}})");
    }
    CHECK(USER_DATA[points]["value"].is(5));
    game.wait(1.5);
    CHECK(USER_DATA[points]["value"].is(6));
    game.wait(31);
    CHECK(USER_DATA[points]["value"].is(7));
    game.wait(40);
    CHECK(USER_DATA[points]["value"].is(7));
}

TEST_CASE("marches that arrive are reported once, and a battle shows for five seconds before its result counts") {
    Player game(Player::At::EmptyScene);
    std::string arrived;
    game.server().on(serverApi::world_arrived_team, [&](const Call& call) {
        arrived += call.parm["queue_id"].text() + "/" + call.parm["status"].text() + " ";
        return Value::record({{"ok", 1}});
    });
    const Value march = Value::record(
        {{"id", 7},
         {"type", 3},
         {"status", 1},
         {"begintime", qvdisplay::serverTime()},
         {"time", qvdisplay::serverTime() + 3}});
    worldSys::get().updateQueue(
        Value::record({{"queue", Value::record({{"7", march}, {"8", Value::record({{"id", 8}, {"status", 6}})}})}}));
    game.wait(8);
    CHECK(arrived == "7/1 ");
    CHECK(worldSys::get().world_queue().keys() == std::vector<std::string>{"7"});

    merge(R"({"world":{"fight":{"id":7,"queue_info":{"id":7,"status":4},"userdata":{"trophies":3}}}})");
    CHECK(worldSys::get().world_queue()["7"]["status_show"].text() == "战争中");
    game.wait(4);
    CHECK_FALSE(USER_DATA["trophies"].present());
    game.wait(3);
    CHECK(USER_DATA["trophies"].is(3));
    CHECK(worldSys::get().world_queue()["7"]["status"].is(4));
}

TEST_CASE("a building under way is finished by itself when its time has run out") {
    Player player;
    const double level = HOMEMAP_DATA["2"]["level"].num();
    int finished = 0;
    Loop::get().events.on(eventSys::NAME_QUEUE_FINISH_DATA, [&](const Value&) { ++finished; });
    gqvHttpRequestManager().send(0, "/building/start", Value::record({{"build_id", 2}, {"pos", 0}}));
    player.wait(1);
    const double time = QUEUE_DATA["1"]["2_0"]["time"].num();
    REQUIRE(time > 5);
    player.wait(time - 3);
    CHECK(HOMEMAP_DATA["2"]["level"].is(level));
    player.wait(5);
    CHECK(HOMEMAP_DATA["2"]["level"].is(level + 1));
    CHECK(QUEUE_DATA["1"].size() == 0);
    CHECK(finished == 1);
}
