// The home city, as a lord sees it first.
#include <doctest/doctest.h>

#include <map>

#include "app/controller/city/HomeMapCtrl.h"
#include "app/guide/Guide.h"
#include "app/guide/qvGuideManager.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/ReplyTables.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/bag.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "play/AtOnce.h"
#include "play/Newcomer.h"
#include "play/OnScreen.h"
#include "practice/server/Deeds.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Queues.h"
#include "practice/server/control/Control.h"

using namespace qv;

TEST_CASE("the city moves with the finger and is found again as it was left") {
    Player player;
    CHECK(player.sees("云中客"));
    CHECK(player.sees("1_10.png"));  // the council hall
    for (int i = 0; i < 3; ++i) player.drag({1000, 300}, {100, 300});
    CHECK_FALSE(player.sees("1_10.png"));
    CHECK(player.sees("1_19.png"));  // the library, at the other end
    gqvSceneManager().replaceSceneWithName("HomeScene");
    player.wait(1);
    CHECK(player.sees("1_19.png"));
}

TEST_CASE("a higher screen shows the same city, only larger") {
    std::map<int, Vec2> places;  // of buildings, in shares of the screen's height from the middle of its foot
    for (const int height : {640, 852}) {
        Player player({.height = height});
        auto& city = dynamic_cast<HomeMapCtrl&>(*gqvLayerManager().topLayer());
        for (const int id : {1, 2, 3, 9, 10, 11}) {
            CAPTURE(id);
            const Vec2 middle = city.buildings().find(id)->button->screenBox().middle();
            const float share = 1.0f / static_cast<float>(height);
            const Vec2 place{(middle.x - 568) * share, middle.y * share};
            const auto [known, first] = places.emplace(id, place);
            if (!first) CHECK((place - known->second).length() < 0.005f);
        }
    }
}

TEST_CASE("a building answers a tap with what can be done there, and a drag with nothing") {
    Player player;
    player.drag({600, 330}, {640, 330});
    CHECK_FALSE(player.sees("升级"));
    player.tap({640, 330});
    CHECK(player.sees("升级"));
    CHECK(player.sees("btn_jz_2"));
    player.tap({330, 500});
    CHECK_FALSE(player.sees("升级"));
}

TEST_CASE("a building that is half beyond the screen's edge can be entered") {
    Player player;
    player.drag({900, 400}, {504, 400});
    player.tap({1132, 310});
    player.wait(0.5);
    player.tap("btn_jz_12");
    CHECK(player.waitFor("仓库储备"));
}

TEST_CASE("a double tap on his gold opens what there is to read of it, and leaves it open") {
    Player player;
    pressAgain(player, findOnScreen(Stage::get(), "ico_money_1", Reach::Touchable).at(0).middle, 2, 0.15);
    CHECK(player.sees("常规游戏币"));
    player.tap({20, 20});
    CHECK_FALSE(player.sees("常规游戏币"));
}

TEST_CASE("who has just opened the compass is led to a button of the row all the same") {
    Player player;
    touchAtOnce(player, findOnScreen(Stage::get(), "home_bbtn_1", Reach::Touchable).at(0).middle);
    player.wait(0.4);
    Guide::get().exeTask(Value{{"target", taskSys::HomeMapCtrl_HeroListCtrl_ID}});
    CHECK(player.waitFor("home_btn_1.png", 2));
}

TEST_CASE("what is locked or not built yet says so") {
    Player player;
    HOMEMAP_DATA.set("21", Value::parse(R"({"is_open": 0, "tips": "领主15级开放"})").value());
    const Vec2 compass = findOnScreen(Stage::get(), "home_bbtn_1", Reach::Touchable).at(0).middle;
    pressAgain(player, compass, 6);  // the later ones do not fold it again
    player.tap("home_bbtn_1_3");
    CHECK(player.sees("领主15级开放"));
    pushScreen("NowhereCtrl");
    CHECK(player.sees("暂未开放"));
}

