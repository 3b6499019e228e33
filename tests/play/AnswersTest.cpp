// Answers that get lost, come late or overtake each other: nobody loses what he has begun, pays twice, or is shown for
// long what is no longer so.
#include <doctest/doctest.h>

#include <cmath>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/world/worldSys.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/main.h"
#include "play/LineupPage.h"
#include "play/Shots.h"
#include "practice/server/DirectNet.h"
#include "practice/server/items/Goods.h"

using namespace qv;
using namespace qv::lineupPage;

namespace {

constexpr std::string_view kGift = "/gift";

// The lord has so many gems now.
Handler gems(int number) {
    return [number](Call& call) {
        call.lord["userdata"].set("v_money3", number);
        return Value::record();
    };
}

}  // namespace

TEST_CASE("what has been begun and not saved outlives a lost answer, also one that nobody has asked for") {
    const struct {
        const char* way;  // to a screen, as Shots.h names it
        Journey begin;
        const char* begun;  // can be read, or seen, as long as it has not been sent
    } kPages[] = {
        {"LineupTeamCtrl", [](Player& player) { player.drag(kFirst, kFourth); }, kSave},
        {"HeroFunctionCtrl_spread", [](Player&) {}, "确认"},
        {"HeroFunctionCtrl_level", [](Player& player) { player.tap("自动选择"); }, "2250"},
        {"UnionCreate_found",
         [](Player& player) {
             player.fillIn("公会名称（", "晨星");
             player.press(EditKey::Return);
         },
         "晨星"},
        {"SendEmail",
         [](Player& player) {
             player.fillIn("请输入内容", "明日一早出城");
             player.press(EditKey::Return);
         },
         "明日一早出城"},
    };
    for (const auto& [way, begin, begun] : kPages)
        walkTo(way, [&, way = way, begin = begin, begun = begun](Player& player) {
            CAPTURE(std::string(way));
            begin(player);
            CHECK_MESSAGE(player.sees(begun), player.screen());
            for (const int owned : {4321, 1234}) {
                player.server().on(kGift, gems(owned));
                player.server().trouble(kGift, Trouble::Junk);
                gqvHttpRequestManager().send(0, kGift, Value{{"owned", owned}}, {}, {}, {.silent = owned == 4321});
                player.wait(4);
                CHECK(USER_DATA["v_money3"].is(owned));
            }
            CHECK_MESSAGE(player.sees(begun), player.screen());
        });
}

TEST_CASE("what an overtaken answer puts back is put right, without asking for ever") {
    Player player;
    player.server().on(kGift, gems(4321));
    player.net().latency = 2;
    gqvHttpRequestManager().send(0, serverApi::main_index, {});
    player.net().latency = 0.05;
    SUBCASE("by an answer") { gqvHttpRequestManager().send(0, kGift, {}); }
    SUBCASE("by news") { player.server().happen(player.server().lastLord(), gems(4321)); }
    player.wait(1);
    CHECK(USER_DATA["v_money3"].is(4321));
    player.wait(3);
    CHECK(USER_DATA["v_money3"].is(4321));
    const Value battle{{"queue_info", Value{{"id", 7}}}, {"userdata", Value{{"v_money3", 300}}}};
    worldSys::get().updateQueue(Value{{"fight", battle}});  // counts after it has been seen
    player.wait(7);
    CHECK(USER_DATA["v_money3"].is(4321));

    int asked = 0;
    player.server().on(serverApi::main_index, [&asked](Call& call) {
        ++asked;
        return gems(call.lord["userdata"]["v_money3"].integer())(call);
    });
    player.net().latency = 2;
    for (int second = 0; second < 60; ++second) {  // each answer is overtaken
        player.server().happen(player.server().lastLord(), gems(second));
        if (second == 0) gqvHttpRequestManager().send(0, kGift, {});
        player.wait(1);
    }
    CHECK(asked > 0);
    CHECK(asked <= 20);
}

TEST_CASE("a server that cannot repeat its answer is asked for what that one had told") {
    Player player;
    player.server().on(kGift, [given = false](Call& call) mutable {
        return std::exchange(given, true) ? refuse("奖励已经领过了") : gems(4321)(call);
    });
    player.server().trouble(kGift, Trouble::Cut);
    gqvHttpRequestManager().send(0, kGift, {});
    REQUIRE(player.waitFor("是否重新连接"));
    for (int other = 0; other < 20; ++other)  // it remembers no more
        gqvHttpRequestManager().send(0, serverApi::up_hero_remind, Value{{"other", other}});
    player.wait(1);
    player.tap("确定");
    player.wait(2);
    CHECK(USER_DATA["v_money3"].is(4321));
}

TEST_CASE("a window of which nothing can be read closes") {
    Player player;
    player.server().trouble(serverApi::army_cure_panel, Trouble::Junk);
    pushScreen("HospitalPopCtrl");
    player.wait(3);
    CHECK(gqvLayerManager().topLayer()->name() == "HomeMapCtrl");
}

TEST_CASE("late answers put no clock back, and what was begun with one of them ends in time") {
    const auto late = [](Player& player, const std::function<void()>& ask) {
        player.net().latency = 15;
        ask();
        player.net().latency = 0.05;
        player.wait(20);
    };
    walkTo("BlackSmithCtrl_forge", [&](Player& player) {
        late(player, [] { gqvHttpRequestManager().send(0, serverApi::main_index, {}); });
        CHECK(std::abs(player.server().now() - qvdisplay::serverTime()) <= 1);

        const auto left = [] { return QUEUE_DATA["3"].at(0)["time"].num(); };
        late(player, [&] { player.tap("锻 造"); });
        const double counted = left();
        REQUIRE(counted > 0);
        gqvHttpRequestManager().send(0, serverApi::main_index, {});
        player.wait(0.2);
        CHECK(std::abs(counted - left()) <= 1);

        USER_DATA.set("timeValue", USER_DATA["timeValue"].num() + 3600);  // the server's clock was wrong
        gqvHttpRequestManager().send(0, serverApi::main_index, {});
        player.wait(0.2);
        CHECK(std::abs(player.server().now() - qvdisplay::serverTime()) <= 2);
    });
}
