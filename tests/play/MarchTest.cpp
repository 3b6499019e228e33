// Armies that march over the world map, from the tap on a place until they are home again.
#include <doctest/doctest.h>

#include "app/controller/world/march/MarchLayer.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "constant/mapScreen.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/world.h"
#include "play/AtOnce.h"
#include "play/Mates.h"
#include "play/OnScreen.h"
#include "play/Raided.h"
#include "play/Wounded.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Lands.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Rallies.h"

using namespace qv;

namespace {

struct Marshal : Player {
    enum class In { NoGuild, Guild };
    explicit Marshal(In in = In::NoGuild) {
        if (in == In::Guild) {
            gqvHttpRequestManager().send(0, serverApi::guild_join_guild, Value{{"gid", 1}});
            wait(2);
            tap("btn_back");
            wait(2);
        }
        onTheMap::open(*this);
    }

    void setOut(std::string_view order) {
        tap("快速选择");
        wait(0.5);
        tap(order);
        wait(1);
    }
    bool allHome() const { return worldSys::get().world_queue().size() == 0; }
};

// Another lord of the same server sends soldiers; gives the march.
Value sendFrom(Player& player, const Value& lord, int type, SIdx place) {
    constexpr int kSoldiers = 400;
    Value march;
    player.server().happen(lord, [&](Call& call) {
        const Value hero = addHero(call, heroKinds(false).front());
        const int kind = troopsLed(call.lord, heroKind(hero["cid"].integer()).heroClass).front();
        addTroops(call.lord, kind, kSoldiers);
        march = sendMarch(call, type, place.v, {Band{hero, {{kind, kSoldiers}}}});
        return Value();
    });
    return march;
}

std::string titleOfBattle(const Value& lord) {
    for (const Value& letter : lord["mail"].rows())
        if (letter["fought"].present()) return letter["title"].text();
    return {};
}

}  // namespace

TEST_CASE("a rally is seen in the guild's list, sets out with those who came, fights and comes home") {
    Marshal player(Marshal::In::Guild);
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("集结");
    player.tap("10分钟");
    player.tap("确 定");
    CHECK(player.sees("集结时间"));
    player.setOut("集结");
    CHECK(player.sees("集结等待"));

    player.tap("home_btn_45");
    REQUIRE(player.waitFor("由你发起"));
    player.tap("btn_nextpage");
    REQUIRE(player.waitFor("集结详情"));
    CHECK(player.sees("1/6"));
    player.wait(120);
    player.tap("btn_close");
    player.tap("btn_close");
    player.wait(0.5);
    REQUIRE(player.waitFor("集结行军", 600));
    REQUIRE(player.waitFor("战争中", 600));
    REQUIRE(player.waitFor("集结返回", 10));
    player.wait(600);
    CHECK(player.allHome());
}

TEST_CASE("a scout comes back unseen, and his report tells who defends the city") {
    Marshal player;
    const SIdx city = onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("侦察");
    player.tap("侦 察");
    player.wait(1);
    CHECK(player.sees("侦察行军"));
    REQUIRE(player.waitFor("侦察返回", 300));
    player.tap("home_btn_12");
    REQUIRE(player.waitFor("城中可夺"));
    player.drag({700, 150}, {700, 560});
    CHECK(player.sees("守城的阵容"));
    player.wait(300);
    CHECK(player.allHome());

    player.drag({700, 480}, {700, 100});
    onTheMap::page().goHome(WorldMap::Pace::AtOnce);
    const GridXY home = onTheMap::page().getMap().getMapPosition();
    const GridXY there = onTheMap::page().getMap().geometry().sIdxToSxy(city);
    player.tap(std::to_string(there.x) + ":" + std::to_string(there.y));
    player.wait(2);
    CHECK_FALSE(player.sees("守城的阵容"));
    CHECK_FALSE(onTheMap::page().getMap().getMapPosition() == home);
}

TEST_CASE("an army that has set out is on the map though the player heard nothing of it") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("侦察");
    player.wait(1);
    player.server().trouble("*", Trouble::Cut);
    player.tap("侦 察");
    REQUIRE(player.waitFor("是否重新连接"));
    player.tap("取消");
    CHECK(player.waitFor("侦察行军"));
    CHECK(player.server().lastLord()["marches"].size() == 1);
}

