// Raising soldiers in the barracks and healing them in the infirmary.
#include <doctest/doctest.h>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"
#include "constant/serverApi/army.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/OnTheMap.h"
#include "play/Wounded.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/control/Control.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/worldmap/Marches.h"

using namespace qv;

namespace {

void openBarracks(Player& player) {
    gqvSceneManager().replaceSceneWithName("RecruitArmyScene");
    player.wait(1);
}

}  // namespace

TEST_CASE("recruits are paid for, trained, and counted without leaving the barracks") {
    Player player;
    openBarracks(player);
    CHECK(player.sees("普通 60"));
    player.tap("招募");
    player.wait(0.5);
    CHECK(player.sees("/600"));  // as many as can be trained at once
    player.tap("btn_jian");
    CHECK(player.sees("/576"));
    player.net().delays = [] { return 1.0; };
    player.tap("招募");
    player.tap("btn_jian");
    player.tap("招募");  // before the first answer: no second order
    player.wait(2);
    player.net().delays = {};
    CHECK(player.sees("01:3"));  // it runs
    CHECK(player.waitFor("普通 83", 100));
    CHECK(player.waitFor("空闲中"));
}

TEST_CASE("all recruits are counted when several orders have ended in one answer") {
    Player player;
    openBarracks(player);
    for (int i = 0; i < 2; ++i) {
        player.tap("招募");
        player.wait(0.5);
        player.tap("招募");
        player.wait(1);
    }
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "skip 900"); });
    player.wait(2);
    const auto counted = [&player] {
        const std::string all = player.screen(), from = all.substr(all.find("普通"));
        return from.substr(0, from.find('\n'));
    };
    const std::string here = counted();
    openBarracks(player);
    CHECK(here == counted());
    CHECK(here != "普通 60");
}

TEST_CASE("barracks that rise while they are open train better soldiers at once") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["homemap"]["1"].set("level", 4);
        return obey(call, "level 2 8");
    });
    pushScreen("BuidingUpgradeCtrl", Value{{"building", {{"build_id", 1}}}, {"queueType", "1"}});
    player.wait(0.5);
    player.tap("升级");
    player.tap(Vec2{20, 20});  // past the lord's new level
    openBarracks(player);
    REQUIRE(player.sees("兵营5级开启"));
    REQUIRE(player.waitFor("兵营升到了5级", 300));
    player.wait(1);
    CHECK_FALSE(player.sees("兵营5级开启"));
}

TEST_CASE("soldiers on a march are named in the barracks, need no substitutes, and are counted as they come home") {
    Player player;
    const Value lord = player.server().lastLord();
    constexpr int kSpearmen = 101;
    const int all = troopsHeld(lord, kSpearmen);
    player.server().happen(lord, [&](Call& call) {
        sendMarch(call, kHunting, nearest(call, LandKind::Monster), {Band{heroesOf(lord).front(), {{kSpearmen, all}}}});
        return Value();
    });
    openBarracks(player);
    CHECK(player.sees("普通 0"));
    CHECK(player.sees("在外 " + std::to_string(all)));
    player.tap("招募");
    player.wait(0.5);
    CHECK(player.sees("选择招募数量"));
    for (int i = 0; i < 900 && player.sees("在外"); ++i) player.wait(1);
    player.tap("btn_close");
    CHECK_FALSE(player.sees("普通 0"));
    CHECK(player.sees("普通 " + std::to_string(troopsHeld(lord, kSpearmen))));
}

TEST_CASE("recruits who find no place wait in line, and can be sent home") {
    Player player;
    openBarracks(player);
    for (int order = 0; order < 3; ++order) {
        player.tap("招募");
        player.tap("招募");
    }
    CHECK(player.sees("排队"));
    executeAction(jump(gameSys::kJump_Action_102, {}));
    REQUIRE(player.waitFor("2/4"));
    pressOn(player, findOnScreen(Stage::get(), "btn_min.png", Reach::Touchable).at(0).middle);  // means the first one
    CHECK(player.waitFor("1/4"));
    player.tap("btn_min.png");
    CHECK(player.waitFor("0/4"));
}

TEST_CASE("what a lord cannot pay is marked and refused, leaves the choice as it was, and leads to more") {
    Player player;
    openBarracks(player);
    player.tap("招募");
    player.server().happen(player.server().lastLord(), [](Call& call) {
        addMoney(call.lord, moneySys::kFood, -1e6);
        return Value();
    });
    player.wait(1.5);
    CHECK(player.sees("failed.png"));
    player.tap("招募");
    CHECK(player.sees("粮食不足"));
    CHECK(player.sees("选择招募数量"));
    player.tap("补 充");
    CHECK(player.waitFor("粮食补给"));
}

TEST_CASE("classes that nobody can serve in yet have no button, and a refused list leaves the way back") {
    Player player;
    SUBCASE("locked kinds") {
        openBarracks(player);
        player.tap("剑士");
        CHECK(player.sees("需要兵营5级"));
        CHECK_FALSE(player.sees("btn_y_1"));
        player.tap("弓兵招募");
        CHECK(player.sees("普通 40"));
    }
    SUBCASE("no list") {
        player.server().trouble(serverApi::army_recruit_list, refuse("稍后再试"));
        openBarracks(player);
        player.tap("骑兵招募");
        player.tap("btn_back");
        CHECK(player.waitFor("ico_zhan_0"));
    }
}

