// Tasks, in lines that lead through the game.
#include <algorithm>

#include "base/Entries.h"
#include "constant/gameSys.h"
#include "constant/serverApi/message.h"
#include "constant/taskSys.h"
#include "practice/server/Data.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"
#include "practice/server/items/Claims.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/task/Counsel.h"
#include "practice/server/task/Goals.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {
namespace {

constexpr std::string_view kTakeAward = "/task/award";
constexpr int kElite = 10000;  // stages from there on

Claim awardOf(const Value& lord, const Value& task) {
    return {marksOf(lord), task["tid"].text(), progress(lord, task["goal"]).reached(), task["award"]};
}
bool isTaken(const Value& lord, const Value& task) { return awardOf(lord, task).state() == Claim::Taken; }

// The first one of a chapter that is still to be won.
int nextStage(const Value& lord, int chapter) {
    int place = 1;
    while (place < kStages && starsOf(lord, chapter * 100 + place) > 0) ++place;
    return chapter * 100 + place;
}

// The men whom he shall have drilled are on the parade ground already.
bool areDrilled(const Value& lord, const Value& goal) {
    for (const Value& work : lord["queue"][kRecruitQueue].rows())
        if (goal.at(1).sameText("drilled " + std::to_string(troopKind(work["cid"].integer()).troopClass))) return true;
    return false;
}

// Where it grows already, the highest first, else a free one. 0: others have taken all.
int plotFor(const Value& lord, const Value& building) {
    int found = 0, free = 0;
    for (int place = practiceData("buildings")["plots"]["count"].integer(); place > 0; --place) {
        const Value plot = lord["field"][std::to_string(place)];
        if (!plot["build_id"].present()) free = place;
        const double best = lord["field"][std::to_string(found)]["level"].num();
        if (plot["build_id"].same(building) && plot["level"].num() >= best) found = place;
    }
    return found > 0 ? found : free;
}

Value wayToPlot(const Value& lord, const Value& building) {
    const int place = plotFor(lord, building);
    if (place == 0) {
        const char* full = "田野上没有空地了，先拆除一座别的建筑";
        return Value{{"code", gameSys::kJump_Action_97}, {"pos", 0}, {"prompt", full}};
    }
    const bool stands = lord["field"][std::to_string(place)]["build_id"].present();
    const int target = stands ? taskSys::ResBuildCtrl_UpgradeRes_ID : taskSys::ResBuildCtrl_BuildRes_ID;
    return Value{{"target", target}, {"build_id", building}, {"pos", place}};
}

bool isWorkedOn(const Value& lord, const Value& building) {
    return std::ranges::any_of(
        entriesOf(lord["queue"][kBuildQueue]), [&](const Value& work) { return work["build_id"].same(building); });
}

// Where a task leads.
Value wayOf(const Value& lord, const Value& task) {
    if (areDrilled(lord, task["goal"])) return button("前 往", jump(gameSys::kJump_Action_102));
    Value way = task["way"].copy();
    if (way["target"].is(taskSys::BuidingUpgradeCtrl_SJ_ID) && isWorkedOn(lord, way["build_id"]))
        return button("前 往", jump(gameSys::kJump_Action_94));  // where he sees how long it takes
    if (const GoalProgress now = progress(lord, task["goal"]); way["num"].present() && !now.reached())
        way.set("num", now.need - now.have);  // those who are still missing
    if (way["target"].is(taskSys::HomeMapCtrl_WorldCtrl_ID))
        return button("前 往", request(kErrandWay, Value{{"deed", "hunt"}}));
    if (way["field"].present()) way = wayToPlot(lord, way["field"]);
    if (way["target"].is(taskSys::StageDetailCtrl_TZ_ID) && couldLeadMore(lord, "1"))
        way.set("target", taskSys::FightLineupTeamCtrl_MaxAtk_ID);  // first his men, then the fight
    if (way["stage"].present() && !way["sub_stage"].present())
        way.set("sub_stage", nextStage(lord, way["stage"].integer()));
    return button("前 往", wayTo(way));
}

Value rowOf(const Value& lord, const Value& task) {
    const GoalProgress now = progress(lord, task["goal"]);
    const Value shown = task["face"];
    return Value::record(
        {{"tid", task["tid"]},
         {"title", task["title"]},
         {"do_num", std::min(now.have, now.need)},
         {"need_num", now.need},
         {"status", now.reached() ? 1 : 0},
         {"face", face(shown.at(0).integer(), shown.at(1).integer(), "")},
         {"btn",
          now.reached() ? button("领 取", request(kTakeAward, Value{{"tid", task["tid"]}})) : wayOf(lord, task)}});
}

bool lacksGoods(const Value& lord, const Value& wanted) {
    PlacedBuilding building = buildingOf(wanted, {});
    if (!building.kind.present()) building = buildingOf(wanted, plotFor(lord, wanted));
    return std::ranges::any_of(kProduce, [&](const char* money) {
        return building.kind.present() && moneyOf(lord, money) < costOf(building, levelOf(lord, building), money);
    });
}

bool isTired(const Value& lord) {
    return lord["userdata"]["ap1"]["value"].num() < practiceData("campaign")["stamina"].num();
}

// He can do nothing for it now: builders are busy, stores have to fill, his men rest, or the next box is not there yet.
bool mustWait(const Value& lord, const Value& goal, double now) {
    if (goal.at(1).sameText("box")) return lord["login_award"]["finish_time_at"].num() > now;
    if (goal.at(0).sameText("stage")) return isTired(lord);
    if (!goal.at(0).sameText("level") && !goal.at(0).sameText("begun")) return false;
    const Value building = goal.at(1);
    return isWorkedOn(lord, building) || freePlaces(lord, kBuildQueue) == 0 || lacksGoods(lord, building);
}

// Past the mere city.
bool leadsOn(const Value& button) {
    const auto city = {gameSys::kJump_Action_20, gameSys::kJump_Action_91, gameSys::kJump_Action_94};
    return std::ranges::count(city, button["url"].integer()) == 0;
}

Value taskOf(const Value& lord, const Value& tid);

bool leadsToFight(const Value& lord, const Value& row) {
    const Value task = taskOf(lord, row["tid"]);
    const bool hunts = task["way"]["target"].is(taskSys::HomeMapCtrl_WorldCtrl_ID);
    return row["status"].is(0) && (hunts || task["goal"].at(0).sameText("stage"));
}

// While the first task has to wait there is something else to do: letters bring goods, and other lines have tasks too.
Value meanwhile(const Value& lord, const Value& task, const Value& groups, double now) {
    constexpr int kOnHisOwn = 108;  // until this stage is won he is led
    if (starsOf(lord, kOnHisOwn) == 0 || lord["guide"].size() > 0 || !task["status"].is(0) ||
        !mustWait(lord, taskOf(lord, task["tid"])["goal"], now))
        return {};
    for (const Value& letter : lord["mail"].rows())
        if (awardOf(letter).state() == Claim::Open)
            return Value{
                {"tid", 9100},
                {"title", "领取信件里的物资"},
                {"status", 1},
                {"btn",
                 button("领 取", request(serverApi::message_do_get_all_message_award, Value{{"tag", letter["tab"]}}))}};
    for (std::size_t i = 1; i < groups.size(); ++i)
        for (const Value& row : groups.at(i)["content"].rows())
            if (row["status"].is(1) || (leadsOn(row["btn"]) && !mustWait(lord, taskOf(lord, row["tid"])["goal"], now)))
                return row;
    return {};
}

// Of the city, through which a task's way leads.
Value doorOf(const Value& way) {
    if (way["target"].is(taskSys::HomeMapCtrl_WorldCtrl_ID)) return gameSys::kBUILD_ID_WORLD;
    if (way["field"].present()) return gameSys::kBUILD_ID_RES;
    return way["build_id"];
}

// It leads to a door, or to an elite stage, that has not opened yet.
bool isShut(const Value& lord, const Value& task) {
    const Value goal = task["goal"];
    if (goal.at(0).sameText("stage") && goal.at(1).num() > kElite && !isOpen(lord, stageOf(goal.at(1).integer())))
        return true;
    return isLocked(lord, doorOf(task["way"]));
}

// Nobody needs a bed, or they lie there already: the next task can be done meanwhile.
bool hasNobodyToHeal(const Value& lord, const Value& goal) {
    const bool healing = goal.at(1).sameText("heal") && !progress(lord, goal).reached();
    return healing && (woundedOf(lord) == 0 || lord["queue"][kHealQueue].size() > 0);
}

// What comes first where a stage is the goal and others lie before it.
std::string nextTitle(const Value& lord, const Value& row) {
    const Value goal = taskOf(lord, row["tid"])["goal"], stage = goal.at(0).sameText("stage") ? goal.at(1) : Value();
    const int next = nextStage(lord, stage.integer() / 100);
    const bool isNear = !stage.present() || stage.num() > kElite || next >= stage.integer();
    return isNear ? row["title"].text() : "先通过" + stageOf(next).name();
}

// The bar of the pages shows the first task of the first line.
Value barOf(const Value& lord, const Value& row) {
    if (!row.present()) return Value{{"tid", 0}, {"status", 0}, {"no_show", 1}};
    Value bar = Value{
        {"btn_type", row["status"].is(1) ? 2 : 1}, {"task_guide", 1}, {"task_award", 1}, {"force", 0}, {"no_show", 0}};
    for (const char* field : {"tid", "status", "btn"}) bar.set(field, row[field]);
    bar.set("title", nextTitle(lord, row));
    return bar;
}

void showTasks(Call& call) {
    Value groups = Value::list(), first;
    int finished = 0;
    const Value lines = practiceData("tasks")["lines"];
    const bool undead = isUndead(call.lord);
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Value line = lines.at(i), tasks = line["tasks"];
        Value rows = Value::list();
        for (std::size_t n = 0; n < tasks.size() && rows.size() < line["shows"].num(); ++n)
            if (const Value task = tasks.at(n);
                !isTaken(call.lord, task) && !isShut(call.lord, task) && !hasNobodyToHeal(call.lord, task["goal"]))
                rows.push(rowOf(call.lord, forPeople(task, undead)));
        for (const Value& row : rows.rows()) finished += row["status"].is(1) ? 1 : 0;
        if (i == 0) first = rows.at(0);
        groups.push({{"type", line["type"]}, {"title", line["title"]}, {"content", rows}});
    }
    if (const Value other = meanwhile(call.lord, first, groups, call.now); other.present()) first = other;
    const bool won = first["status"].is(1);  // then his award comes first
    Value counsel = won ? Value() : call.lord["lesson_task"];
    if (!won && !counsel.present()) counsel = counselFor(call.lord);
    if (!counsel.present() && leadsToFight(call.lord, first)) counsel = beforeFight(call.lord, call.now);
    if (counsel.present()) {
        first = counsel.copy();
        first.set("status", 0);
        if (!counsel["btn"].present()) first.set("btn", wayOf(call.lord, counsel));
    }
    call.lord.set("task", barOf(call.lord, first));
    call.lord.set("task_list", Value{{"status", 1}, {"list", groups}});
    remind(call.lord, gameSys::kREDDOT_TASK_MAIN, finished);
}