namespace {

constexpr Vec2 kCastle{640, 330};

double castleLevel() { return HOMEMAP_DATA["2"]["level"].num(); }

void openCastle(Player& player) {
    player.tap(kCastle);
    player.tap("升级");
}

// For half a minute, from its fourth level on.
void raiseCastle(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        obey(call, "level 3 3");
        return obey(call, "level 2 4");
    });
    openCastle(player);
    player.tap("升级");  // the server's button, which closes the screen
    player.wait(0.5);
}

}  // namespace

TEST_CASE("work is stopped only by who says so twice") {
    Player player;
    raiseCastle(player);
    openCastle(player);
    player.tap("取消");
    REQUIRE(player.sees("收回一半"));
    CHECK(player.sees("升级中"));
    player.tap("确定");
    CHECK_FALSE(player.sees("升级中"));
    CHECK_FALSE(player.sees("建造中"));
}

TEST_CASE("an impatient second tap on a window that has closed does not open what lies below") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 3 3"); });
    openCastle(player);
    player.net().latency = 0.2;
    const Vec2 upgrade{319, 91};  // over the chat's last lines
    player.tap(upgrade);
    REQUIRE_FALSE(player.sees("升级条件"));
    touchAtOnce(player, upgrade);
    player.wait(1);
    CHECK_FALSE(player.sees("最多输入30个字"));
}

TEST_CASE("an upgrade is watched, finished free in its last seconds, and stands after a restart") {
    Player player;
    raiseCastle(player);
    const double before = castleLevel();
    CHECK_FALSE(player.sees("升级条件"));
    CHECK(player.waitFor("建造中"));  // the list of queues has unfolded

    openCastle(player);
    CHECK(player.sees("升级中"));
    CHECK_FALSE(player.sees("免费"));
    player.wait(14);
    player.tap("免费");
    CHECK_FALSE(player.sees("升级中"));
    CHECK(castleLevel() == before + 1);

    player.comeBack();
    player.waitFor("home_bbtn_1");
    CHECK(castleLevel() == before + 1);
}

TEST_CASE("whoever aims at \"免费\" a moment too late begins no other work") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 8"); });
    pushScreen("BuidPopCtrl");
    player.wait(1);
    player.tap("升级");
    REQUIRE(player.waitFor("免费", 300));
    const Vec2 free = findOnScreen(Stage::get(), "免费", Reach::Touchable).at(0).middle;
    while (player.sees("免费")) player.wait(0.05);
    for (int taps = 0; taps < 2; ++taps) touchAtOnce(player, free);
    player.wait(1);
    CHECK_FALSE(player.sees("加速"));
    player.tap(free);
    CHECK(player.sees("加速"));
}

TEST_CASE("work that has been finished free cannot be hurried while the new list is on its way") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 8"); });
    pushScreen("BuidPopCtrl");
    player.wait(1);
    player.tap("升级");
    REQUIRE(player.waitFor("免费", 300));
    const Vec2 free = findOnScreen(Stage::get(), "免费", Reach::Touchable).at(0).middle;
    player.net().latency = 1.2;
    touchAtOnce(player, free);
    while (QUEUE_DATA["1"].size() > 0) player.wait(0.05);
    REQUIRE(player.sees("免费"));
    player.wait(0.9);
    int asked = 0;
    player.net().loses = [&asked] {
        ++asked;
        return false;
    };
    touchAtOnce(player, free);
    CHECK(asked == 0);
    player.wait(3);
    CHECK_FALSE(player.sees("免费"));
    CHECK(player.sees("升级"));
}

