#include "practice/server/army/Battles.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "battle/BattleSim.h"
#include "constant/gameSys.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/shop.h"
#include "native/Cipher.h"
#include "native/Digest.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Lists.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr double kHealAtOnce = 0.7;    // of the fallen; the others need the infirmary
constexpr double kSpecialGives = 0.2;  // more blood and attack than the others of their kind
constexpr const char* kSeenAgain = "seen again";

std::string reportPath(const std::string& kind) { return "report of " + kind; }

Value attack(int number, bool physical, double least, double most) {
    return Value{
        {"attack", number},
        {"attack_type", physical ? 1 : 2},
        {"attack_tag", 1001},
        {"patk_min", std::round(least)},
        {"patk_max", std::round(most)}};
}

Value greatAttack(const Fighter& fighter, bool physical) {
    const Value skill = heroSkill(fighter.hero);
    const Value rule = practiceData("heroes")["attacks"][skill["attack"].text()];
    const double power = skill["power"].num();
    Value great = attack(skill["attack"].integer(), physical, power * 0.95, power * 1.05 + 1);
    great.merge(
        {{"name", skill["name"]},
         {"attack_tag", rule.at(1)},
         {"attack_num_min", 1},
         {"attack_num_max", rule.at(2).num(1)},
         {"atkzone_w", rule.at(3).num()},
         {"atkzone_h", rule.at(4).num()},
         {"condition", {{"type", 2}, {"num", fighter.chief ? 2 : 4}}}});
    if (skill["heals"].is(1)) great.set("attack_type", 3);
    return great;
}

Value heroUnit(const Fighter& fighter) {
    const HeroKind kind = heroKind(fighter.hero["cid"].integer());
    const bool physical = practiceData("heroes")["classes"][std::to_string(kind.heroClass)]["physical"].is(1);
    Value base = heroValues(fighter.lord, fighter.hero);
    base.set("attack_speed", 1);
    if (fighter.chief) base.set("blood", base["blood"].num() * 2);
    if (const Value skill = heroSkill(fighter.hero); skill["heals"].is(1))  // by his whole great attack
        base.set("satk", std::round(base["satk"].num() * skill["power"].num() / 100));
    Value buffers = Value::list();
    const Value passives = passivesOf(fighter.hero);
    for (const Value& row : passives.rows()) buffers.push(row["buffer"]);
    return Value{
        {"role_type", kind.heroClass},
        {"name", kind.name},
        {"cid", kind.cid},
        {"ico", kind.cid},
        {"level", fighter.hero["level"]},
        {"ani_scale", fighter.chief ? 1.7 : 1.6},  // above his soldiers
        {"super", kind.quality >= 5 ? 1 : 0},
        {"base", base},
        {"attack_1", attack(kind.shot, physical, 95, 106)},
        {"attack_2", greatAttack(fighter, physical)},
        {"skill", buffers}};
}

// Of a kind that several heroes lead the first one has the special soldiers.
int specialsWith(const Fighter& fighter, const std::vector<Fighter>& side) {
    int left = specialsOf(fighter.lord, fighter.troop);
    for (const Fighter& other : side) {
        if (&other == &fighter) break;
        if (other.troop == fighter.troop && other.lord.same(fighter.lord)) left -= other.number;
    }
    return std::clamp(left, 0, fighter.number);
}

// When there are more soldiers than a block holds, each of them stands for several.
Value troopUnit(const Fighter& fighter, int specials) {
    const TroopKind kind = troopKind(fighter.troop);
    Value base = troopValues(fighter.lord, kind), form = kind.rules["form"];
    const int shown = std::min(fighter.number, form.at(0).integer() * form.at(1).integer());
    const double special = static_cast<double>(specials) / std::max(1, fighter.number);
    for (const char* name : {"blood", "natk"})
        base.set(
            name,
            base[name].num() * fighter.number * fighter.backing / std::max(1, shown) * (1 + kSpecialGives * special));
    base.set("attack_speed", 1);
    return Value::record(
        {{"army_type", kind.troopClass},
         {"bid", kind.cid},
         {"name", kind.name},
         {"num", shown},
         {"form", {{"row", form.at(0)}, {"col", form.at(1)}}},
         {"ico", kind.cid},
         {"race", kind.race},
         {"super", special >= 0.5 ? 1 : 0},
         {"level", fighter.hero["level"]},
         {"base", base},
         {"attack_1", attack(kind.shot, kind.rules["physical"].is(1), 95, 106)},
         {"skill", Value::list()}});
}