TEST_CASE("a raid on a city is reported, and its battle can be seen again as it went") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("攻击");
    player.setOut("出征");
    REQUIRE(player.waitFor("战争中", 300));
    REQUIRE(player.waitFor("战争返回", 10));
    player.drag({700, 400}, {300, 200}, 0.3);
    player.wait(2);
    player.tap("home_btn_12");
    REQUIRE(player.waitFor("伤兵"));
    const bool won = player.sees("大获全胜");
    const auto watch = [&](bool cannotLeave = false) {
        player.tap("观 战");
        REQUIRE(player.waitFor("vs_1", 20));
        if (cannotLeave) {
            player.wait(1);
            player.tap("btn_bag_zt");
            player.server().trouble(serverApi::world_init_map, refuse("稍后再试"));
            player.tap("btn_fight_tc");
            player.tap("确定");
            player.wait(1);
            REQUIRE(gqvSceneManager().getCureSceneName() == "FightingScene");
            player.tap("btn_fight_jx");  // and sees it to its end
        }
        REQUIRE(player.waitFor(won ? "t_win" : "t_lose", 150));
        player.wait(2);
        player.tap("btn_back");
        player.wait(3);
    };
    const GridXY seen = onTheMap::page().getMap().getMapPosition();
    watch(true);
    CHECK(gqvSceneManager().getCureSceneName() == "WorldScene");
    CHECK(player.sees("伤兵"));  // the letter is open again, over the same part of the map
    const GridXY now = onTheMap::page().getMap().getMapPosition();
    CHECK(now.x == seen.x);
    CHECK(now.y == seen.y);
    player.tap("btn_close");
    player.wait(300);
    CHECK(player.allHome());

    player.tap("btn_back");
    player.wait(3);
    const auto arrive = [&](int letters) {
        player.server().happen(player.server().lastLord(), [&](Call& call) {
            for (int i = 0; i < letters; ++i) put(call, Value{{"tab", kReports}, {"title", "又一份"}});
            return Value();
        });
    };
    arrive(20);
    player.tap("home_btn_12");
    player.tap("报告");
    for (int i = 0; i < 10; ++i) player.drag({300, 120}, {300, 500}, 0.2);
    player.tap(titleOfBattle(player.server().lastLord()));
    REQUIRE(player.waitFor("伤兵"));
    player.wait(0.5);
    arrive(3);
    watch();
    CHECK(gqvSceneManager().getCureSceneName() == "HomeScene");  // where he opened the letter
    CHECK(player.sees("伤兵"));
    CHECK(player.sees(titleOfBattle(player.server().lastLord())));  // in the list, too, far below the newest
}

TEST_CASE("the lord of a raided city sees from his side how it was fought, and whether he held it") {
    Player player;
    bool weak = true;
    SUBCASE("against a weak army") {}
    SUBCASE("against a strong one") { weak = false; }
    const bool held = beRaided(player, weak ? 1 : 90);
    player.tap("home_btn_12");
    player.tap("报告");
    CHECK(held == weak);
    CHECK(player.sees(held ? "城墙守住了" : "城门被撞开了"));
    player.tap("观 战");
    REQUIRE(player.waitFor(held ? "t_win" : "t_lose", 170));
}

TEST_CASE("who is at peace is asked before he attacks another lord of this world") {
    Marshal player;
    Value host = player.server().createLord("neighbour", "北地狼", 1, 111), lord = player.server().lastLord();
    Call call = player.server().callOf(host);
    const SIdx city{homeOf(call, {host, 0})};
    host.set("homemap", Value{{"21", {{"is_open", 1}}}});
    lord.set("peace", player.server().now() + 3600);
    onTheMap::page().setMapPosition(city);
    player.wait(1);
    player.tap(Vec2{568, Stage::get().view().h / 2});
    player.wait(1);
    player.tap("攻击");
    REQUIRE(player.sees("保护就结束了"));
    player.tap("确定");
    player.setOut("出征");
    CHECK(player.waitFor("战争行军"));
    CHECK_FALSE(lord["peace"].present());
}

