#include "practice/server/city/Buildings.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/gameSys.h"
#include "practice/server/Data.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

Value kindOf(int id) {
    for (const char* part : {"city", "field"}) {
        const Value kinds = practiceData("buildings")[part];
        for (const Value& row : kinds.rows())
            if (row["id"].is(id)) return row;
    }
    return {};
}

// 1234 reads better as 1200, and every player remembers it.
double rounded(double number) {
    const double unit = std::pow(10, std::max(0.0, std::floor(std::log10(std::max(1.0, number))) - 1));
    return std::round(number / unit) * unit;
}

double givenTo(const Value& lord, const Value& kind, const Value& gift) {
    return givenAt(gift, std::max(1, levelOf(lord, {kind["id"].integer(), 0, {}})));
}

// The storehouse has less room for mithril.
double roomFor(const std::string& money, double room) {
    return money == std::to_string(moneySys::kMithril) ? std::floor(room / 20) : room;
}

void setStores(Value lord) {
    Value user = lord["userdata"];
    for (const std::string money : kProduce) user["r_money" + money].set("max", roomFor(money, limitOf(lord, "room")));
    // New stones are whole; only what an enemy broke burns.
    Value wall = user["wall_defence"];
    const double most = std::round(limitOf(lord, "wall") * (1 + gain(lord, "wall")));
    wall.set("value", std::max(0.0, wall["value"].num() + most - wall["max"].num(most)));
    wall.set("max", most);
}

void openFeatures(Call& call) {
    std::string opened;
    for (const char* part : {"city", "features"}) {
        const Value kinds = practiceData("buildings")[part];
        for (const Value& row : kinds.rows()) {
            const Value kind = row, record = call.lord["homemap"][kind["id"].text()];
            if (!record["is_open"].is(0) || castleLevel(call.lord) < kind["opens"].num()) continue;
            Value open = record.copy();
            open.set("is_open", 1);
            call.lord["homemap"].set(kind["id"].text(), open);
            opened += (opened.empty() ? "" : "、") + kind["name"].text();
        }
    }
    if (!opened.empty()) tell(call, opened + "已开放！");
}

// Nobody studies before the scholars have come.
void setStudies(const Value& lord) {
    Value(lord["userdata"]).set("queue_num_4", isLocked(lord, gameSys::kBUILD_ID_KEJITA) ? 0 : 1);
}

void setPower(Value lord) {
    double levels = 0;
    for (const Value& building : entriesOf(lord["homemap"])) levels += building["level"].num();
    for (const Value& plot : entriesOf(lord["field"])) levels += plot["level"].num() / 2;
    addPower(lord, "city", std::floor(levels * 120));
}

}  // namespace

PlacedBuilding buildingOf(const Value& buildId, const Value& place) {
    const int id = buildId.integer(), plot = place.integer();
    const Value kind = kindOf(id);
    const bool onField = kind["makes"].present();
    const int plots = practiceData("buildings")["plots"]["count"].integer();
    if (onField ? plot < 1 || plot > plots : plot != 0) return {};
    return {id, plot, kind};
}

int levelOf(const Value& lord, const PlacedBuilding& building) {
    if (building.place == 0) return lord["homemap"][std::to_string(building.id)]["level"].integer();
    const Value plot = lord["field"][std::to_string(building.place)];
    return plot["build_id"].is(building.id) ? plot["level"].integer() : 0;
}

bool isLocked(const Value& lord, const Value& building) { return lord["homemap"][building.text()]["is_open"].is(0); }

void raise(Call& call, const PlacedBuilding& building) {
    const int level = levelOf(call.lord, building) + 1;
    if (building.place == 0) {
        call.lord["homemap"][std::to_string(building.id)].set("level", level);
    } else {
        const Value plot = Value::record(
            {{"bg", 1}, {"ico", building.id}, {"build_id", building.id}, {"level", level}, {"pos", building.place}});
        call.lord["field"].set(std::to_string(building.place), plot);
    }
    applyLevels(call);
    gainExperience(call, practiceData("buildings")["experience"].integer() * level);
    tell(call, building.kind["name"].text() + (level == 1 ? "建造完成" : "升到了" + std::to_string(level) + "级"));
}

double costOf(const PlacedBuilding& building, int level, const std::string& money) {
    return rounded(
        building.kind["cost"][money].num() * std::pow(building.kind["growth"].num(1), std::max(0, level - 1)));
}

double plainTime(const PlacedBuilding& building, int level) {
    const Value time = building.kind["time"], late = practiceData("buildings")["late"];  // growth slows down then
    const int steps = std::max(0, level - 1), early = std::min(steps, late.at(0).integer() - 1);
    return std::round(
        time.at(0).num() * std::pow(time.at(1).num(1), early) * std::pow(late.at(1).num(), steps - early));
}

