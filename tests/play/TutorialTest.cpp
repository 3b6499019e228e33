// The tutorial on the screens: its rows lead over the buttons that these have named for tasks.
#include <doctest/doctest.h>

#include "app/guide/Tutorial.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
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
#include "play/Conquest.h"
#include "play/OnScreen.h"
#include "play/Player.h"
#include "play/Wounded.h"
#include "practice/server/Claims.h"
#include "practice/server/Control.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/heroes/Heroes.h"

using namespace qv;

namespace {

Vec2 handOf(const Node& cover) {
    for (const auto& child : cover.children())
        if (child->z() == 1000) return child->screenBox().middle();
    return {};
}

struct Recruit : Player {
    Recruit() {
        gqvHttpRequestManager().send(0, serverApi::do_army_recruit, Value{{"cid", 101}, {"num", 20}});
        wait(0.5);
        GUIDE_DATA = Value::parse(R"({"recruit_army": {"content6": "加速招募", "parm": {"num": 20}}})").value();
    }
    bool guided() const { return gqvGuideManager().getContentLayer() != nullptr; }
    Vec2 hand() const {
        const Node* cover = gqvGuideManager().getContentLayer();
        REQUIRE(cover);
        return handOf(*cover);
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
    CHECK(player.guided());
    player.wait(0.5);
    CHECK(player.sees("加速招募"));
    player.tap("取消");
    CHECK(QUEUE_DATA["2"].size() == 1);
    player.tap("加速");
    CHECK(player.sees("加速生产"));
    player.tap("晶石加速");
    player.tap("确定");
    CHECK(QUEUE_DATA["2"].size() == 0);
    CHECK(player.sees("招募队列"));
    GUIDE_DATA = Value::record();
    gqvLayerManager().pop();
    player.wait(0.5);
    CHECK_FALSE(player.guided());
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
        CHECK(player.guided());
        player.wait(QUEUE_DATA["2"].at(0)["time"].num() - 5);
        CHECK(player.sees("加速生产"));
        CHECK_FALSE(player.guided());
        return;
    }
    player.tap(player.hand());
    CHECK(itemsOf(player.server().lastLord(), 9001) == glasses - 1);
    CHECK(moneyOf(player.server().lastLord(), "3") == gems);
}

TEST_CASE("an answer that fails lets the guided player go") {
    Recruit player;
    player.server().trouble(serverApi::building_queue_list, Trouble::Refused);
    pushScreen("QueuePopCtrl", "2");
    CHECK(player.guided());
    player.wait(0.5);
    CHECK_FALSE(player.guided());
}

TEST_CASE("a guide goes from button to button, and no list carries one away") {
    Player player(Player::At::EmptyScene);
    GUIDE_DATA = Value::parse(R"({"team_army": {"parm": {}}})").value();
    auto* team = static_cast<Team*>(gqvLayerManager().push(std::make_unique<Team>()));
    player.wait(0.1);
    player.tap({500, 100});
    CHECK(team->pressed == 0);
    CHECK_FALSE(team->list->draggable());
    for (const Vec2 button : {Vec2{100, 100}, Vec2{500, 100}, Vec2{700, 100}}) {
        player.tap(button);
    }
    CHECK(team->pressed == 3);
    GUIDE_DATA = Value::record();
    team->exeTaskNext();
    CHECK(team->list->draggable());
}

TEST_CASE("no lesson stops who goes his own way; it waits until he is back in the city") {
    constexpr const char* kLesson = "让新来的英雄上阵";
    Player player;
    GUIDE_DATA = Value::parse(R"({"team_hero": {"content2": "让新来的英雄上阵", "parm": {"force": 0}}})").value();
    pushScreen("BuidPopCtrl");
    player.wait(0.5);
    executeAction(jump(gameSys::kJump_Action_91, Value{{"build_id", gameSys::kBUILD_ID_CHENGQIANG}}));
    player.wait(1);
    CHECK_FALSE(player.sees("建筑队列"));  // the city, where the wall is shown
    CHECK_FALSE(player.sees(kLesson));
    pushScreen("BuidPopCtrl");
    player.tap("btn_close");
    player.wait(1);
    CHECK(player.sees(kLesson));
}

TEST_CASE("whoever has gone his own way and done what was asked is shown the way to his award") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"recruit_army": {"parm": {"force": 0, "card_id": 301, "num": 7}}})").value();
    executeAction(jump(gameSys::kJump_Action_93, Value{{"target", taskSys::RecruitArmyPopCtrl_ZM_ID}}));
    player.wait(1);
    for (int times = 0; times < 2; ++times) player.tap("招募");
    GUIDE_DATA = Value::parse(R"({"recruit_army": {"parm": {"force": 0, "award_status": 1}}})").value();
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    player.wait(1);
    player.tap(handOf(*gqvGuideManager().getContentLayer()));
    CHECK(player.waitFor("lord_bar"));
}

