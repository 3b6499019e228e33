// Building and raising buildings, in the city and on the field outside its walls.
#include <cmath>

#include "constant/buttonLook.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Queues.h"
#include "practice/server/research/Conditions.h"

namespace qv {
namespace {

constexpr std::string_view kPullDown = "/building/pull_down";
constexpr std::string_view kStart = "/building/start", kStartListed = "/building/start_listed",
                           kCancel = "/building/cancel", kSupply = "/building/supply";
constexpr const char* kHighest = "已达到最高等级";

PlacedBuilding wanted(const Call& call) { return buildingOf(call.parm["build_id"], call.parm["pos"]); }
Value parmOf(const PlacedBuilding& building) { return Value{{"build_id", building.id}, {"pos", building.place}}; }

Work workOn(const Value& lord, const PlacedBuilding& building) {
    return {std::string(kBuildQueue), lord["queue"][kBuildQueue][building.key()]};
}

bool mayBuildHere(const Value& lord, const PlacedBuilding& building) {
    if (building.place == 0) return building.kind["max"].present() && !isLocked(lord, building.id);
    const Value there = lord["field"][std::to_string(building.place)]["build_id"];
    return !there.present() || there.is(building.id);
}

// So that value and gain have room beside each other.
std::string shortText(double amount) {
    if (amount < 1e5) return numberText(amount);
    const bool millions = amount >= 1e6;
    return numberText(std::round(amount / (millions ? 1e5 : 100)) / 10) + (millions ? "M" : "K");
}

// Caption, value and gain of the next level, if there is one.
Value whatItBrings(const PlacedBuilding& building, int level) {
    Value lines = Value::list();
    const bool grows = level < building.kind["max"].integer();
    const Value gives = building.kind["gives"];
    for (const Value& row : gives.rows()) {
        const double now = givenAt(row, level), gain = givenAt(row, level + 1) - now;
        const std::string unit = row.at(3).text();
        const bool isRate = unit.starts_with('/');  // "an hour" is said once
        Value line =
            Value::list({gainName(row.at(0)).text() + (isRate ? unit : ""), shortText(now) + (isRate ? "" : unit)});
        if (grows && gain != 0) line.push("+" + shortText(gain) + (isRate ? "" : unit));
        lines.push(line);
    }
    return lines;
}

Conditions conditionsOf(const Value& lord, const PlacedBuilding& building, int level) {
    Conditions result;
    for (const Need& need : needsOf(building, level)) result.building(lord, need);
    for (const char* money : kProduce) result.money(lord, money, costOf(building, level, money));
    return result;
}

Value workButtons(const Work& work) {
    const Value parm = Value{{"queue_id", work.entry["id"]}};
    return Value::list(
        {button("取 消", request(kCancel, parm), 2),
         button("加 速", request(serverApi::building_queue_upspeed_shop, parm), 1)});
}

Value panelOf(const Value& lord, const PlacedBuilding& building) {
    const int level = levelOf(lord, building), max = building.kind["max"].integer();
    Value panel = Value::record(
        {{"curr",
          Value::record(
              {{"name", building.kind["name"]}, {"level", level}, {"max_level", max}, {"build_id", building.id}})},
         {"btn", Value::list()}});
    const Work work = workOn(lord, building);
    if (work.entry.present()) {
        panel.merge(
            {{"next", {{"desc", whatItBrings(building, level)}, {"condition_msg", level == 0 ? "建造中" : "升级中"}}},
             {"btn", workButtons(work)},
             {"queue_type", work.type},
             {"queue_id", work.entry["id"]}});
        return panel;
    }
    if (level >= max) {
        panel.merge(
            {{"next", {{"desc", whatItBrings(building, level)}, {"condition_msg", kHighest}}}, {"btn_msg", kHighest}});
        return panel;
    }
    const Conditions conditions = conditionsOf(lord, building, level);
    panel.merge(Value::record(
        {{"next", {{"desc", whatItBrings(building, level)}, {"condition", conditions.rows}}},
         {"tips", conditions.met ? "条件已全部达成" : "条件全部达成后即可动工"},
         {"cfg_build_time", plainTime(building, level)},
         {"build_time", buildTime(lord, building, level)}}));
    const std::string obstacle = !conditions.met                      ? conditions.lacking
                                 : freePlaces(lord, kBuildQueue) == 0 ? "建筑队列已满"
                                                                      : "";
    if (building.place > 0 && level > 0) {
        Value pull = button("拆 除", request(kPullDown, parmOf(building)), buttonLook::kDanger);
        pull.set("title", obstacle);
        panel["btn"].push(pull);
    }
    if (!obstacle.empty()) {
        panel.set("btn_msg", obstacle);
        if (conditions.met && panel["btn"].size() == 0) panel["btn"].push(hurryFirst(lord, kBuildQueue, obstacle));
    } else {
        Value start = button(level == 0 ? "建 造" : "升 级", request(kStart, parmOf(building)));
        start.merge({{"title", ""}, {"func", level == 0 ? 2 : 1}});
        panel["btn"].push(start);
    }
    return panel;
}

Value showPanel(Call& call) {
    const PlacedBuilding building = wanted(call);
    if (!building.kind.present() || !mayBuildHere(call.lord, building)) return refuse("这里不能建造");
    return reply(panelOf(call.lord, building));
}

// As it looks at its level.
Value grown(const Value& plot) {
    if (!plot["build_id"].present()) return plot;
    const double level = plot["level"].num();
    const int stage = level < 4 ? 1 : level < 8 ? 2 : level < 13 ? 3 : 4;
    Value seen = plot.copy();
    seen.set("ico", plot["build_id"].text() + std::to_string(stage));
    return seen;
}

// The plot as it is now, for the field screen; nothing for the city, which redraws from its own table.
Value withPlot(Value data, const Value& lord, const PlacedBuilding& building) {
    const std::string place = std::to_string(building.place);
    Value plot = lord["field"][place];
    if (!plot.present()) plot = Value{{"bg", 1}, {"pos", building.place}};
    if (building.place > 0) data.set("build_data", Value{{place.c_str(), grown(plot)}});
    return data;
}

// The field asks for it anew, also when the window over it has been closed.
void plotChanged(Call& call, const PlacedBuilding& building) {
    also(call, "userdata", Value{{"queue_up", {{"1", {{building.key().c_str(), 1}}}}}});
}

Value start(Call& call) {
    const PlacedBuilding building = wanted(call);
    if (!building.kind.present() || !mayBuildHere(call.lord, building)) return refuse("这里不能建造");
    const int level = levelOf(call.lord, building);
    const Conditions conditions = conditionsOf(call.lord, building, level);
    if (workOn(call.lord, building).entry.present()) return refuse("正在施工");
    if (level >= building.kind["max"].num()) return refuse(kHighest);
    if (!conditions.met) return refuse(conditions.lacking);
    if (freePlaces(call.lord, kBuildQueue) == 0) return refuse("建筑队列已满");
    for (const char* money : kProduce) pay(call.lord, money, costOf(building, level, money));
    did(call, "build");
    const Value shown = Value{{"name", building.kind["name"]}, {"level", level}, {"ico", building.id}};
    startWork(
        call, kBuildQueue, building.key(), buildTime(call.lord, building, level),
        Value{
            {"name", building.kind["name"]},
            {"build_id", building.id},
            {"pos", building.place},
            {"shows", {{"building", shown}}}});
    if (building.place > 0) {
        // A site is a building of level 0, so that the plot is taken and shows its countdown.
        const std::string place = std::to_string(building.place);
        if (level == 0)
            call.lord["field"].set(
                place,
                Value{
                    {"bg", 1}, {"ico", building.id}, {"build_id", building.id}, {"level", 0}, {"pos", building.place}});
        plotChanged(call, building);
    }
    Value data = panelOf(call.lord, building);
    data.set("window_status", 1);
    return reply(withPlot(data, call.lord, building));
}

Value cancel(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (work.type != kBuildQueue) return refuse("该队列已完成");
    if (const Value question = askToStop(call, kCancel, work); question.present()) return question;
    const PlacedBuilding building = buildingOf(work.entry["build_id"], work.entry["pos"]);
    const int level = levelOf(call.lord, building);
    for (const std::string money : kProduce) addMoney(call.lord, money, std::floor(costOf(building, level, money) / 2));
    endWork(call.lord, work);
    if (building.place > 0 && level == 0) call.lord["field"].erase(std::to_string(building.place));
    tell(call, "已停工，返还一半资源");
    return reply(withPlot(panelOf(call.lord, building), call.lord, building));
}

// Buildings of the field make room for others, once the lord has said so twice.
Value pullDown(Call& call) {
    const PlacedBuilding building = buildingOf(call.parm["build_id"], call.parm["pos"]);
    if (building.place == 0 || levelOf(call.lord, building) == 0) return refuse("这里没有可以拆除的建筑");
    if (workOn(call.lord, building).entry.present()) return refuse("正在施工");
    const std::string what = std::to_string(levelOf(call.lord, building)) + "级" + building.kind["name"].text();
    const std::string question = "拆除后，" + what + "就没有了，\n投入的资源也不会返还。";
    if (const Value asked = askFirst(call, kPullDown, question, "拆 除"); asked.present()) return asked;
    call.lord["field"].erase(std::to_string(building.place));
    plotChanged(call, building);
    applyLevels(call);
    return reply(withPlot(Value{{"window_status", 1}}, call.lord, building));
}

Value wayToRaise(int building) { return jump(gameSys::kJump_Action_91, Value{{"build_id", building}}); }

// To the building that has to grow first, or to goods that bring what the stores lack.
Value wayToWhatLacks(const Conditions& conditions, const PlacedBuilding& building) {
    for (const Value& row : conditions.rows.rows())
        if (row["reach"].is(0)) return button("前 往", wayToRaise(row["build_id"].integer()));
    return button("补 充", request(kSupply, parmOf(building)));
}

// The list of the building pop-up.
Value buildingList(Call& call) {
    Value list = Value::list();
    const Value kinds = practiceData("buildings")["city"];
    for (const Value& row : kinds.rows()) {
        const PlacedBuilding building = buildingOf(row["id"], {});
        if (!building.kind["max"].present() || isLocked(call.lord, row["id"])) continue;
        const int level = levelOf(call.lord, building);
        Value about = face(faceKind::kBuilding, building.id, building.kind["name"].text());
        about.set("level", level);
        if (level >= building.kind["max"].num()) {
            list.push(Value::record(
                {{"build_data", about},
                 {"next", {{"desc", whatItBrings(building, level)}, {"condition", {{"msg", kHighest}}}}}}));
            continue;
        }
        const Work work = workOn(call.lord, building);
        const Conditions conditions = conditionsOf(call.lord, building, level);
        const bool canStart = conditions.met && freePlaces(call.lord, kBuildQueue) > 0;
        about.merge(
            {{"build_time", buildTime(call.lord, building, level)},
             {"is_upgrade", work.entry.present() ? 2
                            : canStart           ? 1
                                                 : 0},
             {"condition_msg", conditions.met ? "建筑队列已满" : conditions.lacking.c_str()}});
        Value buttons = Value::list();
        if (work.entry.present()) {
            about.merge({{"queue_type", work.type}, {"queue_id", work.entry["id"]}});
            buttons = workButtons(work);
        } else if (canStart) {
            buttons.push(button("升 级", request(kStartListed, parmOf(building))));
        } else if (!conditions.met) {
            buttons.push(wayToWhatLacks(conditions, building));
        }
        list.push(Value::record(
            {{"build_data", about},
             {"next", {{"desc", whatItBrings(building, level)}, {"condition", conditions.rows}}},
             {"btn", buttons}}));
    }
    return reply({{"title", "建筑队列"}, {"building_list", list}});
}

// The list tells no prices: he hears them before most of a store goes.
Value askForMost(const Call& call, const PlacedBuilding& building) {
    std::string price;
    bool isMost = false;
    for (const char* money : kProduce) {
        const double cost = costOf(building, levelOf(call.lord, building), money);
        if (cost > 0) price += (price.empty() ? "" : "、") + moneyName(money) + shortText(cost);
        isMost = isMost || cost > moneyOf(call.lord, money) / 2;
    }
    const std::string question = "升级" + building.kind["name"].text() + "需要" + price + "。确定升级吗？";
    return isMost ? askFirst(call, kStartListed, question) : Value();
}

Value startListed(Call& call) {
    if (const Value question = askForMost(call, wanted(call)); question.present()) return question;
    const Value started = start(call);
    return started["ok"].present() ? started : buildingList(call);
}

// Goods that bring what the stores lack for a listed building, and the list as it is by now.
Value supply(Call& call) {
    const PlacedBuilding building = wanted(call);
    Value answer = buildingList(call);
    for (const Value& row : conditionsOf(call.lord, building, levelOf(call.lord, building)).rows.rows()) {
        if (row["cost_num"].num() <= moneyOf(call.lord, row["cid"].text())) continue;
        call.parm = Value{{"cid", row["cid"]}, {"need_num", row["cost_num"]}};
        answer.merge(call.server.passOn(serverApi::opt_item_panel, call));
        break;
    }
    return answer;
}

// All levels of a building in one table.
Value levelTable(Call& call) {
    const PlacedBuilding building = buildingOf(call.parm["build_id"], {});
    const Value kind = building.kind.present() ? building.kind : buildingOf(call.parm["build_id"], 1).kind;
    if (!kind.present()) return refuse("没有这座建筑");
    const Value gives = kind["gives"];
    Value heads = Value::list({"等级"}), rows = Value::list();
    for (const Value& row : gives.rows()) heads.push(gainName(row.at(0)));
    for (int level = 1; level <= kind["max"].num(); ++level) {
        Value row = Value::list({std::to_string(level)});
        for (const Value& entry : gives.rows()) row.push(numberText(givenAt(entry, level)) + entry.at(3).text());
        rows.push(row);
    }
    return reply({{"curr", {{"name", kind["name"]}}}, {"info", heads}, {"list", rows}, {"info_1", kind["info"]}});
}

// From a condition that is not met to the place where it can be.
Value showTheWay(Call& call) {
    if (!call.parm["guide_id"].sameText("2")) return Value{{"c_action", jump(gameSys::kJump_Action_94)}};
    const int id = call.parm["need_build_id"].integer();
    return Value{{"c_action", wayToRaise(id)}};
}

Value field(Call& call) {
    Value plots = Value::record();
    for (const std::string& place : call.lord["field"].keys()) plots.set(place, grown(call.lord["field"][place]));
    if (call.parm["pos"].present()) {
        const std::string place = call.parm["pos"].text();
        const Value plot = plots[place].present() ? plots[place] : Value{{"bg", 1}};
        return reply({{"build_data", {{place.c_str(), plot}}}});
    }
    return reply({{"total_num", practiceData("buildings")["plots"]["count"]}, {"outside_data", plots}});
}

Value choices(Call& call) {
    if (call.lord["field"][call.parm["pos"].text()]["build_id"].present()) return refuse("这里已经有建筑了");
    Value list = Value::list();
    const Value kinds = practiceData("buildings")["field"];
    for (const Value& row : kinds.rows()) {
        const PlacedBuilding building = buildingOf(row["id"], call.parm["pos"]);
        if (!building.kind.present()) return refuse("没有这块地");
        list.push(
            {{"build_id", building.id},
             {"ico", building.id},
             {"name", building.kind["name"]},
             {"build_time", buildTime(call.lord, building, 0)}});
    }
    return reply(list);
}

}  // namespace

void city(Server& server) {
    server.atLogin(foundCity);
    const auto follow = [](Call& call) {
        if (sumGains(call)) applyLevels(call);
        setProduction(call.lord);
    };
    server.afterTime(follow);     // a spell has ended, research is done
    server.afterRequest(follow);  // a treasure is worn, a guild left, an office given
    server.whenDone(kBuildQueue, [](Call& call, const Value& entry) {
        raise(call, buildingOf(entry["build_id"], entry["pos"]));
        did(call, "built");
    });
    server.on(serverApi::building_levelup, showPanel);
    server.on(kStart, start);
    server.on(kStartListed, startListed);
    server.on(kSupply, supply);
    server.on(kCancel, cancel);
    server.on(kPullDown, pullDown);
    server.on(serverApi::build_building_queue_panel, buildingList);
    server.on(serverApi::building_building_tips, levelTable);
    server.on(serverApi::building_guide, showTheWay);
    server.on(serverApi::outside_city_panel, field);
    server.on(serverApi::choose_building_panel, choices);
}

}  // namespace qv