Value side(const std::vector<Fighter>& fighters, bool foes) {
    Value entries = Value::list();
    for (const Fighter& fighter : fighters) {
        const int heroClass = heroKind(fighter.hero["cid"].integer()).heroClass;
        const Value own = practiceData("heroes")["classes"][std::to_string(heroClass)];
        Value entry = Value{
            {"position", fighter.cell},
            {"speed", own["speed"]},
            {"attack_range_min", 0},
            {"attack_range_max", own["range"]},
            {"hero", heroUnit(fighter)}};
        if (fighter.number > 0) entry.set("army", troopUnit(fighter, specialsWith(fighter, fighters)));
        if (foes && entry["army"]["race"].is(gameSys::kRACE_NEUTRAL))
            entry["army"].set("race", gameSys::kRACE_NODIE);  // hired, they wear his colours
        entries.push(entry);
    }
    return entries;
}

// "101_3|201_9|": some of the fallen return by themselves, the rest lie wounded and are missing in the line-ups.
void countFallen(Call& call, const Value& battle) {
    if (battle["kind"].sameText("arena")) return;  // nobody is hurt there
    int all = 0;
    for (const auto& [kind, number] : amounts(battle["fallen"].text(), '|', '_')) {
        const int held = troopsHeld(call.lord, std::atoi(kind.c_str()));
        const int wounded = std::clamp(static_cast<int>(std::round(number * (1 - kHealAtOnce))), 0, held);
        if (wounded == 0) continue;
        addTroops(call.lord, std::stoi(kind), -wounded);
        layUp(call, kind, wounded);
        all += wounded;
    }
    if (all > 0) tellAbove(call, std::to_string(all) + "名士兵受了伤，已送往医疗所");
    fitTeams(call.lord);
}

Value receive(Call& call) {
    const auto text = decryptData(call.parm["sdata"].text(), call.server.settings().cipherKey);
    const Value report = text ? Value::parse(*text).value_or(Value()) : Value();
    const Value fight = report["fight"], told = call.lord["told battle"];
    const bool isTold = told.present() && told["flag"].sameText(report["flag"]);
    const Value battle = isTold ? told["battle"] : call.lord["battle"];
    if (isTold && !battle.present()) return told["answer"].copy();
    if (!battle.present() || !battle["flag"].sameText(report["flag"])) {
        also(call, "c_action", jump(gameSys::kJump_Action_20));  // to send it again would not help
        return refuse("战斗数据已失效");
    }
    const std::string digest = getMd5Value(
        call.lord["token"].text() + call.server.settings().fightMd5Key + battle["flag"].text() +
        (fight["result"].is(1) ? "1" : "0"));
    if (report["sign"].text() != digest) return refuse("战斗数据校验失败");
    const std::string kind = battle["kind"].text();
    const bool skipped = fight["data"]["sweep"].is(1), won = skipped || battle["won"].is(1);
    if (isTold && !won) return told["answer"].copy();  // it has been lost
    if (skipped && (!battle["skip"].is(1) || itemsOf(call.lord, kSkipScroll) == 0)) return refuse("这场战斗不能跳过");
    if (skipped) addItems(call.lord, kSkipScroll, -1);
    if (!isTold) call.lord.erase("battle");
    if (!skipped) countFallen(call, battle);
    if (won) did(call, kKilled, battle["foes"].integer());
    call.parm.set("won", won ? 1 : 0);
    call.parm.set("left", isTold ? 1 : 0);
    call.parm.set("stars", skipped ? battle["about"]["star"] : battle["stars"]);
    call.parm.set("about", battle["about"]);
    const Value answer = call.server.passOn(reportPath(kind), call);
    call.lord.set("told battle", Value{{"flag", battle["flag"]}, {"answer", answer.copy()}});
    return answer;
}

