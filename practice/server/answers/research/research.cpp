// The science tower: research maps, what the next level costs, and the work itself.
#include <cmath>

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Queues.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/research/Conditions.h"
#include "practice/server/research/Sciences.h"

namespace qv {
namespace {

constexpr std::string_view kStart = "/science/start", kCancel = "/science/cancel";

const Value& data() { return practiceData("sciences"); }
int towerLevel(const Value& lord) { return levelOf(lord, {gameSys::kBUILD_ID_KEJITA, 0, {}}); }
Value workOn(const Value& lord, const Value& kind) { return lord["queue"][kResearchQueue][kind["id"].text()]; }

double costOf(const Value& kind, int level, const std::string& money) {
    return std::round(kind["price"][money].num() * std::pow(data()["growth"].num(), level) / 10) * 10;
}

double plainTime(const Value& kind, int level) {
    return std::round(kind["long"].num(1) * data()["time"].at(0).num() * std::pow(data()["time"].at(1).num(), level));
}

double seconds(const Value& lord, const Value& kind, int level) {
    return std::max(1.0, std::round(plainTime(kind, level) / (1 + gain(lord, "research"))));
}

// The tower must be high enough: level 1 for the first two levels, then one more for each; deep research begins late.
Conditions conditionsOf(const Value& lord, const Value& kind, int level) {
    Conditions conditions;
    conditions.building(
        lord, {buildingOf(gameSys::kBUILD_ID_KEJITA, 0), std::max({1, level, kind["tower"].integer()})});
    for (const Value& row : kind["needs"].rows()) conditions.science(lord, row.at(0).integer(), row.at(1).integer());
    for (const std::string& money : kind["price"].keys()) conditions.money(lord, money, costOf(kind, level, money));
    return conditions;
}

bool isOpen(const Value& lord, const Value& kind) {
    for (const Value& row : kind["needs"].rows())
        if (scienceLevel(lord, row.at(0).integer()) < row.at(1).num()) return false;
    return true;
}

Value node(const Value& lord, const Value& kind, int map, const Value& next) {
    Value lines = Value::list();  // to those that build on it
    for (const Value& row : next.rows())
        for (const Value& entry : row["needs"].rows())
            if (entry.at(0).sameText(kind["id"])) lines.push(row["id"]);
    const int level = scienceLevel(lord, kind["id"].integer());
    const bool ready = level < kind["max"].num() && freePlaces(lord, kResearchQueue) > 0 &&
                       !workOn(lord, kind).present() && conditionsOf(lord, kind, level).met;
    return Value{
        {"tree_id", kind["id"]},
        {"sid", kind["id"]},
        {"type", faceKind::kScience},
        {"map", map},
        {"ico", kind["ico"]},
        {"name", kind["name"]},
        {"level", level},
        {"max_level", kind["max"]},
        {"is_open", isOpen(lord, kind) ? 1 : 0},
        {"cond", ready ? 1 : 0},
        {"line", lines}};
}

Value maps(Call& call) {
    Value rows = Value::list();
    for (const Value& map : data()["maps"].rows()) {
        Value row = Value{{"type", map["type"]}, {"name", map["name"]}};
        if (towerLevel(call.lord) < map["opens"].num()) row.merge({{"is_disable", 1}, {"tips", map["tips"]}});
        rows.push(row);
    }
    return reply({{"science_data", rows}});
}

// The whole map; or, when one research begins or ends, a list of all: a full queue holds up the others too.
Value tree(Call& call) {
    Value columns = Value::record(), nodes = Value::list();
    for (const Value& row : data()["maps"].rows()) {
        const Value map = row, all = map["columns"];
        if (!map["type"].sameText(call.parm["type"])) continue;
        for (std::size_t c = 0; c < all.size(); ++c) {
            Value rows = Value::list();
            for (const Value& kind : all.at(c).rows()) {
                const Value shown = node(call.lord, kind, map["type"].integer(), all.at(c + 1));
                rows.push(shown);
                nodes.push(shown);
            }
            columns.set(std::to_string(c + 1), rows);
        }
    }
    return call.parm["tree_id"].present() ? reply(nodes) : reply({{"tree_data", columns}});
}

Value panelOf(const Value& lord, const Value& kind) {
    const int id = kind["id"].integer(), level = scienceLevel(lord, id);
    const std::string title = gainName(kind["gives"].at(0)).text();
    const auto percent = [&](int levels) { return numberText(kind["gives"].at(1).num() * levels) + "%"; };
    Value present = face(faceKind::kScience, kind["ico"].integer(), kind["name"].text(), 2);
    present.merge({{"tree_id", id}, {"sid", id}, {"level", level}, {"max_level", kind["max"]}, {"is_open", 1}});
    Value line = Value::list({title, percent(level)});
    if (level < kind["max"].num()) line.push("+" + percent(1));
    Value panel = Value{{"curr", present}, {"btn", Value::list()}};
    const auto next = [&](const char* field, const Value& value) {
        panel.set("next", Value{{"desc", Value::list({line})}, {field, value}});
    };
    if (const Value work = workOn(lord, kind); work.present()) {
        const Value parm = Value{{"queue_id", work["id"]}};
        next("condition_msg", "研究中");
        panel.merge(Value::record(
            {{"btn", Value::list(
                         {button("取 消", request(kCancel, parm), 2),
                          button("加 速", request(serverApi::building_queue_upspeed_shop, parm), 1)})},
             {"queue_type", "4"},
             {"queue_id", work["id"]}}));
        return panel;
    }
    if (level >= kind["max"].num()) {
        next("condition_msg", "已经研究到最高等级");
        panel.set("btn_msg", "已经研究到最高等级");
        return panel;
    }
    const Conditions conditions = conditionsOf(lord, kind, level);
    next("condition", conditions.rows);
    panel.merge(Value::record(
        {{"tips", conditions.met ? "条件已全部达成" : "条件全部达成后即可研究"},
         {"cfg_build_time", plainTime(kind, level)},
         {"build_time", seconds(lord, kind, level)}}));
    if (!conditions.met) {
        panel.set("btn_msg", conditions.lacking);
        return panel;
    }
    if (freePlaces(lord, kResearchQueue) == 0) {
        panel["btn"].push(hurryFirst(lord, kResearchQueue, "研究队列已满"));
        return panel;
    }
    Value start = button("研 究", request(kStart, Value{{"tree_id", id}}));
    start.merge({{"title", ""}, {"func", 5}});
    panel["btn"].push(start);
    return panel;
}

Value kindOf(const Call& call) { return scienceKind(call.parm["tree_id"].integer()); }

Value start(Call& call) {
    const Value kind = kindOf(call);
    const int level = scienceLevel(call.lord, kind["id"].integer());
    if (!kind.present() || level >= kind["max"].num() || workOn(call.lord, kind).present()) return refuse("正在研究");
    const Conditions conditions = conditionsOf(call.lord, kind, level);
    if (!conditions.met) return refuse(conditions.lacking);
    if (freePlaces(call.lord, kResearchQueue) == 0) return refuse("研究队列已满");
    for (const std::string& money : kind["price"].keys()) pay(call.lord, money, costOf(kind, level, money));
    Value shown = face(faceKind::kScience, kind["ico"].integer(), kind["name"].text(), 2);
    shown.set("level", level);
    const Value entry = startWork(
        call, kResearchQueue, kind["id"].text(), seconds(call.lord, kind, level),
        Value{{"name", kind["name"]}, {"tree_id", kind["id"]}, {"face", shown}, {"shows", {{"science", shown}}}});
    did(call, "research");
    const Value fresh = Value{{kind["id"].text().c_str(), entry["id"]}};
    also(call, "userdata", Value{{"queue_up", {{"4", fresh}}}});
    Value data = panelOf(call.lord, kind);
    data.set("window_status", 1);
    return reply(data);
}

Value stop(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (work.type != kResearchQueue) return refuse("该队列已完成");
    if (const Value question = askToStop(call, kCancel, work); question.present()) return question;
    const Value kind = scienceKind(work.entry["tree_id"].integer());
    const int level = scienceLevel(call.lord, kind["id"].integer());
    for (const std::string& money : kind["price"].keys())
        addMoney(call.lord, money, std::floor(costOf(kind, level, money) / 2));
    endWork(call.lord, work);
    tell(call, "研究中止，返还一半资源");
    return reply(panelOf(call.lord, kind));
}

Value levels(Call& call) {
    const Value kind = kindOf(call);
    if (!kind.present()) return refuse("没有这项科技");
    Value rows = Value::list();
    for (int level = 1; level <= kind["max"].num(); ++level)
        rows.push(Value::list({std::to_string(level), "+" + numberText(kind["gives"].at(1).num() * level) + "%"}));
    return reply(
        {{"curr", {{"name", kind["name"]}}},
         {"info", Value::list({"等级", gainName(kind["gives"].at(0))})},
         {"list", rows},
         {"info_1", "知识不会生锈，但会被遗忘。"}});
}

}  // namespace

void research(Server& server) {
    server.whenDone(kResearchQueue, [](Call& call, const Value& entry) {
        Value sciences = recordIn(call.lord, "sciences");
        const std::string tree = entry["tree_id"].text();
        sciences.set(tree, sciences[tree].num() + 1);
        gainExperience(call, 20);
        tell(call, entry["name"].text() + "研究完成");
    });
    server.on(serverApi::build_science_main_panel, maps);
    server.on(serverApi::build_science_tree_panel, tree);
    server.on(serverApi::build_science_upgrade_panel, [](Call& call) {
        const Value kind = kindOf(call);
        return kind.present() ? reply(panelOf(call.lord, kind)) : refuse("没有这项科技");
    });
    server.on(serverApi::building_science_tips, levels);
    server.on(kStart, start);
    server.on(kCancel, stop);
    server.onKind(kStopWork, 4, stop);
}

}  // namespace qv
