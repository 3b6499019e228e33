// Recruiting soldiers in the barracks and healing them in the infirmary.
#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/do.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Lists.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr std::string_view kStopHealing = "/army/stop_cure";
constexpr int kOneOf = 20;  // of so many who are trained together one turns out special

int barracksLevel(const Value& lord) { return levelOf(lord, {gameSys::kBUILD_ID_BINGYING, 0, {}}); }
int opensAt(const TroopKind& kind) { return practiceData("troops")["opens"].at(kind.rank).integer(); }
int raceOf(const Value& lord) { return lord["userdata"]["race"].integer(1); }

// For one man. Many train and heal at once, so that hundredths count.
double hundredths(double seconds) { return std::round(100 * seconds) / 100; }
double secondsFor(const Value& lord, const TroopKind& kind) {
    return hundredths(kind.rules["time"].num() * std::pow(1.4, kind.rank) / (1 + gain(lord, "train")));
}

// As the barracks tell it: the plain ones and the special ones.
Value cardOf(const Value& lord, const TroopKind& kind) {
    const int held = troopsHeld(lord, kind.cid), specials = std::min(held, specialsOf(lord, kind.cid));
    Value card = troopRecord(lord, kind, held - specials);
    card.set("num_super", specials);
    return card;
}

Value list(Call& call) {
    Value rows = Value::list();
    for (const int cid : troopsOf(raceOf(call.lord))) {
        const TroopKind kind = troopKind(cid);
        const bool open = barracksLevel(call.lord) >= opensAt(kind);
        Value row = cardOf(call.lord, kind);
        row.merge(Value::record(
            {{"status_recruit", open ? 1 : 0},
             {"build_time", secondsFor(call.lord, kind)},
             {"info", "号令值" + kind.rules["command_need"].text()}}));
        if (!open) {
            const std::string need = "兵营" + std::to_string(opensAt(kind)) + "级";
            row.merge({{"lock_info", need + "开启"}, {"button_info", "需要" + need}});
        }
        if (const int away = troopsAway(call.lord, cid); away > 0) row.set("info", "在外 " + std::to_string(away));
        rows.push(row);
    }
    return reply(
        {{"info", "[color=#FFD65A]提示[/color]：英雄只能带领同职业的士兵；行军时，每名士兵只占四分之一的号令值"},
         {"army_data", rows}});
}

int mostAtOnce(const Value& lord) { return static_cast<int>(limitOf(lord, "drill")); }

Value info(Call& call) {
    const TroopKind kind = troopKind(call.parm["cid"].integer());
    if (kind.troopClass == 0) return refuse("没有这种士兵");
    Value conditions = Value::list();
    for (const std::string& money : kind.rules["cost"].keys()) {
        Value row = moneyFace(money);
        row.merge({{"cid", std::stoi(money)}, {"cost_num", troopPrice(kind, money)}});
        conditions.push(row);
    }
    const int most = mostAtOnce(call.lord), room = roomForTroops(call.lord);
    if (room < most) {
        Value row = face(faceKind::kBuilding, gameSys::kBUILD_ID_CHENGBAO, "领地兵力空位");
        row.merge({{"cost_num", 1}, {"own_num", room}, {"btn_invis", 1}});
        conditions.push(row);
    }
    return reply(
        {{"card_info", cardOf(call.lord, kind)},
         {"condition", conditions},
         {"build_time", secondsFor(call.lord, kind)},
         {"num_select_limit", std::min(most, room)}});
}

