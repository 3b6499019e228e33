// The tutorial on the screens: its rows lead over the buttons that these have named for tasks.
#include <doctest/doctest.h>

#include "app/guide/Guide.h"
#include "app/message/qvAlertManager.h"
#include "app/message/qvAwardManager.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/do.h"
#include "constant/taskSys.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/Veil.h"
#include "kit/qvButton.h"
#include "play/AtOnce.h"
#include "play/Conquest.h"
#include "play/OnScreen.h"
#include "play/Player.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Records.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/control/Control.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Claims.h"

using namespace qv;

namespace {

bool points() {
    const Node* cover = gqvGuideManager().getContentLayer();
    return cover && cover->shown();
}

Vec2 hand() {
    REQUIRE(points());
    const Node* hole = gqvGuideManager().getContentLayer()->child("hole");
    REQUIRE(hole);
    return hole->screenBox().middle();
}

void teach(Player& player, const char* lessons) {
    GUIDE_DATA = Value::parse(lessons).value();
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    player.wait(1);
}

bool isOn(std::string_view screen) { return gqvLayerManager().topLayer()->name() == screen; }

struct Recruit : Player {
    Recruit() {
        gqvHttpRequestManager().send(0, serverApi::do_army_recruit, Value{{"cid", 101}, {"num", 20}});
        wait(0.5);
        GUIDE_DATA = Value::parse(R"({"recruit_army": {"content6": "加速招募", "parm": {"num": 20}}})").value();
    }
};

// Three buttons that a guide leads over, the first one in a list.
class Team : public PageCtrl {
public:
    Team() : PageCtrl("LineupTeamCtrl") {
        list = add<ScrollView>(Size{200, 200});
        list->setInnerSize({200, 600});
        list->setOffset({0, 0});
        addButton(list->inner(), {100, 100}, kWanted);
        addButton(*this, {500, 100}, taskSys::FightLineupTeamCtrl_MaxAtk_ID);
        addButton(*this, {700, 100}, taskSys::FightLineupTeamCtrl_SaveTeam_ID);
    }
    void addButton(Node& parent, Vec2 place, int step) {
        fileTaskButton(
            step,
            parent.add<qvButton>(place, ButtonOptions{.size = Size{80, 80}, .clickCallback = [this] { ++pressed; }}));
    }
    ScrollView* list;
    int pressed = 0;
};

void leaveOnly(Player& player, int wanted) {  // of his tasks
    player.server().happen(player.server().lastLord(), [&](Call& call) {
        for (int task = 1001; task < 1060; ++task)
            if (task != wanted) marksOf(call.lord).set(std::to_string(task), 1);
        return Value();
    });
    player.wait(1);
}

}  // namespace

TEST_CASE("a recruit is hurried along from the queue to the gems, and can touch nothing else") {
    Recruit player;
    REQUIRE(QUEUE_DATA["2"].size() == 1);
    pushScreen("QueuePopCtrl", "2");
    player.tap({1050, 600});  // still waits for the list
    CHECK(points());
    player.wait(0.5);
    CHECK(player.sees("加速招募"));
    player.tap("取消");
    CHECK(QUEUE_DATA["2"].size() == 1);
    player.tap("加速");
    CHECK(player.sees("晶石加速"));
    player.tap("晶石加速");
    player.tap("确定");
    CHECK(QUEUE_DATA["2"].size() == 0);
    CHECK(player.sees("招募队列"));
    GUIDE_DATA = Value::record();
    gqvLayerManager().pop();
    player.wait(0.5);
    CHECK_FALSE(points());
}

TEST_CASE("the hand hurries recruits with a sandglass that he owns, not with gems") {
    Recruit player;
    const Value lord = player.server().lastLord();
    const double glasses = itemsOf(lord, 9001), gems = moneyOf(lord, "3");
    REQUIRE(glasses > 0);
    GUIDE_DATA["recruit_army"]["parm"].set("prop_id", 9001);
    pushScreen("QueuePopCtrl", "2");
    player.wait(0.5);
    player.tap("加速");
    SUBCASE("but wastes none on the last seconds") {
        CHECK(points());
        player.wait(QUEUE_DATA["2"].at(0)["time"].num() - 5);
        CHECK(player.sees("晶石加速"));
        CHECK_FALSE(points());
        return;
    }
    player.tap(hand());
    CHECK(itemsOf(player.server().lastLord(), 9001) == glasses - 1);
    CHECK(moneyOf(player.server().lastLord(), "3") == gems);
}

