#include "practice/server/task/Counsel.h"

#include <algorithm>
#include <cmath>

#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr int kTaughtAt = 105;   // until this stage is won the tutorial tells what to do
constexpr int kManyWounded = 8;  // worth a walk to the infirmary
constexpr int kFewMissing = 3;   // soldiers without whom a hero can do
constexpr int kMithril = 10;     // for those whom the infirmary takes at once

enum Advice { Heal = 9001, Recruit, Wear, Drink, LineUp, Await };

Value advise(Advice what, const std::string& title, const Value& way) {
    return Value{{"tid", static_cast<int>(what)}, {"title", title}, {"way", way}};
}

Value way(int target) { return Value{{"target", target}}; }

Value toInfirmary() { return Value{{"code", gameSys::kJump_Action_91}, {"build_id", gameSys::kBUILD_ID_YILIAOSUO}}; }

bool works(const Value& lord, std::string_view queue) { return lord["queue"][queue].size() > 0; }

// A place has opened, and somebody waits for it.
Value lineUp(const Value& lord) {
    int place = 1;
    while (place <= kCells && !isFreePlace(lord, "1", place)) ++place;
    if (place > kCells) return {};
    const std::vector<Value> heroes = heroesOf(lord);
    const auto waits = [&](const Value& hero) { return !isInTeam(lord, hero["bid"]); };
    const auto hero = std::ranges::find_if(heroes, waits);
    return hero == heroes.end() ? Value()
                                : advise(
                                      LineUp, "让" + heroKind((*hero)["cid"].integer()).name + "上阵",
                                      way(taskSys::HomeMapCtrl_FightLineupTeamCtrl_ID));
}

// For the hero who misses most of his men, unless some wait at home until he takes them along.
Value recruits(const Value& lord) {
    int kind = 0, missing = kFewMissing;
    for (int place = 1; place <= kCells; ++place) {
        const Cell cell = cellOf(lord, "1", place);
        if (!cell.hero.present()) continue;
        const int heroClass = heroKind(cell.hero["cid"].integer()).heroClass;
        const int troop = cell.troop > 0 ? cell.troop : troopFor(lord["userdata"]["race"].integer(1), heroClass, 0);
        const int missed = std::max(heroClass <= 2 ? 10 : 6, cell.wanted) - cell.number,
                  lacks = std::min(missed, troopsMissing(lord, troopKind(troop))) - troopsComing(lord, troop);
        if (lacks > missing) kind = troop, missing = lacks;
    }
    missing = kind == 0 ? 0 : std::min(missing, troopsPayable(lord, troopKind(kind)));
    if (missing < kFewMissing) return {};
    Value there = way(taskSys::RecruitArmyPopCtrl_ZM_ID);
    there.merge(
        {{"build_id", gameSys::kBUILD_ID_BINGYING},
         {"army_type", troopKind(kind).troopClass},
         {"card_id", kind},
         {"num", missing}});
    return advise(Recruit, "补充" + troopKind(kind).name, there);
}

// Those who stand in the line-up and whom this red dot reminds of something.
int countReminded(const Value& lord, const char* reminder) {
    int count = 0;
    for (int place = 1; place <= kCells; ++place)
        if (const Cell cell = cellOf(lord, "1", place);
            cell.hero.present() && heroCard(lord, cell.hero)["remind"][reminder].is(1))
            ++count;
    return count;
}

// Somebody, behind what his potions could have made of all.
bool lagsBehind(const Value& lord) {
    for (int place = 1; place <= kCells; ++place)
        if (const Value hero = cellOf(lord, "1", place).hero;
            hero.present() && hero["level"].num() < lord["beaten"].num())
            return true;
    return false;
}

// One after the other, and he sees that it goes on.
std::string toEquip(int heroes) {
    return "给" + (heroes > 1 ? std::to_string(heroes) + "位" : std::string()) + "英雄穿上装备";
}

// His heroes would lead more of them.
bool isMissed(const Value& lord, const std::string& kind) {
    return troopsMissing(lord, troopKind(std::stoi(kind))) >= kFewMissing;
}

bool isTaught(const Value& lord) { return starsOf(lord, kTaughtAt) == 0 || lord["guide"].size() > 0; }

}  // namespace

bool missesWounded(const Value& lord) {
    return woundedOf(lord) >= kManyWounded && !isLocked(lord, gameSys::kBUILD_ID_YILIAOSUO) &&
           std::ranges::any_of(
               lord["wounded"].keys(), [&lord](const std::string& kind) { return isMissed(lord, kind); });
}

void noteBattle(Value lord, bool won) { lord.set("beaten", won ? Value() : Value(evenLevel(lord))); }

Value counselFor(const Value& lord) {
    if (!lord["beaten"].present() || lord["guide"].size() > 0) return {};
    if (const Value hero = lineUp(lord); hero.present()) return hero;
    if (missesWounded(lord) && moneyOf(lord, moneySys::kMithril) >= kMithril && !works(lord, kHealQueue))
        return advise(Heal, "在医疗所治好伤兵", toInfirmary());
    if (const Value men = recruits(lord); men.present() && !works(lord, kRecruitQueue)) return men;
    const auto ofHeroes = [](int target, int tab) {
        Value there = way(target);
        there.set("type", tab);
        return there;
    };
    if (const int bare = countReminded(lord, "equip"); bare > 0)
        return advise(Wear, toEquip(bare), ofHeroes(taskSys::HeroFunctionCtrl_AUTOZB_BT_ID, 1));
    if (lagsBehind(lord) && countReminded(lord, "level_up") > 0)
        return advise(Drink, "给英雄喝经验药水", ofHeroes(taskSys::HeroFunctionCtrl_SHENJI_BT_ID, 2));
    noteBattle(lord, true);  // he may try again, and not every potion that comes keeps him from it
    return {};
}

Value beforeFight(const Value& lord, double now) {
    constexpr double kMoment = 30;
    const auto await = [&](const char* title, const Value& work) {
        Value advice = advise(Await, title, {});
        const std::string end = std::to_string(std::llround(now + secondsLeft(work, now)));
        advice.set("btn", button("等 候", request(kStillToWait, Value{{"until", end}})));
        return advice;
    };
    if (soldiersOf(lord) < kFewMissing && lord["guide"].size() == 0) return recruits(lord);
    if (isTaught(lord)) return {};
    const auto misses = [&lord](const std::string& kind) { return isMissed(lord, kind); };
    for (const Value& work : lord["queue"][kRecruitQueue].rows())
        if (secondsLeft(work, now) <= kMoment && misses(work["cid"].text())) return await("等新兵列队完毕", work);
    for (const Value& work : lord["queue"][kHealQueue].rows())
        if (secondsLeft(work, now) <= kMoment && std::ranges::any_of(work["patients"].keys(), misses))
            return await("等伤兵归队", work);
    return {};
}

}  // namespace qv