TEST_CASE("whoever touches the list of buildings just when builders become free begins no work") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 8"); });
    const auto begun = [lord = player.server().lastLord()] { return done(lord, "build"); };
    pushScreen("BuidPopCtrl");
    player.wait(1);
    const std::vector<Found> possible = findOnScreen(Stage::get(), "升级", Reach::Touchable);
    REQUIRE(possible.size() == 3);
    for (const int one : {0, 1}) player.tap(possible[static_cast<std::size_t>(one)].middle);
    const int before = begun();
    REQUIRE_FALSE(player.sees("升级"));  // all builders are at work
    player.tap(possible[2].middle);
    CHECK_FALSE(player.sees("升级条件"));  // where one would only read so again
    while (!player.sees("升级")) player.wait(0.05);
    touchAtOnce(player, possible[2].middle);
    player.wait(1);
    CHECK(begun() == before);
    player.tap(possible[2].middle);
    CHECK(begun() == before + 1);
}

TEST_CASE("the builders' list goes on from one missing good to the next") {
    Player player;
    const auto own = [&player](int wood) {
        player.server().happen(player.server().lastLord(), [wood](Call& call) {
            for (const int money : {moneySys::kWood, moneySys::kStone}) addMoney(call.lord, money, -1e6);
            addMoney(call.lord, moneySys::kWood, wood);
            return Value();
        });
        player.wait(0.5);
    };
    own(0);
    pushScreen("BuidPopCtrl");
    player.wait(1);
    const Vec2 castle = findOnScreen(Stage::get(), "补充", Reach::Touchable).at(1).middle;
    player.tap(castle);
    REQUIRE(player.waitFor("木材补给"));
    player.tap("btn_close");
    own(16000);
    player.tap(castle);
    REQUIRE(player.waitFor("石材补给"));

    player.server().happen(player.server().lastLord(), [](Call& call) {
        addMoney(call.lord, moneySys::kStone, 16000);
        return Value();
    });
    player.tap("btn_close");
    CHECK_FALSE(player.sees("补充"));  // it knows what has come in
}

TEST_CASE("a building's window offers its upgrade as soon as builders are free") {
    Player player;
    raiseCastle(player);
    const auto open = [&player](int building) {
        pushScreen("BuidingUpgradeCtrl", Value{{"building", {{"build_id", building}}}, {"queueType", "1"}});
        player.wait(1);
    };
    open(gameSys::kBUILD_ID_CHENGQIANG);
    player.tap("升级");
    open(gameSys::kBUILD_ID_YILIAOSUO);
    REQUIRE(player.sees("建筑队列已满"));
    player.tap("加速");  // what is under way
    CHECK(player.waitFor("晶石加速"));
    player.tap("btn_close");
    player.wait(120);
    CHECK_FALSE(player.sees("建筑队列已满"));
    CHECK(player.sees("升级"));
}

TEST_CASE("the mystery box waits on while the player is elsewhere") {
    Player player;
    gqvSceneManager().replaceSceneWithName("LineupScene");
    player.wait(20);
    gqvSceneManager().replaceSceneWithName("HomeScene");
    player.wait(2);
    const int left =
        static_cast<int>(player.server().lastLord()["login_award"]["finish_time_at"].num() - player.server().now());
    bool shown = false;  // it ticks once a second
    for (int late = 0; late <= 2; ++late) shown = shown || player.sees(qvdisplay::formatTime(left + late));
    CHECK(shown);
}

TEST_CASE("a mystery box that is still shut is left as other windows are, and a lesson goes on") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"hero_levelup": {"parm": {"force": 0}}})").value();
    player.tap("home_btn_42");
    REQUIRE(player.sees("可以开启此宝箱"));
    pressOn(player, findOnScreen(Stage::get(), "确 定", Reach::Touchable).at(0).middle);
    player.wait(1);
    CHECK_FALSE(player.sees("可以开启此宝箱"));
    CHECK(gqvGuideManager().getContentLayer() != nullptr);
}