TEST_CASE("the guild's beast is attacked from the map and keeps its wounds") {
    Marshal player(Marshal::In::Guild);
    const SIdx place = onTheMap::summonBoss(player);
    REQUIRE(place.v > 0);
    onTheMap::tapPlace(player, TILED_TYPE_GHBoss);
    player.tap("攻击");
    CHECK(player.sees("离开倒计时"));
    player.tap("攻 击");
    player.setOut("出征");
    REQUIRE(player.waitFor("战争中", 300));
    REQUIRE(player.waitFor("战争返回", 10));
    const Value boss = onTheMap::page().mapData().at(place);
    CHECK(boss["blood"].num() > 0);
    CHECK(boss["blood"].num() < 100);
    player.wait(300);
    CHECK(player.allHome());
}

TEST_CASE("who taps again while the army's page is on its way gets it all the same") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.wait(1);
    player.net().latency = 1.5;
    const Vec2 gather = findOnScreen(Stage::get(), "采集", Reach::Touchable).at(0).middle;
    pressAgain(player, gather, 4);
    CHECK(player.waitFor("快速选择", 5));
}

TEST_CASE(
    "who presses on sees what can be done at a camp, and the army that is chosen for him, with the first answer") {
    Marshal player;
    SUBCASE("a camp") {
        onTheMap::goTo(player, TILED_TYPE_Zhaomu);
        player.net().latency = 1.2;
        pressAgain(player, {568, 320}, 3, 0.6);
        CHECK(player.sees("驻扎"));
    }
    SUBCASE("an army") {
        onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
        player.tap("攻 击");
        player.wait(1);
        player.net().latency = 1.2;
        pressAgain(player, findOnScreen(Stage::get(), "快速选择", Reach::Touchable).at(0).middle, 3, 0.5);
        CHECK(player.sees("全部清除"));
    }
}

TEST_CASE("an army on its way can be hurried and called back, from its row and from the map") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.tap("采集");
    player.wait(1);
    player.setOut("采集");
    const auto left = [] {
        const Value marches = worldSys::get().world_queue();
        return getQueueDownTime(marches[marches.keys().front()]);
    };
    constexpr int kHorn = 9012;  // every lord has one, and halves his way with it
    Value lord = player.server().lastLord();
    addMoney(lord, moneySys::kGems, 100);
    const double gems = moneyOf(lord, moneySys::kGems), before = left();
    player.tap("word_bs_41");  // in the row
    player.wait(1);
    player.tap("使 用", 2);
    player.wait(1);
    CHECK(left() <= before / 2);
    CHECK(itemsOf(lord, kHorn) == 0);
    CHECK(moneyOf(lord, moneySys::kGems) == gems);
    CHECK_FALSE(player.sees("行军加速"));
    player.tap("word_bs_41");
    player.wait(1);
    player.tap("购买使用");
    player.tap("确定");
    player.wait(1);
    CHECK(left() <= before / 4);
    CHECK(moneyOf(lord, moneySys::kGems) == gems - 5);
    player.tap("采集行军");
    player.wait(1);
    player.tap("召回");
    player.wait(1);
    CHECK(player.sees("采集返回"));
    CHECK_FALSE(player.sees("召回"));
    player.wait(100);
    CHECK(player.allHome());
}

TEST_CASE("an army that was called back is on its way home, whatever an older answer tells") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.tap("采集");
    player.wait(1);
    player.setOut("采集");
    REQUIRE(player.waitFor("采集中", 100));
    player.net().latency = 2;
    Loop::get().events.dispatch(kToForeground);  // the map asks what he has missed
    player.net().latency = 0.05;
    player.tap("召回");
    CHECK(player.sees("采集返回"));
    player.wait(4);
    CHECK(player.sees("采集返回"));
}

TEST_CASE("a horn that was offered for the way out is not bought when the army is on its way home") {
    Marshal player;
    Value lord = player.server().lastLord();
    lord.set("bag", Value::record());
    const double gems = moneyOf(lord, moneySys::kGems);
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    player.tap("攻 击");
    player.setOut("出征");
    player.tap("word_bs_41");
    player.tap("购买使用", 2);
    REQUIRE(player.waitFor("购买并使用疾行号角"));
    REQUIRE(player.waitFor("战争返回", 300));
    player.tap("确定");
    CHECK(player.sees("这支队伍已经到了"));
    CHECK(moneyOf(lord, moneySys::kGems) == gems);
}

