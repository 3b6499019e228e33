#include <doctest/doctest.h>

#include "base/Entries.h"
#include "constant/serverApi/act.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/others.h"
#include "constant/taskSys.h"
#include "practice/Visitor.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/task/Counsel.h"

using namespace qv;

namespace {

struct Settled {
    Settled() {
        visitor.begin();
        lord = visitor.server.lastLord();
    }
    std::string told() {  // in the task bar
        visitor.ask(serverApi::randname);
        return lord["task"]["title"].text();
    }

    Visitor visitor;
    Value lord;
};

// A new hero has come to a lord whom the tutorial still teaches, and the fourth place is free.
Value lordWithNewHero(Visitor& visitor) {
    visitor.begin();
    Value lord = visitor.server.lastLord();
    lord.erase("taught");
    recordIn(lord, "deeds").set("build", 1);
    lord["userdata"].set("v_level", 5);
    lord["heroes"].set("99", Value{{"bid", 99}, {"cid", 120}, {"level", 1}, {"star", 1}});
    lord["teams"]["1"].erase("4");
    return lord;
}

}  // namespace

TEST_CASE("the tutorial leads through the first upgrade, whose task is paid once and makes room for the next") {
    Visitor visitor;
    visitor.settled = false;
    const Value first = visitor.begin();
    CHECK(first["guide"]["newbie_guide"].present());
    const Value way = first["task"]["btn"];
    CHECK(!visitor.ask("/task/award", Value::record({{"tid", first["task"]["tid"]}}))["ok"].is(1));

    const Value started =
        visitor.ask("/building/start", Value::record({{"build_id", way["parm"]["build_id"]}, {"pos", 0}}));
    CHECK(started["guide"].size() == 0);
    CHECK(started["guide"].present());  // an empty one ends the guide
    visitor.clock.advance(3600);
    const Value finished = visitor.ask(serverApi::randname);
    CHECK(finished["task"]["status"].is(1));
    CHECK(finished["userdata"]["remind"]["task_main"].num() >= 1);

    const double food = visitor.ask(serverApi::main_index)["userdata"]["r_money9"]["value"].num();
    const Value button = finished["task"]["btn"];
    const Value paid = visitor.ask(button["url"].text(), button["parm"].copy());
    CHECK(paid["award"]["list"].at(0)["name"].text() == "粮食");
    CHECK(paid["userdata"]["r_money9"]["value"].num() == food + 1500);
    CHECK(paid["task"]["tid"].is(1002));
    CHECK(paid["guide"]["newbie_guide"]["parm"]["sub_stage"].is(101));
    CHECK(!visitor.ask(button["url"].text(), button["parm"].copy())["ok"].is(1));
}

TEST_CASE("a lesson about an award waits until the award does, however far ahead the lord is") {
    Visitor visitor;
    visitor.settled = false;
    visitor.begin();
    Value lord = visitor.server.lastLord();
    recordIn(lord, "campaign").set("101", 3);  // won before his castle has grown
    visitor.ask("/building/start", Value::record({{"build_id", 2}, {"pos", 0}}));
    visitor.ask(serverApi::randname);
    CHECK(lord["guide"].size() == 0);
}

TEST_CASE("a new hero whose place is taken is led behind it, not before") {
    Visitor visitor;
    const Value lord = lordWithNewHero(visitor);
    REQUIRE(lord["teams"]["1"]["5"].present());
    visitor.ask(serverApi::randname);
    CHECK(lord["guide"]["team_hero"]["parm"]["pos"].is(4));  // the third is free, too
}

TEST_CASE("a lesson calls nobody back who has left it for something else") {
    Visitor visitor;
    const Value lord = lordWithNewHero(visitor);
    const auto isTaught = [&](std::string_view asks) {
        visitor.ask(asks);
        return lord["guide"]["team_hero"].present();
    };
    REQUIRE(isTaught(serverApi::hero_list));  // before he has been there
    REQUIRE(isTaught(serverApi::game_team));
    CHECK(isTaught(serverApi::roomlog));       // can be read anywhere
    CHECK(isTaught(serverApi::main_index));    // a slow line asks for it, too
    CHECK(isTaught(serverApi::fight_result));  // and tells twice how his last battle has ended
    CHECK_FALSE(isTaught(serverApi::hero_list));
    CHECK_FALSE(isTaught(serverApi::game_team));
}