// His client fights the same battle from the same seed.
Value recordOf(const Call& call, const std::vector<Fighter>& own, const BattlePlan& plan) {
    return Value{
        {"info",
         {{"seed", randomBelow(1000000)},
          {"time", plan.seconds},
          {"bg", plan.background},
          {"name_l", call.lord["userdata"]["nickname"]},
          {"name_r", plan.enemy},
          {"speed_show", 1},
          {"speed_limit", call.lord["userdata"]["v_level"].num() >= 5 ? 3 : 2}}},
        {"stage_type", plan.stageType},
        {"team_l", side(own, false)},
        {"team_r", side(plan.foes, true)}};
}

// Read as the client reads it: the text has rounded some numbers.
fight::BattleSetup setupOf(const Value& record) {
    const auto read = fight::readFightRecord(Value::parse(record.json()).value_or(Value()));
    return {.record = read.record, .seed = static_cast<std::uint32_t>(record["info"]["seed"].whole()), .events = false};
}

// The client learns by the flag which battle its report is about.
Value sent(Call& call, const Value& record, Value battle) {
    const std::string flag = std::to_string(100000 + call.server.world().number("battle"));
    battle.merge({{"flag", flag}, {"begun", call.now}});
    call.lord.set("battle", battle);
    Value marked = record.copy();
    marked.set("flag", flag);
    return Value{{"fight", encryptData(marked.json(), call.server.settings().cipherKey)}};
}

// With what has become of their soldiers.
std::vector<Fighter> after(const fight::BattleSim& battle, fight::Side side, std::vector<Fighter> fighters) {
    for (const fight::ArmyState& army : battle.armies()) {
        const auto fighter = std::ranges::find(fighters, army.entry->position, &Fighter::cell);
        if (army.side != side || fighter == fighters.end()) continue;
        double soldiers = 0, fallen = 0;
        for (int i = 0; i < army.count; ++i) {
            const fight::UnitState& unit = battle.units()[static_cast<std::size_t>(army.first + i)];
            soldiers += unit.hero ? 0 : 1;
            fallen += unit.hero || unit.alive ? 0 : 1;
        }
        fighter->fallen = fallen / std::max(1.0, soldiers);
    }
    return fighters;
}

}  // namespace

std::vector<Fighter> fightersOf(const Value& lord, const std::string& team) {
    std::vector<Fighter> fighters;
    for (int number = 1; number <= kCells; ++number)
        if (const Cell cell = cellOf(lord, team, number); cell.hero.present())
            fighters.push_back({number, lord, cell.hero, cell.troop, cell.number});
    return fighters;
}

void settleBattle(Call& call) {
    const Value battle = call.lord["battle"];
    if (!battle.present()) return;
    call.lord.erase("battle");
    const std::string kind = battle["kind"].text();
    if (kind == kSeenAgain) return;
    tell(call, "中途离开的战斗按战败计算");
    const Value asked = std::exchange(call.parm, Value{{"about", battle["about"]}, {"left", 1}});
    const Value answer = call.server.passOn(reportPath(kind), call);
    call.parm = asked;
    // Perhaps he has only asked for another page before his battle came: then he fights it, and a victory counts.
    call.lord.set("told battle", Value{{"flag", battle["flag"]}, {"answer", answer.copy()}, {"battle", battle}});
}

void settleLeftBattle(Call& call) {
    constexpr double kOnItsWay = 2;  // seconds; nobody can have left one so soon
    if (call.now - call.lord["battle"]["begun"].num() >= kOnItsWay) settleBattle(call);
}

std::vector<Fighter> atFullStrength(const Value& lord, const std::string& team) {
    std::vector<Fighter> fighters = fightersOf(lord, team);
    std::map<int, int> led;
    for (Fighter& fighter : fighters) {
        double best = 0;
        for (const int troop : troopsLed(lord, heroKind(fighter.hero["cid"].integer()).heroClass)) {
            const TroopKind kind = troopKind(troop);
            const int number = std::min(mostTroops(lord, fighter.hero, kind), troopsHeld(lord, troop) - led[troop]);
            if (const double power = number * troopPower(lord, kind); power > best)
                best = power, fighter.troop = troop, fighter.number = number;
        }
        led[fighter.troop] += fighter.number;
    }
    return fighters;
}

