#include "practice/server/army/Troops.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "base/TableTools.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "practice/server/Data.h"
#include "practice/server/Gains.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Bands.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("troops"); }
int freeBeds(const Value& lord) { return std::max(0, static_cast<int>(limitOf(lord, "beds")) - woundedOf(lord)); }

}  // namespace

TroopKind troopKind(int cid) {
    const Value row = practiceData("../art/data/tables")["soldiers"][std::to_string(cid)];
    TroopKind kind{cid, row["army_type"].integer(), row["race"].integer(1), 0, row["name"].text(), {}};
    const std::string troopClass = std::to_string(kind.troopClass);
    kind.rules = rules()["classes"][troopClass];
    kind.shot = kind.rules["attack"][std::to_string(kind.race)].integer();
    const Value ranks = rules()["ranks"][std::to_string(kind.race)][troopClass];
    kind.rank = static_cast<int>(table::indexof(ranks, cid).value_or(0));
    return kind;
}

std::vector<int> troopsOf(int race, int troopClass) {
    std::vector<int> kinds;
    const Value classes = rules()["ranks"][std::to_string(race)];
    for (const std::string& one : classes.keys())
        for (const Value& row : classes[one].rows())
            if (troopClass == 0 || one == std::to_string(troopClass)) kinds.push_back(row.integer());
    return kinds;
}

std::vector<int> troopsLed(const Value& lord, int troopClass) {
    std::vector<int> kinds = troopsOf(lord["userdata"]["race"].integer(1), troopClass);
    for (const int cid : troopsOf(gameSys::kRACE_NEUTRAL, troopClass))
        if (troopsHeld(lord, cid) > 0) kinds.push_back(cid);
    return kinds;
}

double troopPrice(const TroopKind& kind, const std::string& money) {
    return std::round(kind.rules["cost"][money].num() * std::pow(practiceData("troops")["priceRank"].num(), kind.rank));
}

int troopsPayable(const Value& lord, const TroopKind& kind) {
    double most = 1e6;
    for (const std::string& money : kind.rules["cost"].keys())
        if (const double price = troopPrice(kind, money); price > 0)
            most = std::min(most, moneyOf(lord, money) / price);
    return static_cast<int>(most);
}

int troopFor(int race, int troopClass, int rank) {
    const std::vector<int> kinds = troopsOf(race, troopClass);
    return kinds.empty() ? 0 : kinds[std::min(kinds.size() - 1, static_cast<std::size_t>(std::max(0, rank)))];
}

int troopsHeld(const Value& lord, int cid) { return lord["troops"][std::to_string(cid)].integer(); }

void addTroops(Value lord, int cid, int number) {
    const int left = troopsHeld(lord, cid) + number;
    recordIn(lord, "troops").set(std::to_string(cid), left > 0 ? Value(left) : Value());
}

int troopsAway(const Value& lord, int cid) {
    int soldiers = 0;
    for (const Value& march : entriesOf(lord["marches"]))
        for (const Band& band : bandsOf(lord, march))
            for (const auto& [kind, number] : band.troops) soldiers += kind == cid ? number : 0;
    return soldiers;
}

int troopsComing(const Value& lord, int cid) {
    int soldiers = troopsAway(lord, cid);
    const auto count = [&](const Value& order) { soldiers += order["cid"].is(cid) ? order["num"].integer() : 0; };
    for (const Value& drill : lord["queue"][kRecruitQueue].rows()) count(drill);
    for (const Value& order : lord["waiting"].rows()) count(order["entry"]);
    for (const Value& healing : lord["queue"][kHealQueue].rows())
        soldiers += healing["patients"][std::to_string(cid)].integer();
    return soldiers;
}

int specialsOf(const Value& lord, int cid) { return lord["specials"][std::to_string(cid)].integer(); }

void addSpecials(Value lord, int cid, int number) {
    Value specials = recordIn(lord, "specials");
    specials.set(std::to_string(cid), specials[std::to_string(cid)].num() + number);
}

Value troopValues(const Value& lord, const TroopKind& kind) {
    Value values = kind.rules["base"].copy();
    for (const std::string& name : values.keys()) {
        const double plain = std::round(values[name].num() * std::pow(rules()["rank"].num(), kind.rank));
        values.set(name, plain * (1 + gain(lord, name) + gain(lord, name + std::to_string(kind.troopClass))));
    }
    return values;
}

double troopPower(const Value& lord, const TroopKind& kind) {
    const Value values = troopValues(lord, kind);
    return values["natk"].num() / 4 + values["blood"].num() / 25 + values["pdef"].num() / 4;
}

Value troopRecord(const Value& lord, const TroopKind& kind, int number) {
    const Value form = kind.rules["form"], values = troopValues(lord, kind);
    const auto line = [&](const char* title, const char* value) {
        return Value{{"title", title}, {"content", numberText(std::round(values[value].num()))}};
    };
    Value shown = face(faceKind::kSoldier, kind.cid, kind.name, std::min(5, kind.rank + 1));
    shown.merge(
        {{"bid", kind.cid},
         {"cid", kind.cid},
         {"race", kind.race},
         {"army_type", kind.troopClass},
         {"num", number},
         {"command_need", kind.rules["command_need"]},
         {"army_t_atk", troopPower(lord, kind)},
         {"form", {{"row", form.at(0)}, {"col", form.at(1)}}},
         {"base",
          Value::list(
              {line("生命", "blood"), line("攻击", "natk"), line("物理防御", "pdef"), line("法术防御", "mdef"),
               Value{{"title", "号令值"}, {"content", kind.rules["command_need"].text()}},
               Value{{"title", "行军时的号令值"}, {"content", numberText(kind.rules["command_need"].num() / 4)}}})}});
    return shown;
}

int soldiersOf(const Value& lord) {
    int soldiers = 0;
    for (const Value& number : entriesOf(lord["troops"])) soldiers += number.integer();
    for (const Value& march : entriesOf(lord["marches"])) soldiers += soldiersIn(bandsOf(lord, march));
    for (const Value& entry : lord["queue"][kRecruitQueue].rows()) soldiers += entry["num"].integer();
    for (const Value& order : lord["waiting"].rows()) soldiers += order["entry"]["num"].integer();
    return soldiers;
}

int roomForTroops(const Value& lord) {
    return std::max(0, static_cast<int>(limitOf(lord, "troops")) - soldiersOf(lord));
}

int woundedOf(const Value& lord) {
    int wounded = 0;
    for (const Value& number : entriesOf(lord["wounded"])) wounded += number.integer();
    return wounded;
}

void layUp(Call& call, const std::string& cid, int number) {
    const int beds = freeBeds(call.lord);
    Value infirmary = recordIn(call.lord, "wounded");
    if (const int taken = std::min(number, beds); taken > 0) infirmary.set(cid, infirmary[cid].num() + taken);
    if (number > beds) tell(call, "医疗所住满了，" + std::to_string(number - beds) + "名伤兵没能救回");
}

Value askForBeds(const Call& call, std::string_view path, const std::string& warning, const std::string& plan) {
    constexpr int kMany = 30;  // as one lost battle lays up
    const std::string beds = freeBeds(call.lord) < kMany ? "医疗所快住满了，新的伤兵会救不回来。" : "";
    if (warning.empty() && beds.empty()) return {};
    return askFirst(call, path, warning + beds + "仍要" + plan + "吗？");
}

}  // namespace qv