TEST_CASE("what an army's row asks for opens also while the map follows that army and news of others come") {
    Marshal player;
    player.server().on(kHurry, [](Call&) { return reply({{"type", mapScreen::kUserInfo}}); });
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.tap("采集");
    player.wait(1);
    player.setOut("采集");
    player.tap("采集行军");
    player.wait(1);
    const Vec2 button = findOnScreen(Stage::get(), "word_bs_41", Reach::Touchable).at(0).middle;
    Stage::get().touchBegan(1, button);
    worldSys::get().updateQueue(Value{{"marchs", Value::list()}});
    player.wait(0.1);
    Stage::get().touchEnded(1, button);
    CHECK(player.waitFor("个人信息"));
}

TEST_CASE("a monster that has made an end of an army strolls on") {
    Marshal player;
    const SIdx monster = onTheMap::goTo(player, TILED_TYPE_MONSTER);
    MarchLayer& armies = onTheMap::page().getMap().marches();
    const auto tell = [&, now = player.server().now()](int status) {
        const Value march =
            Value::list({777, kHunting, monster.v + 10, monster.v, now, now + 4, status, "晚风", 99, 0, 1, 0, 1});
        armies.otherPersonMoveStart(Value{{"q", march}, {"t", Value::list({Value{{"hero", 1}}})}});
    };
    tell(QUEUE_STATUS_GO);
    player.wait(4.2);
    armies.fight(*armies.find(Value{{"id", 777}}));
    player.wait(2);
    const auto place = [&] { return onTheMap::page().getMap().tiles().getTiled(monster)->position(); };
    const Vec2 fought = place();
    player.wait(8);
    CHECK(place() == fought);
    tell(QUEUE_STATUS_FINISH);
    player.wait(8);
    CHECK_FALSE(place() == fought);
}

TEST_CASE("of armies that lie over each other the uppermost is touched") {
    Marshal player;
    MarchLayer& armies = onTheMap::page().getMap().marches();
    const int home = USER_DATA["world_loc"].integer();
    for (const int id : {777, 778}) {
        const double now = player.server().now();
        const Value march = Value::list({id, kHunting, home + 10, home, now, now + 30, QUEUE_STATUS_GO, "晚风", 99});
        armies.otherPersonMoveStart(Value{{"q", march}, {"t", Value::list({Value{{"hero", 1}}})}});
    }
    player.wait(10);
    const WorldBing* upper = armies.find(Value{{"id", 778}});
    REQUIRE(upper != nullptr);
    CHECK(armies.at(upper->middle()) == upper);
}

TEST_CASE("an army of which the server says nothing any more does not stand on the map for ever") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    player.tap("攻 击");
    player.setOut("出征");
    const Value marches = worldSys::get().world_queue(), march = marches[marches.keys().front()];
    player.server().trouble(serverApi::world_arrived_team, Trouble::NoAnswer, 9);
    player.wait(10);
    CHECK(onTheMap::page().getMap().marches().find(march) != nullptr);
    player.wait(240);
    CHECK(player.allHome());
    CHECK(onTheMap::page().getMap().marches().find(march) == nullptr);
}

TEST_CASE("an army fights in time though its lord has started the game anew and looks elsewhere") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    player.tap("攻 击");
    player.setOut("出征");
    player.comeBack();
    player.wait(200);
    CHECK(player.server().lastLord()["marches"].size() == 0);
}

TEST_CASE("an army sets out only when the generals that were chosen for it have come") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    player.tap("攻 击");
    player.server().trouble(serverApi::worldteam_choose_auto, refuse("稍后再试"));
    player.setOut("出征");
    CHECK(player.sees("请选择英雄"));  // nobody is on his way
    player.wait(5);
    player.net().latency = 1.2;
    for (const char* order : {"快速选择", "出征"}) {
        touchAtOnce(player, findOnScreen(Stage::get(), order, Reach::Touchable).at(0).middle);
        player.wait(0.4);
    }
    CHECK_FALSE(player.waitFor("请选择英雄", 3));
    player.tap("出征");
    player.wait(3);
    CHECK_FALSE(player.allHome());
}

TEST_CASE("an army whose soldiers have fallen while it was put together is refused until it is chosen anew") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    player.tap("攻 击");
    player.tap("快速选择");
    player.wait(0.5);
    const Value lord = player.server().lastLord();
    for (const int kind : troopsOf(1)) addTroops(lord, kind, 7 - troopsHeld(lord, kind));
    player.tap("出征");
    CHECK(player.allHome());
    CHECK(player.sees("请清除后重新选择"));
    player.tap("全部清除");
    player.setOut("出征");
    CHECK_FALSE(player.allHome());
}