Value taskOf(const Value& lord, const Value& tid) {
    const Value lines = practiceData("tasks")["lines"];
    for (const Value& row : lines.rows())
        for (const Value& entry : row["tasks"].rows())
            if (entry["tid"].sameText(tid)) return forPeople(entry, isUndead(lord));
    return {};
}

std::vector<Value> followersOf(const Value& tid) {
    std::vector<Value> after;
    bool found = false;
    for (const Value& line : practiceData("tasks")["lines"].rows()) {
        for (const Value& entry : line["tasks"].rows()) {
            if (found) after.push_back(entry);
            found = found || entry["tid"].sameText(tid);
        }
        if (found) break;
    }
    return after;
}

Value takeAward(Call& call) {
    const Value task = taskOf(call.lord, call.parm["tid"]);
    if (!task.present()) return refuse("没有这个任务");
    if (const Value refusal = claim(call, awardOf(call.lord, task)); refusal.present()) return refusal;
    gainExperience(call, task["exp"].integer());
    // Whoever is ahead of his tasks gets the next ones' awards with it, as many as are seen at a glance.
    constexpr std::size_t kRow = 5;
    for (const Value& next : followersOf(task["tid"])) {
        const Value done = forPeople(next, isUndead(call.lord));
        if (isTaken(call.lord, done)) continue;
        const bool hasRoom = call.more["award"]["list"].size() + done["award"].size() <= kRow;
        if (awardOf(call.lord, done).state() != Claim::Open || !hasRoom) break;
        claim(call, awardOf(call.lord, done));
        gainExperience(call, done["exp"].integer());
    }
    return {};
}

Value tellHowLong(Call& call) {
    const double left = std::ceil(call.parm["until"].num() - call.now);
    tell(call, left > 0 ? "还有" + std::to_string(static_cast<int>(left)) + "秒" : "他们到了");
    return {};
}

}  // namespace

void tasks(Server& server) {
    server.on(kStillToWait, tellHowLong);
    server.afterRequest(showTasks);
    server.on(kTakeAward, takeAward);
}

}  // namespace qv
