// The tutorial takes new lords by the hand, one step of data/tutorial.json at a time.
#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/features.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

// Who gets stuck is let go after so many seconds; the tasks still tell him the way.
constexpr double kPatience = 900;

bool ownsGear(const Value& lord, const Value& kind) {
    return std::ranges::any_of(
        lord["gear"].keys(), [&](const std::string& bid) { return lord["gear"][bid]["cid"].same(kind); });
}

// By how much he has less of it than a lesson needs.
double lacks(const Value& lord, const Value& need) {
    const Value kind = need.at(0), wanted = need.at(1);
    if (kind.sameText("gear")) return ownsGear(lord, wanted) ? 0 : 1;
    if (kind.sameText("stamina")) return wanted.num() - lord["userdata"]["ap1"]["value"].num();
    return wanted.num() - (kind.isText() ? moneyOf(lord, kind.text()) : itemsOf(lord, kind.integer()));
}

void bring(Call& call, const Value& need, double number) {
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

// No lesson asks for what he does not have: at its beginning he gets it, and later it waits until he has it again.
bool isEquipped(Call& call, const Value& needs, bool begins) {
    for (const Value& need : needs.rows()) {
        const double missing = lacks(call.lord, need);
        if (missing <= 0) continue;
        if (!begins) return false;
        bring(call, need, missing);
    }
    return true;
}

bool serves(const Value& lord, const Value& cid) {
    return std::ranges::any_of(heroesOf(lord), [&](const Value& hero) { return hero["cid"].same(cid); });
}

// Where a new hero shall stand, or another free place. 0: all are taken, and nobody has to go for him.
int placeFor(const Value& lord, int wanted) {
    const auto isFree = [&](int place) {
        return opensAt(place) <= lord["userdata"]["v_level"].num() && !cellOf(lord, "1", place).hero.present();
    };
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
        if (lord["homemap"][guide[lesson]["parm"]["build_id"].text()]["is_open"].is(0)) return true;
    return false;
}

// Nobody is led to hurry, with his sandglass or with gems, other men than the lesson wants.
bool drillsOthers(const Value& lord, const Value& guide) {
    const Value wanted = guide["recruit_army"]["parm"]["card_id"];
    if (!wanted.present()) return false;
    for (const Value& drill : lord["queue"]["2"].rows())
        if (!drill["cid"].same(wanted)) return true;
    return false;
}

// Begins once `from` is reached, and is over when `until` is. What shall be done ["once more", deed] counts from then.
bool isDue(Call& call, const Value& step) {
    if (step["from"].present() && !areReached(call.lord, step["from"])) return false;
    if (step["unless"].present() && progress(call.lord, step["unless"]).reached()) return false;
    if (isShut(call.lord, step["guide"]) || drillsOthers(call.lord, step["guide"])) return false;
    const Value until = step["until"];
    const std::string deed = until.at(1).text();
    const Value joins = step["guide"]["team_hero"]["parm"];
    if (joins.present() && (!serves(call.lord, joins["card_id"]) || placeFor(call.lord, joins["pos"].integer()) == 0))
        return false;
    const bool again = until.at(0).sameText("once more");
    if (!again && progress(call.lord, until).reached()) return false;
    Value lessons = recordIn(call.lord, "lessons");
    const bool begins = !lessons[step["name"].text()].present();
    if (!isEquipped(call, step["needs"], begins)) return false;
    if (begins) lessons.set(step["name"].text(), Value{{"begun", call.now}, {"had", done(call.lord, deed)}});
    const Value lesson = lessons[step["name"].text()];
    if (call.now - lesson["begun"].num() > kPatience) return false;
    return !again || done(call.lord, deed) <= lesson["had"].num();
}

// Who has drilled some of the wanted men already is asked for the others.
Value guideOf(const Value& lord, const Value& step) {
    const Value guide = step["guide"];
    if (Value parm = guide["recruit_army"]["parm"]; parm["num"].present()) {
        const Progress now = progress(lord, step["until"]);
        parm.set("num", now.need - now.have);
    }
    return guide;
}

void showStep(Call& call) {
    const Value& data = practiceData("tutorial");
    const bool undead = isUndead(call.lord);
    Value guide = Value::record();
    if (!call.lord["taught"].present())
        for (const Value& row : data["steps"].rows())
            if (const Value step = forPeople(row, undead); guide.size() == 0 && isDue(call, step))
                guide = guideOf(call.lord, step);
    if (Value hero = guide["team_hero"]["parm"]; hero["pos"].present())
        hero.set("pos", placeFor(call.lord, hero["pos"].integer()));
    if (call.lord["arranged"].present()) guide["newbie_guide"].erase("lineup");  // once is enough
    // He cannot do anything else before the fiend has gone.
    if (call.lord["sees_fiend"].present()) guide = Value{{"world", forPeople(data["world"], undead)}};
    call.lord.set("guide", guide);
}

}  // namespace

void tutorial(Server& server) {
    server.atLogin([](Call& call) {
        for (Value lesson : entriesOf(call.lord["lessons"])) lesson.set("begun", call.now);  // time away does not count
    });
    server.afterRequest(showStep);
}

}  // namespace qv