TEST_CASE("the tutorial chooses its soldier and his number, and then leads to the queue") {
    Player player;
    GUIDE_DATA.set(
        "recruit_army",
        Value{
            {"parm", {{"card_id", 301}, {"num", 5}}}, {"content4", "轻骑兵跑得最快"}, {"content5", "等不及？用沙漏"}});
    openBarracks(player);
    CHECK(player.sees("轻骑兵跑得最快"));
    player.tap("招募");
    player.tap("招募");
    CHECK(player.sees("等不及？用沙漏"));
    const Value recruits = player.server().lastLord()["queue"]["2"].at(0);
    CHECK(recruits["cid"].is(301));
    CHECK(recruits["num"].is(5));
}

TEST_CASE("whoever chooses others than the tutorial wants keeps them") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"recruit_army": {"parm": {"force": 0, "card_id": 301, "num": 5}}})").value();
    openBarracks(player);
    player.tap("长矛兵");
    player.wait(10);  // the hand would have come back
    CHECK_FALSE(player.sees("toguild.png"));
    player.tap("招募");
    CHECK(player.sees("选择招募数量"));
    CHECK(player.sees("长矛兵"));
    CHECK_FALSE(player.sees("轻骑兵"));
    CHECK_FALSE(player.sees("toguild.png"));
}

TEST_CASE("the wounded are healed in time, and the list and the page behind it follow") {
    Player player;
    wound(player, {{"101", 20}, {"201", 6}});
    gqvSceneManager().replaceSceneWithName("HospitalScene");
    player.wait(1);
    CHECK(player.sees("x20"));
    player.tap("home_btn_25");
    CHECK(player.sees("26/200"));
    player.tap("全部");
    CHECK(player.sees("01:16"));
    player.tap("btn_jian");
    CHECK(player.sees("01:13"));
    const Value lord = player.server().lastLord();
    const double mithril = moneyOf(lord, moneySys::kMithril);
    player.tap("治疗");
    CHECK(moneyOf(lord, moneySys::kMithril) == mithril - 25);  // one for each man, also for one alone
    CHECK(player.sees("正在治疗"));
    CHECK_FALSE(player.sees("x20"));
    SUBCASE("to the end") {
        player.wait(80);
        CHECK_FALSE(player.sees("正在治疗"));
        CHECK(player.sees("1/200"));
        CHECK(player.server().lastLord()["troops"]["201"].is(46));
    }
    SUBCASE("broken off") {
        player.tap("取消");
        CHECK(player.sees("正在治疗"));  // half of the mithril would be lost
        player.tap("确定");
        CHECK_FALSE(player.sees("正在治疗"));
        CHECK(player.sees("26/200"));
    }
}

TEST_CASE("beds are empty on the page too when the list was closed before its answer came") {
    Player player;
    wound(player, {{"101", 20}});
    gqvSceneManager().replaceSceneWithName("HospitalScene");
    player.wait(1);
    player.tap("home_btn_25");
    player.tap("全部");
    SUBCASE("of a treatment") {
        player.net().latency = 1.5;
        player.tap("治疗");
    }
    SUBCASE("of healing at once") {
        player.tap("立即治疗");
        player.net().latency = 1.5;
        player.tap("确定");
        player.tap("btn_close");  // of the question
    }
    player.tap("btn_close");
    player.wait(5);
    CHECK_FALSE(player.sees("x20"));
}

TEST_CASE("the wounded can be healed at once for the gems that were named, or sent away") {
    Player player;
    wound(player, {{"101", 20}});
    pushScreen("HospitalPopCtrl");
    player.wait(1);
    const double gems = USER_DATA["v_money3"].num();
    SUBCASE("healed") {
        player.tap("全部");
        player.tap("立即治疗");
        CHECK(player.sees("治好20名伤兵"));
        player.tap("确定");
        CHECK(player.sees("病床都空着"));
        CHECK(USER_DATA["v_money3"].num() == gems - 4);
    }
    SUBCASE("sent away") {
        player.tap("btn_min");
        player.tap("btn_jia.png", 2);
        player.tap("遣散");
        CHECK(player.sees("这2名长矛兵不再回来"));
        player.tap("确定");
        CHECK(player.sees("18/200"));
        CHECK_FALSE(player.sees("遣散"));
    }
}

TEST_CASE("the wounded can be healed from the map too") {
    Player player;
    wound(player, {{"101", 20}});
    onTheMap::open(player);
    player.tap("home_btn_52");
    player.tap("治疗");  // nobody is chosen, and no price named: all?
    player.tap("确定");
    CHECK(player.sees("正在治疗"));
}

TEST_CASE("soldiers on the march still belong to the army") {
    Player player;
    onTheMap::open(player);
    onTheMap::stayInCamp(player);
    pushScreen("AramyInfoCtrl");
    CHECK(player.waitFor("128"));
    CHECK(player.sees("3/60"));
}

TEST_CASE("the city's buildings lead to what is done in them") {
    struct Way {
        const char *building, *enter, *page;
    };
    constexpr Way kWays[] = {
        {"1_1.png", "btn_jz_1.png", "RecruitArmyCtrl"},
        {"1_3.png", "btn_jz_3.png", "WallCtrl"},
        {"1_8.png", "btn_jz_8.png", "ResearchCtrl"},
        {"1_11.png", "btn_jz_11.png", "HospitalCtrl"}};
    for (const Way& way : kWays) {
        Player player;
        player.tap(way.building);
        player.tap(way.enter);
        CHECK(gqvLayerManager().getTopPage()->name() == way.page);
    }
}