TEST_CASE_FIXTURE(Settled, "who has lost a battle is told what would help him most, until he wins again") {
    const std::string before = told();
    noteBattle(lord, false);
    lord.set("wounded", Value{{"101", 20}});
    CHECK(told() != "在医疗所治好伤兵");  // nobody misses them
    const Value infantry = lord["troops"]["101"];
    lord["troops"].erase("101");
    CHECK(told() == "在医疗所治好伤兵");
    const Value castle = lord["homemap"]["2"]["level"];
    lord["homemap"]["2"].set("level", 4);
    CHECK(told() == before);  // it is done, and he shall take his award first
    lord["homemap"]["2"].set("level", castle);
    lord["homemap"]["11"].set("is_open", 0);
    CHECK(told() != "在医疗所治好伤兵");  // the doctors have not come yet
    lord["homemap"]["11"].set("is_open", 1);
    lord["troops"].set("101", infantry);
    lord.erase("wounded");
    lord["troops"].set("201", Value());  // his archers are gone
    CHECK(told() == "补充弓手");
    Value marches = recordIn(lord, "marches");
    marches.set("7", Value{{"bands", Value::list({"1|201_20|"})}, {"status", 1}, {"time", 1e12}});
    CHECK(told() != "补充弓手");  // they come back
    marches.erase("7");
    addTroops(lord, 201, 40);
    for (Value cell : entriesOf(lord["teams"]["1"])) cell.setAt(2, 0), cell.setAt(3, 0);
    CHECK_FALSE(told().starts_with("补充"));  // they are at home, though nobody has taken them along
    lord["troops"].erase("201");
    addMoney(lord, "9", -moneyOf(lord, "9"));  // nobody is sent to the barracks without grain
    CHECK(told().ends_with("位英雄穿上装备"));
    lord.erase("gear");
    lord.set("bag", Value::record());
    CHECK(told() == before);  // nothing is left to be done
    addItems(lord, 9501, 20);
    CHECK(told() == before);
    noteBattle(lord, false);
    CHECK(told().starts_with("给英雄喝经验药水"));
    noteBattle(lord, true);
    CHECK(told() == before);
}

TEST_CASE_FIXTURE(Settled, "nobody is sent into a battle while soldiers whom he misses are nearly ready") {
    for (const int before : {1001, 1002, 1003, 1004, 1005, 1028, 1006, 1029, 1007, 1008})
        marksOf(lord).set(std::to_string(before), 1);
    lord.set("campaign", Value{{"105", 3}});
    const std::string fight = told();
    lord["troops"].set("101", Value());
    REQUIRE(visitor.ask(serverApi::do_army_recruit, {{"cid", 101}, {"num", 6}})["ok"].is(1));
    CHECK(told() == "等新兵列队完毕");
    const Value wait = lord["task"]["btn"];  // tells how long, and leads nowhere
    CHECK(visitor.ask(wait["url"].text(), wait["parm"].copy())["msgs"].json().find("秒") != std::string::npos);
    visitor.clock.advance(60);
    CHECK(told() == fight);

    lord["troops"].set("101", Value());
    lord.set("wounded", Value{{"101", 8}});
    REQUIRE(visitor.ask(serverApi::do_army_cure, {{"cure_ids", "101:8"}})["ok"].is(1));
    CHECK(told() == "等伤兵归队");
}

TEST_CASE_FIXTURE(Settled, "whoever has no soldiers is led to the barracks before his very first battles") {
    marksOf(lord).set("1001", 1);
    const std::string fight = told();
    REQUIRE(fight.starts_with("拿下"));
    lord.set("troops", Value::record());
    CHECK(told().starts_with("补充"));
    addTroops(lord, 101, 20);
    CHECK(told() == fight);
}