TEST_CASE("where an answer fails, the guided player can leave") {
    Recruit player;
    player.server().trouble(serverApi::building_queue_list, Trouble::Refused);
    pushScreen("QueuePopCtrl", "2");
    player.wait(0.5);
    player.tap(hand());
    CHECK(isOn("HomeMapCtrl"));
}

TEST_CASE("a guide goes from button to button, and follows one that a list carries away") {
    Player player(Player::At::EmptyScene);
    GUIDE_DATA = Value::parse(R"({"team_army": {"parm": {}}})").value();
    auto* team = static_cast<Team*>(gqvLayerManager().push(std::make_unique<Team>()));
    player.wait(0.1);
    player.tap({500, 100});
    CHECK(team->pressed == 0);
    team->list->setOffset({0, 40});
    player.wait(0.3);
    for (const Vec2 button : {Vec2{100, 140}, Vec2{500, 100}, Vec2{700, 100}}) {
        CHECK((hand() - button).length() < 45);
        player.tap(button);
        player.wait(0.2);
    }
    CHECK(team->pressed == 3);
}

TEST_CASE("whoever presses a button again and again does not send the hand away from the next one") {
    Player player(Player::At::EmptyScene);
    GUIDE_DATA = Value::parse(R"({"team_army": {"parm": {"force": 0}}})").value();
    gqvLayerManager().push(std::make_unique<Team>());
    for (int button = 0; button < 3; ++button) {
        player.wait(1);
        pressAgain(player, hand(), 6, 0.6);
    }
}

TEST_CASE("a hand that was sent away comes back once, then stays away until its screen is opened again") {
    Player player;
    teach(player, R"({"recruit_hero": {"parm": {"force": 0, "build_id": 6}}})");
    const Vec2 altar = hand(), sky{568, 500};
    player.tap(altar + Vec2{0, 150});
    player.wait(3);
    CHECK_FALSE(points());
    player.wait(4);
    CHECK(points());
    SUBCASE("by a tap beside it") { player.tap(altar + Vec2{0, 150}); }
    SUBCASE("by a drag") { player.drag(sky, sky + Vec2{60, 0}); }
    player.wait(20);
    CHECK_FALSE(points());
    pushScreen("BuidPopCtrl");
    player.tap("btn_close");
    player.wait(1);
    CHECK(points());
}

TEST_CASE("a lesson leads to where it goes on, whatever his task is") {
    struct Lesson {
        const char *about, *record, *screen;
        int touches;
    };
    constexpr Lesson kLessons[] = {
        {"first stages", R"({"newbie_guide": {"parm": {"stage": 1, "sub_stage": 101}}})", "StageDetailCtrl", 5},
        {"levels", R"({"hero_levelup": {"parm": {}}})", "HeroFunctionCtrl", 3},
        {"soldiers", R"({"recruit_army": {"parm": {"build_id": 1, "card_id": 101}}})", "RecruitArmyPopCtrl", 4},
        {"soldiers join", R"({"team_army": {"parm": {}}})", "LineupTeamCtrl", 2},
        {"a new hero", R"({"recruit_hero": {"parm": {"build_id": 6}}})", "RecruitHeroCtrl", 2},
        {"he joins", R"({"team_hero": {"parm": {"card_id": 118, "pos": 3}}})", "LineupTeamCtrl", 1},
        {"an elite stage", R"({"stage_copy": {"parm": {"stage_type": 1, "stage": 101}}})", "StageDetailCtrl", 4},
        {"a normal one", R"({"stage_copy": {"parm": {"stage_type": 0, "stage": 1}}})", "StageDetailCtrl", 4},
        {"a blueprint", R"({"equip_combine": {}})", "BagContentCtrl", 1},
        {"forging", R"({"equip_forge": {"parm": {"build_id": 9}}})", "BlackSmithCtrl", 2},
        {"wearing", R"({"equip_coorn": {"parm": {}}})", "HeroFunctionCtrl", 2},
        {"strengthening", R"({"equip_upgrade": {"parm": {}}})", "HeroFunctionCtrl", 2},
    };
    for (const Lesson& lesson : kLessons) {
        SUBCASE(lesson.about) {
            Player player;
            teach(player, lesson.record);
            for (int touches = 0; touches < lesson.touches; ++touches) {
                INFO(player.screen());
                CHECK_FALSE(isOn(lesson.screen));
                GUIDE_DATA = Value::parse(lesson.record).value();  // this server knows of none
                player.wait(1);
                player.tap(hand());
                player.wait(1);
            }
            CHECK(isOn(lesson.screen));
        }
    }
}