Value recruit(Call& call) {
    const TroopKind kind = troopKind(call.parm["cid"].integer());
    const int number = call.parm["num"].integer();
    if (kind.troopClass == 0 || kind.race != raceOf(call.lord)) return refuse("没有这种士兵");
    if (barracksLevel(call.lord) < opensAt(kind)) return refuse("需要兵营" + std::to_string(opensAt(kind)) + "级");
    if (number < 1 || number > mostAtOnce(call.lord)) return refuse("超出单次招募上限");
    if (number > roomForTroops(call.lord)) return refuse("领地兵力已达上限，请先升级城堡");
    Value cost = Value::record();
    for (const std::string& money : kind.rules["cost"].keys()) {
        cost.set(money, troopPrice(kind, money) * number);
        if (moneyOf(call.lord, money) < cost[money].num()) return refuseMoney(money);
    }
    const double seconds = secondsFor(call.lord, kind) * number;
    const Value shown = troopRecord(call.lord, kind, number);
    const Value entry{
        {"name", kind.name}, {"cid", kind.cid}, {"num", number}, {"face", shown}, {"shows", {{"army", shown}}}};
    if (freePlaces(call.lord, kRecruitQueue) > 0)
        startWork(call, kRecruitQueue, "", seconds, entry);
    else if (waitInLine(call, seconds, entry, cost))
        tell(call, "操场站满了，他们在门外排队");
    else
        return refuse("招募队列已满");
    for (const std::string& money : cost.keys()) pay(call.lord, money, cost[money].num());
    did(call, "recruit");
    did(call, "soldiers", number);
    for (const int which : {kind.troopClass, kind.cid}) did(call, "soldiers " + std::to_string(which), number);
    return reply({{"cid", kind.cid}, {"num", number}});
}

Value stopRecruiting(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (work.type != kRecruitQueue) return refuse("该队列已完成");
    const TroopKind kind = troopKind(work.entry["cid"].integer());
    for (const std::string& money : kind.rules["cost"].keys())
        addMoney(call.lord, money, std::floor(troopPrice(kind, money) * work.entry["num"].num() / 2));
    endWork(call.lord, work);
    tell(call, "招募取消，返还一半资源");
    return {};
}

// All soldiers by class, for the army pop-up: how many are at home, and how many there are with those on the march.
Value army(Call& call) {
    Value classes = Value::list(), groups = Value::list();
    int sum = 0;
    for (int troopClass = 1; troopClass <= 4; ++troopClass) {
        int held = 0, all = 0;
        Value rows = Value::list();
        for (const int people : {raceOf(call.lord), gameSys::kRACE_NEUTRAL}) {  // his own, and whom he has hired
            for (const int cid : troopsOf(people, troopClass)) {
                const int number = troopsHeld(call.lord, cid), total = number + troopsAway(call.lord, cid);
                if (total == 0) continue;
                held += number;
                all += total;
                rows.push(Value::record(
                    {{"face", troopRecord(call.lord, troopKind(cid), number)},
                     {"avail_num", number},
                     {"total_num", total}}));
            }
        }
        sum += all;
        classes.push({{"army_type", troopClass}, {"avail_num", held}, {"total_num", all}});
        Value group = Value::record(
            {{"title",
              {{"army_type", troopClass},
               {"title", practiceData("troops")["classes"][std::to_string(troopClass)]["title"]}}}});
        group.set(rows.size() > 0 ? "content" : "info", rows.size() > 0 ? rows : Value("尚未拥有"));
        groups.push(group);
    }
    return reply(
        {{"info", Value::record(
                      {{"title", "我的军队"},
                       {"content", Value::list({Value{{"title", "总兵力"}, {"content", std::to_string(sum)}}})}})},
         {"list_1", classes},
         {"list_2", groups}});
}

// The infirmary --------------------------------------------------------------------------------------------------

int mithrilFor(const TroopKind& kind) { return kind.rank / 2 + 1; }  // whole ones, so that nobody is healed for nothing
double healingTime(const Value& lord, const TroopKind& kind) {
    return hundredths(3 * (kind.rank + 1) / (1 + gain(lord, "heal")));
}

// The client works out the same from the rule that it is sent.
Value gemRule() { return Value::list({Value::list({0.05, 0.9, 1}), Value::list({0.28, 0.95, 2})}); }
double gemsFor(double mithril, double seconds) {
    const auto part = [rule = gemRule()](std::size_t row, double amount) {
        return std::round(
            rule.at(row).at(0).num() * std::pow(amount, rule.at(row).at(1).num()) + rule.at(row).at(2).num());
    };
    return part(0, mithril) + part(1, seconds / 60);
}