TEST_CASE("the hand leads to what his task asks for, and from there back to the task") {
    struct Errand {
        const char* about;
        int task;
        const char* screen;  // where it is done
    };
    constexpr Errand kErrands[] = {
        {"a hero drinks his potions", 1003, "HeroFunctionCtrl"},
        {"a hero puts on what he has", 1008, "HeroFunctionCtrl"},
        {"soldiers are recruited", 1033, "RecruitArmyCtrl"},
        {"the wounded are healed", 1032, "HospitalCtrl"},
    };
    const auto isOn = [](std::string_view screen) { return gqvLayerManager().topLayer()->name() == screen; };
    for (const Errand& errand : kErrands) {
        SUBCASE(errand.about) {
            Player player;
            wound(player, {{"101", 12}});
            leaveOnly(player, errand.task);
            player.tap(TASK_DATA["title"].text());  // the whole bar is a button
            bool wasThere = false;
            for (int touches = 0; touches < 9 && !(wasThere && isOn("HomeMapCtrl")); ++touches) {
                player.wait(1);
                wasThere = wasThere || isOn(errand.screen);
                INFO(player.screen());
                if (player.sees("治好所有伤兵？")) {
                    player.tap("确定");
                    continue;
                }
                REQUIRE(gqvGuideManager().getContentLayer());
                player.tap(handOf(*gqvGuideManager().getContentLayer()));
            }
            CHECK(isOn("HomeMapCtrl"));
        }
    }
}

TEST_CASE("whoever has fought in the arena for his task is shown the way back to it") {
    Player player;
    const Value lord = player.server().lastLord();
    player.server().happen(lord, [](Call& call) { return obey(call, "level 2 6"); });
    for (Value hero : heroesOf(lord)) hero.set("level", 60);
    leaveOnly(player, 1015);
    while (player.sees("领主等级")) player.tap({568, 40});  // his new levels
    player.tap(TASK_DATA["title"].text());
    REQUIRE(player.waitFor("剩余挑战次数"));
    player.tap("挑战");
    REQUIRE(player.waitFor("t_win", 120));
    player.wait(5);
    player.tap("btn_back");
    REQUIRE(player.waitFor("剩余挑战次数"));
    player.wait(1);
    INFO(player.screen());
    REQUIRE(gqvGuideManager().getContentLayer());
    player.tap(handOf(*gqvGuideManager().getContentLayer()));
    CHECK(player.waitFor("lord_bar"));
}

TEST_CASE("no hand points at what has been done meanwhile") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 5"); });
    leaveOnly(player, 1011);
    while (player.sees("领主等级")) player.tap({568, 40});     // his new levels
    player.server().lastLord()["field"]["1"].set("level", 4);  // he hears of it only on his way there
    player.tap(TASK_DATA["title"].text());
    player.wait(2);
    REQUIRE(player.sees("领取"));
    CHECK(gqvGuideManager().getContentLayer() == nullptr);
}

TEST_CASE("the hand comes back to a building of the city after a touch beside it") {
    Player player;
    GUIDE_DATA = Value{{"recruit_hero", {{"parm", {{"force", 0}, {"build_id", gameSys::kBUILD_ID_JITAN}}}}}};
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    player.wait(2);
    REQUIRE(gqvGuideManager().getContentLayer());
    const Vec2 altar = handOf(*gqvGuideManager().getContentLayer()), sky{568, 500};
    SUBCASE("after a tap beside it") { player.tap(altar + Vec2{0, 150}); }
    SUBCASE("after a drag") { player.drag(sky, sky + Vec2{60, 0}); }
    CHECK(gqvGuideManager().getContentLayer() == nullptr);
    player.wait(7);
    REQUIRE(gqvGuideManager().getContentLayer());
    CHECK((handOf(*gqvGuideManager().getContentLayer()) - altar).length() < 100);
}