double buildTime(const Value& lord, const PlacedBuilding& building, int level) {
    return std::max(1.0, std::round(plainTime(building, level) / (1 + gain(lord, "build"))));
}

std::vector<Need> needsOf(const PlacedBuilding& building, int level) {
    std::vector<Need> needs;
    const Value rows = building.kind["needs"];
    for (const Value& row : rows.rows()) {
        const int id = row.at(0).integer();
        const int wanted = level + 1 - row.at(1).integer();
        if (wanted > 0) needs.push_back({{id, 0, kindOf(id)}, wanted});
    }
    return needs;
}

double givenAt(const Value& gift, int level) {
    if (level < 1) return 0;
    if (gift.at(4).num() > 0) return rounded(gift.at(1).num() * std::pow(gift.at(4).num(), level - 1));
    return std::min(gift.at(1).num() + gift.at(2).num() * (level - 1), gift.at(5).num(HUGE_VAL));
}

double limitOf(const Value& lord, std::string_view what) {
    for (const Value& kind : practiceData("buildings")["city"].rows())
        for (const Value& gift : kind["gives"].rows())
            if (gift.at(0).text() == what && gift.at(3).text() != "%") return givenTo(lord, kind, gift);
    return 0;
}

bool isFull(const Value& lord, const std::string& money) {
    const Value store = lord["userdata"]["r_money" + money];
    return store["value"].num() >= store["max"].num();
}

double keptOf(const Value& lord, const std::string& money) { return roomFor(money, limitOf(lord, "kept")); }

void buildingsGive(const Value& lord, const AddGain& add) {
    for (const Value& kind : practiceData("buildings")["city"].rows())
        for (const Value& gift : kind["gives"].rows())
            if (gift.at(3).text() == "%") add(gift.at(0), givenTo(lord, kind, gift) / 100);
}

void applyLevels(Call& call) {
    sumGains(call);
    setStores(call.lord);
    openFeatures(call);
    setStudies(call.lord);
    setPower(call.lord);
}

void setProduction(const Value& lord) {
    for (const std::string money : kProduce) {
        double perHour = 0;
        for (const Value& plot : entriesOf(lord["field"])) {
            const Value makes = kindOf(plot["build_id"].integer())["makes"];
            if (makes.at(0).text() == money && plot["level"].num() >= 1)
                perHour += makes.at(1).num() + makes.at(2).num() * (plot["level"].num() - 1);
        }
        Value store = lord["userdata"]["r_money" + money];
        store.set("spd", isFull(lord, money) ? 0.0 : std::round(perHour * (1 + gain(lord, money))));
    }
}

void foundCity(Call& call) {
    Value lord = call.lord, user = lord["userdata"];
    const Value& data = practiceData("buildings");
    for (const char* table : {"homemap", "field"}) recordIn(lord, table);
    for (const char* part : {"city", "features"})
        for (const Value& kind : data[part].rows()) {
            if (lord["homemap"][kind["id"].text()].present()) continue;
            Value record = Value{{"name", kind["name"]}, {"is_open", kind["opens"].present() ? 0 : 1}};
            for (const char* field : {"level", "tips"}) record.set(field, kind[field]);
            if (kind["id"].isNumber()) record.merge({{"build_id", kind["id"]}, {"ico", kind["id"]}, {"pos", 0}});
            lord["homemap"].set(kind["id"].text(), record);
        }
    if (!user["r_money9"].present()) {
        const Value plots = data["plots"]["built"];
        for (const std::string& place : plots.keys())
            lord["field"].set(
                place, Value{
                           {"bg", 1},
                           {"ico", plots[place].at(0)},
                           {"build_id", plots[place].at(0)},
                           {"level", plots[place].at(1)},
                           {"pos", std::stoi(place)}});
        const Value first = data["start"];
        for (const std::string money : kProduce)
            user.set("r_money" + money, Value{{"value", first[money]}, {"max", 0}, {"spd", 0}});
        user.merge(Value::record(
            {{"v_money1", first["1"]},
             {"v_money3", first["3"]},
             {"queue_num_1", 2},
             {"queue_num_2", 1},
             {"queue_num_3", 1},
             {"queue_num_7", 1},
             {"queue_speed_free_time", {{"1", 15}, {"4", 15}}},
             {"wall_defence",
              Value::record(
                  {{"value", 1250}, {"max", 1250}, {"spd", 3600}, {"retime", 10}, {"remain_since", call.now}})}}));
    }
    applyLevels(call);
}

}  // namespace qv
