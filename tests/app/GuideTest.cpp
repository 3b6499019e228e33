#include <doctest/doctest.h>

#include "app/Game.h"
#include "app/guide/TaskPath.h"
#include "app/navigation/PageCtrl.h"
#include "app/player/PlayerTables.h"
#include "constant/taskSys.h"
#include "kit/qvButton.h"

using namespace qv;
using namespace qv::taskSys;

namespace {

// A page with buttons that tasks know, in a row.
class Stop : public PageCtrl {
public:
    Stop(std::string name, std::vector<int> steps) : PageCtrl(std::move(name)) {
        float x = 50;
        for (const int step : steps) {
            auto* button = add<qvButton>(
                Vec2{x, 300}, ButtonOptions{.size = Size{60, 60}, .clickCallback = [this, step] { pressed = step; }});
            fileTaskButton(step, button);
            x += 100;
        }
        guildbackBtn = add<qvButton>(
            Vec2{1000, 600}, ButtonOptions{.size = Size{60, 60}, .clickCallback = [this] { closeSelf(); }});
    }
    int pressed = 0;
};

struct Tour : Game {
    Stop* open(const char* name, std::vector<int> steps) {
        auto* page = static_cast<Stop*>(gqvLayerManager().push(std::make_unique<Stop>(name, std::move(steps))));
        wait(0.45);  // until it can be touched
        return page;
    }
    bool pointed() {
        wait(0.2);  // until the button rests
        return gqvGuideManager().getContentLayer() != nullptr;
    }
};

constexpr Vec2 kFirst{50, 300}, kSecond{150, 300}, kThird{250, 300}, kBack{1000, 600}, kBeside{700, 100};

}  // namespace

TEST_CASE("a task's way leads over the buttons of the screens in between") {
    struct Case {
        int from, target;
        std::vector<int> steps;
        bool elite = false;
    };
    const Case cases[] = {
        {HomeMapCtrl_ID, StageMapCtrl_JY_ID, {HomeMapCtrl_MENU2_ID, HomeMapCtrl_StageMapCtrl_ID, StageMapCtrl_JY_ID}},
        {HomeMapCtrl_ID,
         ResearchCtrl_SELITEM_ID,
         {HomeMapCtrl_BUILD_ID, HomeMapCtrl_RIGHT_ID, ResearchCtrl_SELITEM_ID}},
        {StageMapCtrl_ID,
         StageDetailCtrl_TZ1_ID,
         {StageMapCtrl_JY_ID, StageMapCtrl_StageDetailCtrl_ID, StageDetailCtrl_TZ1_ID, FightLineupTeamCtrl_ZDBT_ID}},
        {StageMapCtrl_ID,
         StageDetailCtrl_TZ_ID,
         {StageMapCtrl_StageListCtrl_ID, StageListCtrl_StageDetailCtrl_ID, StageDetailCtrl_TZ_ID,
          FightLineupTeamCtrl_ZDBT_ID}},
        {StageMapCtrl_ID,
         StageDetailCtrl_SD_ID,
         {StageMapCtrl_JY_ID, StageMapCtrl_StageDetailCtrl_ID, StageDetailCtrl_SD_ID}},
        {StageMapCtrl_ID,
         StageDetailCtrl_SD1_ID,
         {StageMapCtrl_StageListCtrl_ID, StageListCtrl_StageDetailCtrl_ID, StageDetailCtrl_SD1_ID}},
        {StageMapCtrl_ID,
         StageDetailCtrl_FightLineupTeamCtrl_ID,
         {StageMapCtrl_StageListCtrl_ID, StageListCtrl_StageDetailCtrl_ID, StageDetailCtrl_FightLineupTeamCtrl_ID}},
        {StageMapCtrl_ID,
         StageDetailCtrl_FightLineupTeamCtrl_ID,
         {StageMapCtrl_JY_ID, StageMapCtrl_StageDetailCtrl_ID, StageDetailCtrl_FightLineupTeamCtrl_ID},
         true},
        {ResearchMapCtrl_ID, QueuePopCtrl_jS_ID, {ResearchMapCtrl_QueuePopCtrl_ID, QueuePopCtrl_jS_ID}},
        {ResearchCtrl_ID,
         QueuePopCtrl_jS_ID,
         {ResearchCtrl_SELITEM_ID, ResearchMapCtrl_QueuePopCtrl_ID, QueuePopCtrl_jS_ID}},
        {BuidingSpeedCtrl_ID, BuidingSpeedCtrl_JSJS_ID, {BuidingSpeedCtrl_JSJS_ID}},
        {TaskCtrl_ID, StageMapCtrl_JY_ID, {}},
    };
    for (const Case& c : cases) {
        CAPTURE(c.from);
        CAPTURE(c.target);
        CHECK(findSteps(c.from, c.target, c.elite) == c.steps);
    }
}