TEST_CASE("a lesson may open by itself what leads to its last button") {
    Player player;
    conquer(player, 0, {3, 3, 3, 3, 3, 3, 3, 3});
    SUBCASE("to the altar") {
        teach(player, R"({"recruit_hero": {"parm": {"build_id": 6, "once": 1}}})");
        player.wait(1);
        player.tap(hand());
        CHECK(player.waitFor("刷新"));
        player.wait(1);
        CHECK_FALSE(points());  // it names no hero to call
        return;
    }
    Value won = player.server().lastLord()["campaign"];
    won.set("10101", 3);
    gqvSceneManager().replaceSceneWithName("StageScene");
    player.wait(1);
    const char* lesson = R"({"stage_copy": {"parm": {"stage_type": 1, "stage": 101, "sub_stage": 10101, "once": 1)";
    SUBCASE("to a sweep") {
        teach(player, (std::string(lesson) + R"(, "sub_stage_func": 1}}})").c_str());
        player.wait(2);
        player.tap(hand());
        CHECK(player.waitFor("sd_text"));
    }
    SUBCASE("into the line-up, but nothing below an open question") {
        gqvAlertManager().confirm("勇士之魂不足", [] {});
        teach(player, (std::string(lesson) + R"(, "sub_stage_func": 0, "lineup": 1}}})").c_str());
        player.wait(2);
        CHECK(isOn("StageMapCtrl"));
        player.tap("取消");
        player.wait(2);
        CHECK(isOn("FightLineupTeamCtrl"));
    }
}

TEST_CASE("whoever shall touch a building cannot drag the city away from under the hand") {
    Player player;
    teach(player, R"({"recruit_hero": {"parm": {"build_id": 6}}})");
    const Vec2 altar = hand();
    player.drag(altar, altar - Vec2{200, 0});
    player.wait(0.5);
    CHECK((hand() - altar).length() < 1);
}

TEST_CASE("nobody is held at a button that has led him nowhere") {
    Player player;
    SUBCASE("a building that is closed") {
        HOMEMAP_DATA["7"].set("is_open", 0);
        teach(player, R"({"recruit_hero": {"parm": {"build_id": 7}}})");
        player.tap(hand());
        player.wait(1);
    }
    SUBCASE("a hero without potions") {
        Value(player.server().lastLord()).set("bag", Value::record());
        teach(player, R"({"hero_levelup": {"parm": {}}})");
        for (int touches = 0; touches < 4; ++touches) {  // his task, the heroes, one of them, his level
            player.tap(hand());
            player.wait(1);
        }
        CHECK_FALSE(points());
        return;
    }
    player.tap("home_btn_5.png");
    CHECK(player.waitFor("背包"));
}

