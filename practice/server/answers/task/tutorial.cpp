// The tutorial takes new lords by the hand, one step of data/tutorial.json at a time.
#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/task/Goals.h"

namespace qv {
namespace {

// Who gets stuck is let go after so many seconds; the tasks still tell him the way.
constexpr double kPatience = 900;

bool ownsGear(const Value& lord, const Value& kind) {
    return std::ranges::any_of(entriesOf(lord["gear"]), [&](const Value& piece) { return piece["cid"].same(kind); });
}

// By how much he has less of it than a lesson needs.
double lacks(const Value& lord, const Value& need) {
    const Value kind = need.at(0), wanted = need.at(1);
    if (kind.sameText("gear")) return ownsGear(lord, wanted) ? 0 : 1;
    if (kind.sameText("stamina")) return wanted.num() - lord["userdata"]["ap1"]["value"].num();
    return wanted.num() - (kind.isText() ? moneyOf(lord, kind.text()) : itemsOf(lord, kind.integer()));
}

void bring(Call& call, const Value& need) {
    const double number = lacks(call.lord, need);
    if (number <= 0) return;
    const Value kind = need.at(0);
    const int whole = static_cast<int>(std::ceil(number));
    if (kind.sameText("gear"))
        addGear(call, need.at(1).integer());
    else if (kind.sameText("stamina"))
        addStamina(call, whole);
    else if (kind.isText())
        addMoney(call.lord, kind.text(), number);
    else
        addItems(call.lord, kind.integer(), whole);
}

// Where a new hero shall stand, or another free place. 0: all are taken, and nobody has to go for him.
int placeFor(const Value& lord, int wanted) {
    const auto isFree = [&](int place) { return isFreePlace(lord, "1", place); };
    if (isFree(wanted)) return wanted;
    constexpr int kRank = 3;  // places are counted from the front: rather behind than before it
    const int front = (wanted - 1) / kRank * kRank;
    for (int i = 0; i < kCells; ++i)
        if (const int place = (front + i) % kCells + 1; isFree(place)) return place;
    return 0;
}

bool areReached(const Value& lord, const Value& goals) {
    if (goals.at(0).isText()) return progress(lord, goals).reached();
    for (const Value& goal : goals.rows())
        if (!progress(lord, goal).reached()) return false;
    return true;
}

// It leads into a building that has not opened yet.
bool isShut(const Value& lord, const Value& guide) {
    for (const std::string& lesson : guide.keys())
        if (isLocked(lord, guide[lesson]["parm"]["build_id"])) return true;
    return false;
}

// Nobody is led to hurry, with his sandglass or with gems, other men than the lesson wants.
bool drillsOthers(const Value& lord, const Value& guide) {
    const Value wanted = guide["recruit_army"]["parm"]["card_id"];
    if (!wanted.present()) return false;
    for (const Value& drill : lord["queue"][kRecruitQueue].rows())
        if (!drill["cid"].same(wanted)) return true;
    return false;
}

// The client asks for these by itself, or wherever he is: for all its tables also on a slow line.
bool tellsNothing(std::string_view path) {
    constexpr std::string_view kAnywhere[] = {
        serverApi::login,    serverApi::main_index, serverApi::building_queue_finish, serverApi::fight_result,
        serverApi::randname, serverApi::roomlog,    serverApi::roomworldchat,         serverApi::guildchat};
    return path.empty() || std::ranges::count(kAnywhere, path) > 0;
}

// He has been where the lesson is held (`at`), or goes into a battle that it is not about, and now does something else:
// nobody calls him back.
bool turnsAway(const Call& call, const Value& step, Value lesson) {
    const auto isThere = [&](const Value& place) { return call.path.starts_with(place.text()); };
    if (tellsNothing(call.path)) return false;
    if (std::ranges::any_of(entriesOf(step["at"]), isThere)) return lesson.set("seen", 1), false;
    return lesson["seen"].present() || (step["at"].present() && call.path.starts_with("/fight/"));
}

// Its hand knows only the way into battle. Where men wait for his heroes his task leads him, to them first.
bool passesMen(const Value& lord, const Value& guide) {
    const Value fight = guide["newbie_guide"];
    return fight["parm"]["sub_stage"].present() && !fight["lineup"].present() && couldLeadMore(lord, "1");
}

bool countsFromItsBegin(const Value& step) { return step["until"].at(0).sameText("once more"); }

// Once `from` is reached and before `until` is, unless he could not follow it now.
bool fits(const Value& lord, const Value& step) {
    if (step["from"].present() && !areReached(lord, step["from"])) return false;
    if (step["unless"].present() && progress(lord, step["unless"]).reached()) return false;
    const Value guide = step["guide"];
    if (isShut(lord, guide) || drillsOthers(lord, guide) || passesMen(lord, guide)) return false;
    const Value joins = step["guide"]["team_hero"]["parm"];
    if (joins.present() && (!serves(lord, joins["card_id"]) || placeFor(lord, joins["pos"].integer()) == 0))
        return false;
    return countsFromItsBegin(step) || !progress(lord, step["until"]).reached();
}

// Begins the lesson when its time has come. False: he is not to see it now.
// No lesson asks for what he does not have: as it begins he gets it, and later it waits until he has it again.
bool teach(Call& call, const Value& step) {
    Value lessons = recordIn(call.lord, "lessons");
    const std::string name = step["name"].text(), deed = step["until"].at(1).text();
    if (step["unless"].present() && progress(call.lord, step["unless"]).reached() && lessons[name].present())
        lessons[name].set("left", 1);  // once is enough, whatever he does with it
    if (!fits(call.lord, step)) return false;
    const std::vector<Value> needs = entriesOf(step["needs"]);
    if (!lessons[name].present()) {
        for (const Value& need : needs) bring(call, need);
        lessons.set(name, Value{{"begun", call.now}, {"had", done(call.lord, deed)}});
    } else if (std::ranges::any_of(needs, [&](const Value& need) { return lacks(call.lord, need) > 0; })) {
        return false;
    }
    Value lesson = lessons[name];
    if (call.lord["lesson"].same(step["name"]) && turnsAway(call, step, lesson)) lesson.set("left", 1);
    if (lesson["left"].present()) return false;
    if (call.now - lesson["begun"].num() > kPatience) return false;
    return !countsFromItsBegin(step) || done(call.lord, deed) <= lesson["had"].num();
}

// Who has drilled some of the wanted men already is asked for the others.
Value guideOf(const Value& lord, const Value& step) {
    const Value guide = step["guide"];
    if (Value parm = guide["recruit_army"]["parm"]; parm["num"].present()) {
        const GoalProgress now = progress(lord, step["until"]);
        parm.set("num", now.need - now.have);
    }
    return guide;
}

// What somebody says is written large: a story's lines, not the words beside a button.
void writeLarge(const Value& guide) {
    for (const std::string& lesson : guide.keys())
        for (const std::string& field : guide[lesson].keys())
            for (Value line : guide[lesson][field].rows())
                if (line.present()) line.set("text", "[size=24]" + line["text"].text() + "[/size]");
}

void showStep(Call& call) {
    const Value& data = practiceData("tutorial");
    const bool undead = isUndead(call.lord);
    Value guide = Value::record(), lesson, task;
    if (!call.lord["taught"].present() && !progress(call.lord, data["outgrown"]).reached())
        for (const Value& row : data["steps"].rows())
            if (const Value step = forPeople(row, undead); guide.size() == 0 && teach(call, step))
                guide = guideOf(call.lord, step), lesson = step["name"], task = step["task"];
    if (Value hero = guide["team_hero"]["parm"]; hero["pos"].present())
        hero.set("pos", placeFor(call.lord, hero["pos"].integer()));
    if (call.lord["arranged"].present()) guide["newbie_guide"].erase("lineup");  // once is enough
    // He cannot do anything else before the fiend has gone.
    if (call.lord["sees_fiend"].present()) guide = Value{{"world", forPeople(data["world"], undead)}};
    writeLarge(guide);
    call.lord.set("guide", guide);
    call.lord.set("lesson", lesson);
    call.lord.set("lesson_task", task);
}

}  // namespace

void tutorial(Server& server) {
    server.atLogin([](Call& call) {
        for (Value lesson : entriesOf(call.lord["lessons"])) lesson.set("begun", call.now);  // time away does not count
    });
    server.afterRequest(showStep);
}

}  // namespace qv