TEST_CASE("a task leads from the city to its goal, button by button") {
    Tour game;
    Stop* city =
        game.open("HomeMapCtrl", {HomeMapCtrl_MENU2_ID, HomeMapCtrl_StageMapCtrl_ID, HomeMapCtrl_HeroListCtrl_ID});
    GUIDE_DATA = *Value::parse(R"({"equip_upgrade": {}})");  // a lesson at the heroes' button has to wait
    Guide::get().exeTask(Value::record({{"target", StageMapCtrl_JY_ID}}));
    CHECK(game.pointed());
    game.tap(kFirst);  // the hole is open: the real button is pressed
    CHECK(city->pressed == HomeMapCtrl_MENU2_ID);
    CHECK(game.pointed());
    game.tap(kSecond);
    CHECK(city->pressed == HomeMapCtrl_StageMapCtrl_ID);
    game.wait(1);
    CHECK_FALSE(game.pointed());
    game.open("StageMapCtrl", {StageMapCtrl_JY_ID});
    CHECK(game.pointed());
}

TEST_CASE("whoever is on his way already is led on from there") {
    Tour game;
    Stop* map = game.open("StageMapCtrl", {StageMapCtrl_PT_ID, StageMapCtrl_JY_ID, StageMapCtrl_StageDetailCtrl_ID});
    map->TASKID = StageMapCtrl_JY_ID;  // it shows the elite stages
    Guide::get().exeTask(Value::record({{"target", StageDetailCtrl_TZ1_ID}, {"force", 1}}));
    REQUIRE(game.pointed());
    game.tap(kThird);
    CHECK(map->pressed == StageMapCtrl_StageDetailCtrl_ID);
}

TEST_CASE("a touch beside the pointer ends the task and reaches the screen") {
    Tour game;
    Stop* city = game.open("HomeMapCtrl", {HomeMapCtrl_MENU2_ID, HomeMapCtrl_StageMapCtrl_ID});
    Guide::get().exeTask(Value::record({{"target", StageMapCtrl_JY_ID}}));
    REQUIRE(game.pointed());
    game.wait(1);  // he has seen it
    game.tap(kSecond);
    CHECK(city->pressed == HomeMapCtrl_StageMapCtrl_ID);
    game.open("StageMapCtrl", {StageMapCtrl_JY_ID});
    CHECK_FALSE(game.pointed());
}

TEST_CASE("a touch beside a hand that holds him ends the task, too, but he has to obey that hand") {
    Tour game;
    Stop* city = game.open("HomeMapCtrl", {HomeMapCtrl_MENU2_ID, HomeMapCtrl_StageMapCtrl_ID});
    Guide::get().exeTask(Value{{"target", StageMapCtrl_JY_ID}, {"force", 1}});
    REQUIRE(game.pointed());
    game.tap(kSecond);
    CHECK(city->pressed == 0);
    CHECK(game.pointed());
    game.tap(kFirst);
    CHECK(city->pressed == HomeMapCtrl_MENU2_ID);
    game.wait(1);
    CHECK_FALSE(game.pointed());
}

TEST_CASE("where no way leads on, the player is sent back and led from there") {
    Tour game;
    game.open("HomeMapCtrl", {HomeMapCtrl_MENU2_ID});
    game.open("TaskCtrl", {});
    Guide::get().exeTask(Value::record({{"target", StageMapCtrl_JY_ID}, {"force", 0}}));
    CHECK(game.pointed());
    game.tap(kBack);
    CHECK(gqvLayerManager().topLayer()->name() == "HomeMapCtrl");
    CHECK(game.pointed());
}

TEST_CASE("a task has a word to say at its goal, though no button answers for that") {
    Tour game;
    game.open("HomeMapCtrl", {HomeMapCtrl_MENU2_ID});
    Guide::get().exeTask(Value{{"target", HomeMapCtrl_LJ_ID}, {"tips", "above the castle"}});
    CHECK(game.pointed());
    game.tap(kBeside);
    CHECK_FALSE(game.pointed());
}