TEST_CASE("whoever has done what a lesson asked is shown the way to his award") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"recruit_army": {"parm": {"force": 0, "card_id": 301, "num": 7}}})").value();
    executeAction(jump(gameSys::kJump_Action_93));
    player.wait(1);
    for (int times = 0; times < 2; ++times) player.tap("招募");
    SUBCASE("at once") { teach(player, R"({"recruit_army": {"parm": {"force": 0, "award_status": 1}}})"); }
    SUBCASE("or, while it still takes time, from the queue") {
        player.tap(hand());
        player.tap("btn_close");
        player.wait(1);
    }
    player.tap(hand());
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("the hand leads to what his task asks for") {
    struct Errand {
        const char* about;
        int task;
        const char* screen;  // where it is done
    };
    constexpr Errand kErrands[] = {
        {"a hero drinks his potions", 1003, "HeroFunctionCtrl"},
        {"a hero puts on what he has", 1008, "HeroFunctionCtrl"},
        {"soldiers are recruited", 1033, "RecruitArmyPopCtrl"},
        {"a building grows", 1014, "BuidingUpgradeCtrl"},
        {"a field grows", 1011, "BuidingUpgradeCtrl"},
        {"a stage is won", 1004, "FightLineupTeamCtrl"},
        {"the arena is seen", 1015, "ArenaCtrl"},
    };
    for (const Errand& errand : kErrands) {
        SUBCASE(errand.about) {
            Player player;
            player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 9"); });
            leaveOnly(player, errand.task);
            while (player.sees("领主等级")) player.tap({568, 40});  // his new levels
            player.tap("前往");
            for (int touches = 0; touches < 9 && !isOn(errand.screen); ++touches) {
                player.wait(1);
                INFO(player.screen());
                player.tap(hand());
                player.wait(1);
            }
            CHECK(isOn(errand.screen));
        }
    }
}

TEST_CASE("whose men wait in the barracks is led to them before his fight") {
    Player player;
    conquer(player, 0, {3});
    Value first = player.server().lastLord()["teams"]["1"]["1"];
    for (const std::size_t men : {2, 3}) first.setAt(men, 1);
    leaveOnly(player, 1004);
    player.tap("前往");
    for (int touches = 0; touches < 7; ++touches) {  // the menu, the map, chapter, stage, its fight, his men, 战斗
        player.wait(1);
        INFO(player.screen());
        player.tap(hand());
    }
    CHECK(player.waitFor("btn_bag_zt"));
    CHECK(player.server().lastLord()["teams"]["1"]["1"].at(2).num() > 1);
}

TEST_CASE("whoever presses on until a late page opens keeps the hand that leads him there") {
    Player player;
    conquer(player, 0, {3});
    leaveOnly(player, 1004);
    player.tap("前往");
    for (int touches = 0; touches < 2; ++touches) {  // the menu, the map
        player.wait(1);
        player.tap(hand());
    }
    player.wait(1);
    player.net().latency = 1.8;
    const Vec2 chapter = hand();
    while (!isOn("StageListCtrl") || !points()) {
        Stage::get().touchBegan(1, chapter);
        player.wait(0.1);
        Stage::get().touchEnded(1, chapter);
        player.wait(0.3);
    }
    player.tap(chapter + Vec2{0, 60});
    player.wait(1);
    CHECK(points());
}

TEST_CASE("a new task that is asked for in the campaign leads into the city, and on from there") {
    Player player;
    conquer(player, 0, {3});
    leaveOnly(player, 1003);
    marksOf(player.server().lastLord()).erase("1002");  // won, and its award waits there
    enterFirstChapter(player);
    player.tap("领取");
    while (player.sees("text_gxhd")) player.tap({20, 20});
    player.server().afterRequest([](Call& call) {
        call.lord.set("guide", Value::parse(R"({"hero_levelup": {"parm": {"force": 0}}})").value());
    });
    player.tap("前往");
    for (int touches = 0; touches < 4; ++touches) {  // two ways back, the heroes, one of them
        player.wait(1);
        INFO(player.screen());
        player.tap(hand());
        player.wait(1);
    }
    CHECK(isOn("HeroFunctionCtrl"));
}

TEST_CASE("a lesson that begins in the campaign leads home by his task, and tells its story there") {
    Player player;
    conquer(player, 0, {3, 3, 3});
    leaveOnly(player, 1005);
    marksOf(player.server().lastLord()).erase("1004");  // won, and its award waits there
    enterFirstChapter(player);
    constexpr const char* kSoldiers =
        R"({"recruit_army": {"parm": {"force": 0, "build_id": 1}, "content1": [{"text": "给他几个兄弟"}],
            "content2": "兵营在这里"}})";
    teach(player, kSoldiers);
    player.tap(hand());
    while (player.sees("text_gxhd")) player.tap({20, 20});
    for (int touches = 0; touches < 3; ++touches) {  // his task, two ways back
        player.wait(1);
        INFO(player.screen());
        player.tap(hand());
        player.wait(1);
    }
    teach(player, kSoldiers);  // this server knows of none
    CHECK(player.sees("给他几个兄弟"));
    player.tap({20, 20});
    player.wait(1);
    CHECK(player.sees("兵营在这里"));
    player.tap(hand());
    CHECK(player.waitFor("btn_jz_"));
}