Value startBattle(Call& call, const std::string& team, const BattlePlan& plan) {
    settleBattle(call);
    const std::vector<Fighter> own = plan.own.empty() ? fightersOf(call.lord, team) : plan.own;
    if (own.empty()) return refuse("请先安排上阵的英雄");
    const int scrolls = itemsOf(call.lord, kSkipScroll);
    Value record = recordOf(call, own, plan);
    record["info"].merge(Value{
        {"stage", plan.stageType == gameSys::kFIGHT_ARENA ? 0 : plan.stageType},
        {"stage_id", plan.stageId},
        {"skip_show", plan.maySkip ? 1 : 0},
        {"skip_enable", plan.maySkip && scrolls > 0 ? 1 : 0},
        {"skip_num", scrolls},
        {"skip_info", "没有跳过卷轴"}});
    for (const char* team : {"team_l", "team_r"}) {
        for (Value row : record[team].rows()) {
            if (plan.greatAttack.present()) row["hero"]["attack_2"].merge(plan.greatAttack);
            if (plan.buffer.present()) row["hero"].set("skill", Value::list({plan.buffer}));
        }
    }
    int foes = 0;
    for (const Fighter& foe : plan.foes) foes += foe.number;
    const fight::Outcome end = fight::fightOut(setupOf(record));
    const double left = end.curBlood / std::max(1.0, end.totalBlood);
    return sent(
        call, record,
        Value{
            {"kind", plan.kind},
            {"about", plan.about},
            {"skip", plan.maySkip ? 1 : 0},
            {"foes", foes},
            {"won", end.end == fight::Outcome::Won ? 1 : 0},
            {"stars", left >= kThreeStars ? 3
                      : left >= kTwoStars ? 2
                                          : 1},
            {"fallen", end.dead}});
}

Fought fightAfar(const Call& call, const BattlePlan& plan) {
    Value record = recordOf(call, plan.own, plan);
    fight::BattleSim battle(setupOf(record));
    battle.start();
    while (!battle.outcome()) battle.advance(60);
    const bool won = battle.outcome()->end == fight::Outcome::Won;
    record.set("won", won ? 1 : 0);
    return {won, after(battle, fight::Side::Left, plan.own), after(battle, fight::Side::Right, plan.foes), record};
}

int rehearse(const Call& call, const BattlePlan& plan, int battles) {
    fight::BattleSetup setup = setupOf(recordOf(call, plan.own, plan));
    int won = 0;
    for (setup.seed = 1; static_cast<int>(setup.seed) <= battles; ++setup.seed)
        won += fight::fightOut(setup).end == fight::Outcome::Won;
    return won;
}

Value showBattle(Call& call, const Value& fought) {
    settleBattle(call);
    return sent(
        call, fought, Value{{"kind", kSeenAgain}, {"about", {{"won", fought["won"]}, {"award", fought["award"]}}}});
}

void onReport(Server& server, const std::string& kind, std::function<Value(Call&, const Report&)> handler) {
    server.on(reportPath(kind), [handler = std::move(handler)](Call& call) {
        return handler(
            call, {.won = call.parm["won"].is(1),
                   .left = call.parm["left"].is(1),
                   .stars = call.parm["stars"].integer(),
                   .about = call.parm["about"]});
    });
}

Value spoils(Call& call, const Report& report, int mostStars, int experience, int gold) {
    const Value user = call.lord["userdata"];
    const Value before = user["i_exp"];
    if (report.won) {
        gainExperience(call, experience);
        addMoney(call.lord, moneySys::kGold, gold);
    }
    Value result =
        Value{{"win", report.won ? 1 : 0}, {"t_star", mostStars},      {"star", report.won ? report.stars : 0},
              {"exp_begin", before},       {"exp_end", user["i_exp"]}, {"add_exp", report.won ? experience : 0}};
    if (report.won && gold > 0) result.set("v_money1", gold);
    return result;
}

void battles(Server& server) {
    server.atLogin(settleBattle);
    server.on(serverApi::fight_result, receive);
    onReport(server, kSeenAgain, [](Call& call, const Report& report) {
        const Report then{.won = report.about["won"].is(1), .stars = report.stars};
        return reply(
            {{"stage_type", gameSys::kFIGHT_MAP},
             {"result", spoils(call, then, 0, 0, 0)},
             {"award", report.about["award"]}});
    });
    server.on(serverApi::fight_skip, [](Call&) { return Value(); });  // the report may come first, and takes the scroll
}

}  // namespace qv