TEST_CASE_FIXTURE(Settled, "a task to heal the wounded waits while there are none, or all of them lie in bed") {
    for (const int before : {1001, 1002, 1003, 1004, 1005, 1028, 1006, 1029, 1007, 1008, 1030, 1031})
        recordIn(lord, "taken").set(std::to_string(before), 1);
    CHECK(told() == "招募十名步兵");
    lord.set("wounded", Value{{"101", 4}});
    CHECK(told() == "在医疗所治好伤兵");
    REQUIRE(visitor.ask(serverApi::do_army_cure, Value{{"cure_ids", "101:4"}})["ok"].is(1));
    CHECK(told() == "招募十名步兵");
    visitor.clock.advance(3600);
    CHECK(told() == "在医疗所治好伤兵");
    CHECK(lord["task"]["status"].is(1));
}

TEST_CASE_FIXTURE(
    Settled, "whoever is ahead of his tasks takes the next ones' awards too, as many at once as are seen at a glance") {
    recordIn(lord, "campaign").set("106", 3);
    recordIn(lord, "campaign").set("108", 3);
    for (const char* deed : {"wear", "research"}) recordIn(lord, "deeds").set(deed, 1);
    const auto take = [&](int task) {
        return visitor.ask("/task/award", Value{{"tid", task}})["award"]["list"].size();
    };
    CHECK(take(1008) == 2);
    CHECK(take(1030) == 0);  // came with it
    CHECK(take(1009) == 4);
    CHECK(take(1010) == 2);
}

TEST_CASE_FIXTURE(Settled, "a task to recruit asks for those who are still missing") {
    for (const int before : {1001, 1002, 1003, 1004}) recordIn(lord, "taken").set(std::to_string(before), 1);
    REQUIRE(told() == "招募七名骑兵");
    CHECK(lord["task"]["btn"]["parm"]["num"].is(7));
    recordIn(lord, "deeds").set("drilled 3", 5);
    told();
    CHECK(lord["task"]["btn"]["parm"]["num"].is(2));
    lord.erase("taught");
    for (const char* done : {"build", "train"}) recordIn(lord, "deeds").set(done, 1);
    recordIn(lord, "campaign").set("101", 3);
    told();
    CHECK(lord["guide"]["recruit_army"]["parm"]["num"].is(2));
    recordIn(lord, "queue").set("2", Value::list({Value{{"cid", 101}, {"num", 10}, {"time_at", 1e12}}}));
    told();
    CHECK_FALSE(lord["guide"]["recruit_army"].present());  // it would have him hurry these
}

TEST_CASE_FIXTURE(
    Settled,
    "a task for the fields leads to the best one of its kind, else to free land, else says what is in the way") {
    const auto way = [&] {
        told();
        return lord["task_list"]["list"].at(1)["content"].at(0)["btn"]["parm"];  // a farm is wanted
    };
    const auto plot = [](int building, int level) { return Value{{"build_id", building}, {"level", level}}; };
    lord.set("field", Value{{"1", plot(14, 9)}, {"2", plot(13, 1)}, {"4", plot(13, 2)}});
    CHECK(way()["pos"].is(4));
    CHECK(way()["target"].is(taskSys::ResBuildCtrl_UpgradeRes_ID));
    for (const char* farm : {"2", "4"}) lord["field"].erase(farm);
    CHECK(way()["pos"].is(2));
    CHECK(way()["target"].is(taskSys::ResBuildCtrl_BuildRes_ID));
    for (int place = 1; place <= 12; ++place) lord["field"].set(std::to_string(place), plot(14, 1));
    CHECK(way()["pos"].is(0));
    CHECK(way()["prompt"].present());
}