TEST_CASE("whoever was only to look around is not sent away at once") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 9"); });
    leaveOnly(player, 1051);
    while (player.sees("领主等级")) player.tap({568, 40});  // his new levels
    player.tap("去黑市逛一逛");
    REQUIRE(player.waitFor("旅行商人"));
    player.wait(1);
    CHECK(TASK_DATA["status"].is(1));
    CHECK(gqvGuideManager().getContentLayer() == nullptr);
}

TEST_CASE("a story waits until no notice lies above it") {
    Player player;
    gqvAlertManager().createAlertView1("城堡升到了4级");
    GUIDE_DATA =
        Value::parse(R"({"stage_copy": {"parm": {"force": 0}, "content1": [{"text": "还有一扇门"}]}})").value();
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    player.wait(0.5);
    CHECK_FALSE(player.sees("还有一扇门"));
    player.waitFor("还有一扇门");
    CHECK_FALSE(player.sees("城堡升到了4级"));
}

TEST_CASE("whoever takes one award of several can reach the next before a story begins") {
    Player player;
    TASK_LIST =
        Value::parse(R"([{"content": [{"title": "打开宝箱", "status": 1, "do_num": 1, "need_num": 1}]}])").value();
    Loop::get().events.dispatch(eventSys::TASK_LIST);
    player.tap("ac_rw_2");
    GUIDE_DATA =
        Value::parse(R"({"stage_copy": {"parm": {"force": 0}, "content1": [{"text": "还有一扇门"}]}})").value();
    Loop::get().events.dispatch(eventSys::AWARD_CLOSE);
    player.wait(2);
    CHECK_FALSE(player.sees("还有一扇门"));
    CHECK(player.waitFor("还有一扇门"));
}

TEST_CASE("no lesson leads out of a page past an award that waits there") {
    Player player;
    conquer(player, 0, {3, 3, 3});
    enterFirstChapter(player);
    const auto teach = [&player] {
        GUIDE_DATA = Value::parse(R"({"stage_copy": {"parm": {"force": 0, "stage_type": 1, "stage": 101}}})").value();
        Loop::get().events.dispatch(eventSys::GUIDE_DATA);
        player.wait(1);
        return handOf(*gqvGuideManager().getContentLayer());
    };
    player.tap(teach());  // a chest for stars
    player.tap("领取");
    REQUIRE(player.waitFor("text_gxhd"));
    player.tap(Vec2{20, 20});
    player.wait(1);
    CHECK(handOf(*gqvGuideManager().getContentLayer()).x > 1000);  // the way back
    TASK_DATA.merge({{"status", 1}, {"btn", {{"name", "领取"}}}});
    Loop::get().events.dispatch(eventSys::TASK_DATA);
    const Vec2 claim = findOnScreen(Stage::get(), "领取", Reach::Visible).at(0).middle;
    CHECK((teach() - claim).length() < 20);
}

TEST_CASE("a hand rests while a question is open") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"stage_copy": {"parm": {"force": 0, "stage_type": 1, "stage": 101}}})").value();
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    REQUIRE(player.waitFor("toguild"));
    gqvAlertManager().ask("勇士之魂不足", [] {});
    player.wait(0.2);
    CHECK_FALSE(player.sees("toguild"));
    player.tap("取消");
    CHECK(player.waitFor("toguild"));
}

TEST_CASE("a hand follows the buttons that its touch unfolds") {
    Player player;
    GUIDE_DATA = Value::parse(R"({"stage_copy": {"parm": {"force": 0, "stage_type": 1, "stage": 101}}})").value();
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    for (int touches = 0; touches < 2; ++touches) {  // the compass, then the campaign
        player.wait(1);
        player.tap(handOf(*gqvGuideManager().getContentLayer()));
    }
    CHECK(player.waitFor("home_btn_18"));
}

TEST_CASE("no hand points through what lies over its button") {
    Player player;
    pushScreen("HeroListCtrl");
    player.wait(0.5);
    Node* book = gqvLayerManager().topLayer()->add<Node>();
    book->setSize(Stage::get().view());
    addVeil(*book);
    GUIDE_DATA = Value::parse(R"({"hero_levelup": {"parm": {"force": 0}}})").value();
    Loop::get().events.dispatch(eventSys::GUIDE_DATA);
    player.wait(1);
    CHECK(gqvGuideManager().getContentLayer() == nullptr);
    book->remove();
    player.wait(1);
    CHECK(gqvGuideManager().getContentLayer() != nullptr);
}