TEST_CASE("an army for whose wounded there are no beds leaves only after a question") {
    Marshal player;
    wound(player, {{"101", 195}});
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    player.tap("攻 击");
    CHECK(player.sees("仍要攻打远古树灵吗"));
    CHECK_FALSE(player.sees("快速选择"));
    player.tap("确 定");
    player.setOut("出征");
    CHECK_FALSE(player.allHome());
}

TEST_CASE("another lord's army is seen beside the player's city: it comes, fights, and what it has beaten is gone") {
    Marshal player;
    const SIdx monster = onTheMap::goTo(player, TILED_TYPE_MONSTER);
    const Value other = player.server().createLord("other", "晚风", 1, 102);
    const Value march = sendFrom(player, other, kHunting, monster);
    player.wait(1);
    const MarchLayer& armies = onTheMap::page().getMap().marches();
    REQUIRE(armies.find(march) != nullptr);
    const auto status = [&] {
        const WorldBing* army = armies.find(march);
        return army ? army->march()["status"].integer() : 0;
    };
    SUBCASE("with the map open all the time") {}
    SUBCASE("also when the player has looked elsewhere meanwhile") {
        for (int i = 0; i < 4; ++i) player.drag({900, 450}, {200, 200});
        player.wait(5);
        onTheMap::page().setMapPosition(monster);
        player.wait(1);
        REQUIRE(armies.find(march) != nullptr);
    }
    for (int seconds = 0; seconds < 300 && status() == QUEUE_STATUS_GO; ++seconds) player.wait(1);
    CHECK(status() == QUEUE_STATUS_EXE_TASK);
    CHECK(onTheMap::page().mapData().has(monster));
    player.wait(6);
    CHECK(status() == QUEUE_STATUS_BACK);
    CHECK_FALSE(onTheMap::page().mapData().has(monster));
    player.wait(300);
    CHECK(armies.find(march) == nullptr);
    CHECK(other["marches"].size() == 0);
}

TEST_CASE("a field where another lord gathers is marked as his, and holds less when he leaves") {
    Marshal player;
    const SIdx field = onTheMap::goTo(player, TILED_TYPE_RES);
    const double held = onTheMap::page().mapData().at(field)["num"].num();
    const Value other = player.server().createLord("other", "晚风", 1, 102);
    const Value march = sendFrom(player, other, kGathering, field);
    for (int seconds = 0; seconds < 300 && march["status"].is(kGoing); ++seconds) player.wait(1);
    player.wait(2);
    CHECK(onTheMap::page().mapData().at(field)["status"].is(1));
    CHECK(onTheMap::page().mapData().at(field)["uid"].same(other["userdata"]["uid"]));
    player.server().happen(other, [&](Call& call) { return turnBack(call, march), Value(); });
    player.wait(2);
    CHECK(onTheMap::page().mapData().at(field)["num"].num() < held);
    CHECK_FALSE(onTheMap::page().mapData().at(field)["status"].present());
    CHECK(onTheMap::page().getMap().marches().find(march) != nullptr);
}

TEST_CASE("the neighbours ride out though nobody moves the map") {
    Marshal player;
    const MarchLayer& armies = onTheMap::page().getMap().marches();
    const auto riding = [&armies] {
        for (int rival = 1; rival <= kRivals; ++rival)
            if (armies.find(Value{{"id", kRideIds + rival}})) return true;
        return false;
    };
    for (int ride = 0; ride < 3; ++ride) {
        for (int seconds = 0; seconds < 240 && riding(); ++seconds) player.wait(1);
        CHECK_FALSE(riding());
        for (int seconds = 0; seconds < 240 && !riding(); ++seconds) player.wait(1);
        CHECK(riding());
    }
}

TEST_CASE("a rally that another lord calls against a city can be joined from the war list") {
    Marshal player(Marshal::In::Guild);
    const SIdx city = onTheMap::goTo(player, TILED_TYPE_USER);
    const Value friendly = addMate(player.server());
    player.server().happen(friendly, [&](Call& call) {
        sendMarch(call, kRallying, city.v, {Band{addHero(call, heroKinds(false).front()), {}}}, 600);
        return Value();
    });
    player.tap("home_btn_45");
    REQUIRE(player.waitFor("晚风"));
    player.tap("加 入");
    CHECK(player.waitFor("行动力消耗"));
    player.setOut("集 结");
    CHECK(player.waitFor("已加入"));
    player.tap("btn_close");
    CHECK(player.sees("集结等待"));  // with the others, until the time is up
    REQUIRE(player.waitFor("集结行军", 600));
    REQUIRE(player.waitFor("集结返回", 300));
    CHECK(friendly["marches"][friendly["marches"].keys().front()]["is_back"].is(1));  // they fought side by side
    CHECK(friendly["mail"].size() > 0);
    player.wait(300);
    CHECK(player.allHome());
}