TEST_CASE("no task and no lesson leads to what has not opened yet") {
    Visitor visitor;
    visitor.settled = false;
    visitor.begin();
    Value lord = visitor.server.lastLord();
    for (const char* done : {"build", "lost 105"}) recordIn(lord, "deeds").set(done, 1);  // his castle is as it was
    for (const int before : {3001, 3002, 3011, 3003, 3004, 3005})
        recordIn(lord, "taken").set(std::to_string(before), 1);
    visitor.ask(serverApi::randname);
    CHECK_FALSE(lord["guide"]["recruit_hero"].present());  // at the altar
    const Value groups = lord["task_list"]["list"];
    CHECK(groups.at(1)["content"].size() == 0);  // the fields
    for (const Value& row : groups.at(2)["content"].rows()) CHECK(row["title"].text() != "闯入狼王巢穴");
    lord["homemap"]["6"].set("is_open", 1);
    visitor.ask(serverApi::randname);
    CHECK(lord["guide"]["recruit_hero"].present());
}

TEST_CASE_FIXTURE(Settled, "the lesson of the elite stages brings the stamina that they need, once") {
    lord.erase("taught");
    for (const char* done : {"build", "train", "drilled 3", "lost 105", "wear"}) recordIn(lord, "deeds").set(done, 9);
    for (const char* stage : {"101", "105", "108"}) recordIn(lord, "campaign").set(stage, 3);
    recordIn(lord, "taken").set("1009", 1);
    const auto stamina = [&] { return lord["userdata"]["ap1"]; };
    stamina().set("value", 3);
    told();
    CHECK(lord["guide"]["stage_copy"].present());
    CHECK(stamina()["value"].num() >= 12);
    stamina().set("value", 3);
    told();
    CHECK_FALSE(lord["guide"]["stage_copy"].present());
}

TEST_CASE("deeds of the day fill its boxes, and midnight empties them") {
    Visitor visitor;
    visitor.begin();
    const auto box = [&] { return visitor.ask(serverApi::main_task_list)["data"]["box_list"].at(0)["status"].num(); };
    const Value wanted = Value::record({{"box_id", 1}});
    CHECK(!visitor.ask(serverApi::main_task_point_award, wanted.copy())["ok"].is(1));
    for (const int building : {12, 3, 11}) {
        visitor.ask("/building/start", Value::record({{"build_id", building}, {"pos", 0}}));
        visitor.clock.advance(600);
    }
    CHECK(box() == 1);
    CHECK(visitor.ask(serverApi::main_task_point_award, wanted.copy())["award"]["list"].size() == 2);
    CHECK(box() == 2);
    visitor.clock.advance(86400);
    CHECK(box() == 0);
}

TEST_CASE("a mystery box opens when its time has come, and the next takes longer") {
    Visitor visitor;
    const Value waiting = visitor.begin()["login_award"];
    CHECK(visitor.ask(serverApi::act_get_secret_box)["data"]["finish_time"].num() == waiting["finish_time"].num());
    visitor.clock.advance(waiting["finish_time"].num());
    const Value opened = visitor.ask(serverApi::act_get_secret_box);
    CHECK(opened["award"]["list"].size() == 1);
    CHECK(opened["login_award"]["finish_time"].num() > waiting["finish_time"].num());
}

TEST_CASE("the exam knows its answers and pays for each once") {
    Visitor visitor;
    Value gold = visitor.begin()["userdata"]["v_money1"];
    const Value question = visitor.ask(serverApi::act_exam)["data"]["msg"];
    const Value answer = question["button"].at(1);
    const Value checked = visitor.ask(answer["url"].text(), answer["parm"].copy());
    const bool right = checked["data"]["result"].is(1);
    CHECK(checked["userdata"]["v_money1"].num(gold.num()) == gold.num() + (right ? 2000 : 0));
    CHECK(checked["data"]["msg"]["title"].text() != question["title"].text());
    for (int i = 0; i < 4; ++i) visitor.ask(answer["url"].text(), answer["parm"].copy());
    CHECK(!visitor.ask(serverApi::act_exam)["data"]["msg"].present());
}