TEST_CASE("the work that hourglasses have to finish is what is left of it now") {
    Player player;
    raiseCastle(player);
    openCastle(player);
    player.tap("加速");
    player.wait(20);
    player.tap("批量使用");
    player.wait(0.5);
    CHECK(player.sees("/00:28"));  // of 51 seconds 23 are over
}

TEST_CASE("a level that comes with a finished building is celebrated as soon as the city is seen") {
    Player player;
    raiseCastle(player);
    Value(player.server().lastLord()["userdata"]).set("this_exp", 1000);  // the next point raises him
    bool isElsewhere = false;
    SUBCASE("at once") {}
    SUBCASE("after a look into the bag") { isElsewhere = true; }
    if (isElsewhere) player.tap("home_btn_5.");  // the bag
    player.wait(60);
    CHECK(player.sees("领主等级") == !isElsewhere);
    if (isElsewhere) player.tap("btn_close.");
    player.wait(1.5);
    CHECK(player.sees("领主等级"));
}

TEST_CASE("works that are free to finish are finished from the list of queues, which he may fold for good") {
    Player player;
    const auto begin = [&player](int building) {
        player.server().happen(player.server().lastLord(), [building](Call& call) {
            startWork(
                call, "1", std::to_string(building) + "_0", 10,
                Value{{"build_id", building}, {"pos", 0}, {"name", "Wall"}});
            return Value();
        });
    };
    for (const int building : {gameSys::kBUILD_ID_BINGYING, gameSys::kBUILD_ID_CHENGQIANG}) begin(building);
    REQUIRE(player.waitFor("免费"));
    for (int work = 0; work < 2; ++work) player.tap("免费");
    CHECK(player.server().lastLord()["queue"]["1"].size() == 0);

    player.tap("btn_zt_bq");
    begin(gameSys::kBUILD_ID_CHENGQIANG);
    player.wait(1);
    CHECK(QUEUE_DATA["1"].size() == 1);
    CHECK_FALSE(player.sees("btn_zt_free"));  // it would lie over the buildings
}

TEST_CASE("of two works the one that he has wished to hurry last is hurried, and none once he has gone on to his bag") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        startWork(call, "1", "3_0", 9000, Value{{"build_id", 3}, {"pos", 0}, {"name", "城墙"}});
        startWork(call, "1", "1_0", 9000, Value{{"build_id", 1}, {"pos", 0}, {"name", "兵营"}});
        return Value();
    });
    REQUIRE(player.waitFor("btn_zt_jin"));
    player.net().delays = [] { return 1.0; };
    player.tap("btn_zt_jin");
    player.tap("btn_zt_jin", 2);
    SUBCASE("he waits") {
        player.wait(3);
        CHECK(player.sees("晶石加速"));
        CHECK(player.screen().find("兵营") != std::string::npos);
    }
    SUBCASE("he goes on") {
        pushScreen("BagCtrl");
        player.wait(3);
        CHECK(gqvLayerManager().topLayer()->name() == "BagContentCtrl");
    }
}

TEST_CASE("an hourglass is not spent on what is free to finish") {
    Player player;
    raiseCastle(player);
    const double before = castleLevel();
    openCastle(player);
    player.tap("加速");
    REQUIRE(player.waitFor("免费", 60));
    player.tap("使用");
    CHECK(castleLevel() == before + 1);
    CHECK(itemsOf(player.server().lastLord(), 9001) == 8);
}

TEST_CASE("an hourglass finishes an upgrade and closes only the screens that are done") {
    Player player;
    raiseCastle(player);
    const double before = castleLevel();
    openCastle(player);
    player.tap("加速");
    CHECK(player.sees("拥有8"));
    player.tap("使用");
    CHECK(castleLevel() == before + 1);
    CHECK_FALSE(player.sees("晶石加速"));
    CHECK_FALSE(player.sees("升级中"));
    CHECK(player.sees("云中客"));
}