TEST_CASE("whoever called a rally can call it off in its detail; all who had joined are home again") {
    Marshal player(Marshal::In::Guild);
    const Value friendly = addMate(player.server());
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("集结");
    player.tap("确 定");
    player.setOut("集结");
    const Value rally = worldSys::get().world_queue()[worldSys::get().world_queue().keys().front()];
    sendFrom(player, friendly, kHunting, {rally["to"].integer()});
    player.server().happen(friendly, [&](Call& call) { return joinRally(call, rally["id"]), Value(); });
    player.tap("home_btn_45");
    REQUIRE(player.waitFor("由你发起"));
    player.tap("btn_nextpage");
    REQUIRE(player.waitFor("集结详情"));
    CHECK(player.sees("晚风"));
    player.tap("解 散");
    CHECK(player.sees("集结详情"));  // others have come for it
    player.tap("确 定");
    CHECK_FALSE(player.sees("集结详情"));
    CHECK_FALSE(player.sees("由你发起"));
    player.tap("btn_close");
    player.wait(20);
    CHECK(player.allHome());
    CHECK(friendly["marches"].size() == 0);
}

TEST_CASE("an errand leads to the nearest place where it can be done, however late the land there comes") {
    Marshal player;
    onTheMap::page().setMapPosition({620 + 1024 * 700});
    player.wait(1);
    player.net().latency = 1.2;
    player.tap("前 往");
    SUBCASE("") {}
    SUBCASE("also when he folds the buttons meanwhile") { player.tap("home_bbtn_0"); }
    SUBCASE("also when he presses on until it comes") {
        for (int i = 0; i < 2; ++i) player.wait(0.3), player.tap("前 往");
    }
    player.wait(4);
    const WorldMap& map = onTheMap::page().getMap();
    const SIdx place = map.geometry().sXYToSidx(map.getMapPosition());
    CHECK(onTheMap::page().mapData().at(place)["type"].is(TILED_TYPE_MONSTER));
    CHECK(player.sees("守军战力"));
}

TEST_CASE("of an errand's way and an order at a place the one that he has pressed last opens") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    for (const std::string_view path : {kErrandWay, kSetOut}) player.server().trouble(path, Trouble::Late);
    SUBCASE("the order") {
        player.tap("前 往");
        player.tap("采集");
        player.wait(5);
        CHECK(player.sees("快速选择"));
    }
    SUBCASE("the way") {
        player.tap("采集");
        player.tap("前 往");
        player.wait(5);
        CHECK(player.sees("守军战力"));
    }
}

TEST_CASE("who is chosen last leads the army, whichever answer comes first") {
    Marshal player;
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.tap("采集");
    player.wait(1);
    player.server().trouble(serverApi::worldpreview_team, Trouble::Late);
    player.tap("plus");
    player.tap("艾琳");
    player.tap("上阵");
    player.tap("btn_close");
    player.tap("plus");
    player.tap("罗兰");
    player.tap("上阵");
    player.wait(5);
    CHECK(player.sees("罗兰"));
    CHECK_FALSE(player.sees("艾琳"));
}

TEST_CASE("an army that stays in a camp is called back from its details, which ask, or from the list") {
    Marshal player;
    onTheMap::stayInCamp(player);
    player.tap("ico_ld_3");
    SUBCASE("from its details") {
        player.tap("btn_info");
        REQUIRE(player.sees("出征部队"));
        player.tap("召回");
        REQUIRE(player.waitFor("要召回派往"));
        player.tap("召回");
    }
    SUBCASE("from the list of such armies") { player.tap("召回"); }
    CHECK(player.waitFor("驻扎返回"));
    CHECK(player.sees("中立招募"));
    CHECK_FALSE(player.sees("出征部队"));
    CHECK_FALSE(player.sees("驻扎中"));
}