Value ward(Call& call) {
    Value rows = Value::list();
    for (const std::string& cid : call.lord["wounded"].keys()) {
        const TroopKind kind = troopKind(std::stoi(cid));
        Value row = troopRecord(call.lord, kind, call.lord["wounded"][cid].integer());
        row.set("price", Value{{"money", mithrilFor(kind)}, {"wait_time", healingTime(call.lord, kind)}});
        rows.push(row);
    }
    Value data =
        Value{{"capacity", limitOf(call.lord, "beds")}, {"cardinal", gemRule()}, {"info2", "没有需要治疗的士兵"}};
    const Value healing = call.lord["queue"][kHealQueue].at(0);
    if (rows.size() > 0)
        data.set("armys_data", rows);
    else
        data.set("info1", healing.present() ? "其余的病床都空着，医师正守着伤兵" : "病床都空着，这是医师最喜欢的日子");
    if (healing.present()) {
        const Value parm = Value{{"queue_id", healing["id"]}};
        data.set(
            "cur_data",
            Value::record(
                {{"list", healing["faces"].copy()},
                 {"btn",
                  Value::record(
                      {{"content", "正在治疗"},
                       {"button", Value::list(
                                      {button("取 消", request(kStopHealing, parm), 2),
                                       button("加 速", request(serverApi::building_queue_upspeed_shop, parm))})}})},
                 {"queue_type", kHealQueue},
                 {"queue_id", healing["id"]}}));
    }
    return data;
}

void dismissWounded(Value lord, const std::string& cid, double number) {
    const double left = lord["wounded"][cid].num() - number;
    lord["wounded"].set(cid, left > 0 ? Value(left) : Value());
}

// Whom he wants healed, as in "101:50|201:8", and what it takes. Who names nobody means all.
struct Cure {
    Value patients = Value::record(), faces = Value::list();
    int number = 0;
    double mithril = 0, seconds = 0;
    std::string fault{};
};
Cure wantedCure(const Call& call) {
    Cure cure;
    std::vector<Amount> wanted = amounts(call.parm["cure_ids"].text(), '|', ':');
    if (wanted.empty())
        for (const std::string& cid : call.lord["wounded"].keys())
            wanted.push_back({cid, call.lord["wounded"][cid].integer()});
    for (const auto& [cid, number] : wanted) {
        if (call.lord["wounded"][cid].num() < number) cure.fault = "伤兵数量有误";
        const TroopKind kind = troopKind(std::stoi(cid));
        cure.patients.set(cid, number);
        cure.faces.push(troopRecord(call.lord, kind, number));
        cure.number += number;
        cure.mithril += mithrilFor(kind) * number;
        cure.seconds += healingTime(call.lord, kind) * number;
    }
    if (cure.patients.size() == 0) cure.fault = "没有需要治疗的士兵";
    return cure;
}

Value healAtOnce(Call& call) {
    const Cure cure = wantedCure(call);
    if (!cure.fault.empty()) return refuse(cure.fault);
    const double gems = gemsFor(cure.mithril, cure.seconds);
    const std::string what = "立刻治好" + std::to_string(cure.number) + "名伤兵";
    const Value asked = askForGems(call, serverApi::army_do_army_cure_money, gems, what);
    if (asked.present()) return asked;
    pay(call.lord, moneySys::kGems, gems);
    for (const std::string& cid : cure.patients.keys()) {
        dismissWounded(call.lord, cid, cure.patients[cid].num());
        addTroops(call.lord, std::stoi(cid), cure.patients[cid].integer());
    }
    did(call, "heal");
    return reply(ward(call));
}