TEST_CASE("a forced cover leaves only its hole open") {
    Tour game;
    Stop* page = game.open("HomeMapCtrl", {1, 2});
    std::string told;
    const auto tell = [&told](const char* what) { return [&told, what] { told += what; }; };
    auto& guide = gqvGuideManager();
    guide.createCoverByRect({.rect = {20, 270, 60, 60}, .callback = tell("hole "), .coverCallback = tell("beside ")});
    game.tap(kSecond);
    CHECK(page->pressed == 0);
    CHECK(game.pointed());
    game.tap(kFirst);
    CHECK(page->pressed == 1);
    CHECK_FALSE(game.pointed());
    CHECK(told == "beside hole ");
}

TEST_CASE("nobody is locked out by a guide whose button is missing, or by a wait that has ended") {
    Tour game;
    Stop* page = game.open("HomeMapCtrl", {1});
    gqvGuideManager().createCoverByRect({.rect = qvGuideManager::getRect(nullptr)});
    game.tap(kFirst);
    CHECK(page->pressed == 1);

    page->pressed = 0;
    {
        GuideHold hold;
        hold.lay();
        game.tap(kFirst);
        CHECK(page->pressed == 0);
    }
    game.tap(kFirst);
    CHECK(page->pressed == 1);
}

TEST_CASE("a hand ends with the touch under which its button goes, and makes room for the next one") {
    Tour game;
    Stop* page = game.open("HomeMapCtrl", {1});
    gqvGuideManager().createCoverByRect({.button = page->getTaskButton(1, {}), .force = false});
    REQUIRE(game.pointed());
    game.stage.touchBegan(0, kFirst);
    page->getTaskButton(1, {})->remove();
    game.wait(0.2);
    game.stage.touchEnded(0, kFirst);
    CHECK_FALSE(game.pointed());
}

TEST_CASE("a hand keeps clear of the menu that hides a building's foot") {
    Tour game;
    Stop* city = game.open("HomeMapCtrl", {});
    auto* wall = city->add<qvButton>(Vec2{500, 130}, ButtonOptions{.size = Size{300, 200}, .swallowTouches = false});
    city->add<qvButton>(Vec2{500, 65}, ButtonOptions{.size = Size{90, 90}});
    gqvGuideManager().createCoverByRect({.button = wall});
    REQUIRE(game.pointed());
    const Node* hole = gqvGuideManager().getContentLayer()->child("hole");
    REQUIRE(hole);
    CHECK(hole->screenBox().y == doctest::Approx(110));
}

TEST_CASE("a story is told line by line") {
    Tour game;
    int ends = 0;
    const Value lines = Value::list({Value::record({{"text", "一"}}), Value::record({{"text", "二"}})});
    gqvGuideManager().createStoryView({}, lines, {{568, 250}, [&] { ++ends; }});
    game.tap(kBeside);
    CHECK(game.pointed());
    game.tap(kBeside);
    CHECK_FALSE(game.pointed());
    CHECK(ends == 1);
    std::string speech;
    for (int i = 0; i < 60; ++i) speech += "一二三四五";
    gqvGuideManager().createStoryView({}, Value::list({Value{{"text", speech}}}), {{568, 250}});
    const Node* sheet = gqvGuideManager().getContentLayer()->children().front()->children().back().get();
    REQUIRE(sheet->children().size() == 1);
    CHECK(sheet->children().front()->box().y > 30);
    gqvGuideManager().createStoryView({}, Value::list(), {{568, 250}, [&] { ++ends; }});
    CHECK(ends == 2);
}

TEST_CASE("a guide holds the player only where he must follow it") {
    Tour game;
    struct Case {
        const char* guide;
        bool forced, withAwards;
    };
    const Case cases[] = {
        {"{}", false, false},
        {R"({"newbie_guide": {"parm": {"stage": 1}}})", true, true},
        {R"({"newbie_guide": {"parm": {"stage": 1, "award_status": 1}}})", false, true},
        {R"({"world": {}})", true, true},
        {R"({"build_home": {}})", false, false},
    };
    for (const Case& c : cases) {
        CAPTURE(c.guide);
        GUIDE_DATA = *Value::parse(c.guide);
        CHECK(qvGuideManager::hasForceGuide() == c.forced);
        CHECK(qvGuideManager::hasForceGuide(true) == c.withAwards);
        CHECK(qvGuideManager::checkGuide(kGUIDE_ID_NEWBIE, 1) == (c.forced && GUIDE_DATA["newbie_guide"].present()));
    }
}