TEST_CASE("a work that is done closes its window, also when the server takes it off the queue only later") {
    Player player;
    raiseCastle(player);
    openCastle(player);
    player.tap("加速");
    player.server().trouble(serverApi::bag_opt_bag, Value{{"ok", 1}, {"data", {{"status", 1}}}});
    player.tap("使用");
    CHECK_FALSE(player.sees("晶石加速"));
}

TEST_CASE("whoever hurries another work meanwhile keeps its window when the first one is done") {
    Player player;
    raiseCastle(player);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        startWork(call, "1", "1_0", 9000, Value{{"build_id", 1}, {"pos", 0}, {"name", "兵营"}});
        return Value();
    });
    pushScreen("BuidPopCtrl");
    player.wait(1);
    player.tap("加速", 2);  // the castle
    player.net().delays = [] { return 2.0; };
    player.tap("使用");
    player.net().delays = {};
    player.tap("btn_close");
    player.tap("加速");
    player.wait(3);
    CHECK(castleLevel() == 5);
    CHECK(player.sees("晶石加速"));
}

TEST_CASE("the tutorial leads a new lord through the castle's upgrade") {
    Player player({.tutorial = true});
    CHECK(player.sees("城堡的屋顶该修了"));
    player.tap("前往");
    followHand(player, 3);  // the castle, its window, and up
    CHECK(QUEUE_DATA["1"]["2_0"].present());
    player.tap("home_btn_5.png");
    player.wait(0.5);
    CHECK(player.sees("背包"));
}

TEST_CASE("one hand points: who looks for what his castle still needs is not called back to his lesson") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 5"); });
    GUIDE_DATA = Value::parse(R"({"hero_levelup": {"parm": {"force": 0}}})").value();
    openCastle(player);
    player.tap("前往");
    player.wait(1);
    CHECK(player.sees("toguild"));
    CHECK(gqvGuideManager().getContentLayer() == nullptr);
}

TEST_CASE("whoever is led to a building from elsewhere sees the hand until he touches the map") {
    Player player;
    gqvSceneManager().replaceSceneWithName("ResearchScene");
    player.wait(1);
    executeAction(jump(gameSys::kJump_Action_91, Value{{"build_id", gameSys::kBUILD_ID_TUSHUGUAN}}));
    player.wait(5);
    CHECK(player.sees("toguild"));
    pushScreen("BuidPopCtrl");
    player.wait(1);
    pressAgain(player, findOnScreen(Stage::get(), "btn_close", Reach::Touchable).at(0).middle, 3);
    CHECK(player.sees("toguild"));
    player.drag({568, 400}, {600, 400});
    CHECK_FALSE(player.sees("toguild"));
}

TEST_CASE("a page that opens while the city still moves for the tutorial can be used") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"recruit_hero": {"parm": {"build_id": 19, "force": 1}}})").value();
    Loop::get().events.dispatch(eventSys::HOMEMAP_GUIDE_UPDATE);
    player.wait(0.15);  // the library lies at the other end
    CHECK(gqvGuideManager().getContentLayer() != nullptr);
    gqvLayerManager().push(std::make_unique<PageCtrl>("Late"));
    player.wait(0.1);
    CHECK(gqvGuideManager().getContentLayer() == nullptr);
}

TEST_CASE("the task button works again once a guide that used it is over") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"team_army": {"parm": {}}})").value();
    Loop::get().events.dispatch(eventSys::HOMEMAP_GUIDE_UPDATE);
    updateGlobalData(*Value::parse(R"({"guide": {}})"));
    gqvGuideManager().clear();
    player.tap("前往");
    player.wait(1);
    CHECK(gqvGuideManager().getContentLayer() != nullptr);  // it leads
}

TEST_CASE("who is told to mend the castle may also touch the castle") {
    Player player({.tutorial = true});
    CHECK(player.sees("城堡的屋顶该修了"));
    openCastle(player);
    player.tap("升级");
    CHECK(QUEUE_DATA["1"]["2_0"].present());
}