Value heal(Call& call) {
    if (freePlaces(call.lord, kHealQueue) == 0) return refuse("正在治疗其他伤兵");
    const Cure cure = wantedCure(call);
    if (!cure.fault.empty()) return refuse(cure.fault);
    if (moneyOf(call.lord, moneySys::kMithril) < cure.mithril) return refuseMoney(moneySys::kMithril);
    if (call.parm["cure_ids"].text().empty()) {  // his page told no price
        const std::string question = "花费" + numberText(cure.mithril) + "秘银，治好所有伤兵？";
        if (const Value asked = askFirst(call, serverApi::do_army_cure, question); asked.present()) return asked;
    }
    pay(call.lord, moneySys::kMithril, cure.mithril);
    for (const std::string& cid : cure.patients.keys()) dismissWounded(call.lord, cid, cure.patients[cid].num());
    const Value shown{
        {"name", "医疗所"},
        {"level", levelOf(call.lord, {gameSys::kBUILD_ID_YILIAOSUO, 0, {}})},
        {"ico", gameSys::kBUILD_ID_YILIAOSUO}};
    startWork(
        call, kHealQueue, "", cure.seconds,
        Value{
            {"name", "治疗伤兵"},
            {"patients", cure.patients},
            {"mithril", cure.mithril},
            {"faces", cure.faces},
            {"shows", {{"building", shown}}}});
    return reply(ward(call));
}

Value stopHealing(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (work.type != kHealQueue) return refuse("该队列已完成");
    if (const Value question = askToStop(call, kStopHealing, work); question.present()) return question;
    for (const std::string& cid : work.entry["patients"].keys())
        call.lord["wounded"].set(cid, call.lord["wounded"][cid].num() + work.entry["patients"][cid].num());
    addMoney(call.lord, moneySys::kMithril, std::floor(work.entry["mithril"].num() / 2));
    endWork(call.lord, work);
    return reply(ward(call));
}

Value disband(Call& call) {
    const std::string cid = call.parm["bid"].text();
    const int number = call.parm["num"].integer();
    if (number < 1 || call.lord["wounded"][cid].num() < number) return refuse("伤兵数量有误");
    const std::string who = std::to_string(number) + "名" + troopKind(std::stoi(cid)).name;
    const std::string question = "遣散后，这" + who + "不再回来。\n确定遣散吗？";
    if (const Value asked = askFirst(call, serverApi::army_army_disband, question); asked.present()) return asked;
    dismissWounded(call.lord, cid, number);
    return reply(ward(call));
}

}  // namespace

void barracks(Server& server) {
    server.atLogin([](Call& call) {
        if (call.lord["troops"].present()) return;
        const Value first = practiceData("troops")["start"];
        for (const std::string& troopClass : first.keys())
            addTroops(call.lord, troopFor(raceOf(call.lord), std::stoi(troopClass), 0), first[troopClass].integer());
    });
    server.whenDone(kRecruitQueue, [](Call& call, const Value& entry) {
        const int cid = entry["cid"].integer(), number = entry["num"].integer(), specials = number / kOneOf;
        addTroops(call.lord, cid, number);
        addSpecials(call.lord, cid, specials);
        did(call, "drilled");
        did(call, "drilled " + std::to_string(troopKind(cid).troopClass), number);
        also(
            call, "queue_finish",
            Value::record(
                {{"2",
                  Value::record({{"army", {{"cid", cid}, {"num", number - specials}, {"num_super", specials}}}})}}));
        tell(
            call, entry["num"].text() + "名" + entry["name"].text() + "列队完毕" +
                      (specials > 0 ? "，其中" + std::to_string(specials) + "名是特种兵，生命和攻击更高" : ""));
    });
    server.whenDone(kHealQueue, [](Call& call, const Value& entry) {
        for (const std::string& cid : entry["patients"].keys())
            addTroops(call.lord, std::stoi(cid), entry["patients"][cid].integer());
        did(call, "heal");
        tell(call, "伤兵已经归队");
    });
    server.afterRequest(
        [](Call& call) { remind(call.lord, gameSys::kREDDOT_HOSPITAL, call.lord["wounded"].size() > 0 ? 1 : 0); });
    server.on(serverApi::army_recruit_list, list);
    server.on(serverApi::army_recruit_info, info);
    server.on(serverApi::do_army_recruit, recruit);
    server.onKind(kStopWork, 2, stopRecruiting);
    server.on(serverApi::army_my_army_data, army);
    server.on(serverApi::army_cure_panel, [](Call& call) { return reply(ward(call)); });
    server.on(serverApi::do_army_cure, heal);
    server.on(serverApi::army_do_army_cure_money, healAtOnce);
    server.on(serverApi::army_army_disband, disband);
    server.on(kStopHealing, stopHealing);
}

}  // namespace qv