TEST_CASE("where a lesson has ended the hand leads home, whichever button has ended it") {
    Player player;
    pushScreen("HeroListCtrl");
    player.wait(0.5);
    teach(player, R"({"equip_coorn": {"parm": {"force": 0}}})");
    REQUIRE(points());
    teach(player, "{}");
    player.tap(hand());
    CHECK(isOn("HomeMapCtrl"));
    for (int tables = 0; tables < 2; ++tables) {  // the city asks for fresh ones
        teach(player, "{}");
        CHECK(points());  // at his task, until he touches it
    }
    player.tap(hand());
    CHECK_FALSE(Guide::get().goesHome());
}

TEST_CASE("a lesson that has ended on the way to his next fight does not call him home from it") {
    Player player;
    conquer(player, 0, {3});
    leaveOnly(player, 1004);
    enterFirstChapter(player);
    teach(player, R"({"newbie_guide": {"parm": {"force": 0, "award_status": 1}}})");
    REQUIRE(points());
    teach(player, "{}");
    for (int touches = 0; touches < 2; ++touches) {  // his task, the stage
        player.tap(hand());
        player.wait(1);
    }
    CHECK(isOn("StageDetailCtrl"));
}

TEST_CASE("a story waits until the award that came with it has been seen") {
    Player player;
    showAward(Value::parse(R"({"list": [{"type": 91, "ico": 40, "name": "药水", "num": 1}]})").value());
    teach(player, R"({"stage_copy": {"parm": {"force": 0}, "content1": [{"text": "还有一扇门"}]}})");
    CHECK_FALSE(player.sees("还有一扇门"));
    player.tap(Vec2{20, 20});
    CHECK(player.waitFor("还有一扇门"));
}

TEST_CASE("a hand gives way to what lies over its button, and comes back") {
    Player player;
    SUBCASE("a question") {
        teach(player, R"({"stage_copy": {"parm": {"force": 0}}})");
        REQUIRE(points());
        gqvAlertManager().confirm("勇士之魂不足", [] {});
        player.wait(0.2);
        CHECK_FALSE(points());
        player.tap("取消");
    }
    SUBCASE("the chat") {
        teach(player, R"({"stage_copy": {"parm": {"force": 0}}})");
        REQUIRE(points());
        gqvGuideManager().clear();
        player.tap("ico_chat_1");
        teach(player, R"({"stage_copy": {"parm": {"force": 0}}})");
        CHECK_FALSE(points());
        player.tap(Vec2{1100, 320});
    }
    SUBCASE("a book") {
        pushScreen("HeroListCtrl");
        player.wait(0.5);
        Node* book = gqvLayerManager().topLayer()->add<Node>();
        book->setSize(Stage::get().view());
        addVeil(*book);
        teach(player, R"({"hero_levelup": {"parm": {"force": 0}}})");
        CHECK_FALSE(points());
        book->remove();
    }
    player.wait(1);
    CHECK(points());
}

TEST_CASE("where a lesson's hand points without a word, the task bar says what for") {
    Player player({.tutorial = true});
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (const Value& step : practiceData("tutorial")["steps"].rows())
            if (!step["name"].sameText("edge"))
                recordIn(call.lord, "lessons").set(step["name"].text(), Value{{"begun", call.now}, {"left", 1}});
        did(call, "forge");
        did(call, "wear");
        return Value();
    });
    CHECK(player.waitFor("把装备强化一次"));
    player.server().happen(player.server().lastLord(), [](Call& call) { return did(call, "strengthen"), Value(); });
    CHECK(player.waitFor("把城堡扩建到4级"));
}

TEST_CASE("a hand follows the buttons that its touch unfolds") {
    Player player;
    teach(player, R"({"stage_copy": {"parm": {"force": 0, "stage_type": 1, "stage": 101}}})");
    for (int touches = 0; touches < 2; ++touches) {  // the compass, then the campaign
        player.tap(hand());
        player.wait(1);
    }
    CHECK(player.waitFor("home_btn_18"));
}
