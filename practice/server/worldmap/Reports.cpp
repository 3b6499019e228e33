#include "practice/server/worldmap/Reports.h"

#include <cmath>

#include "constant/gameSys.h"
#include "practice/server/Data.h"
#include "practice/server/Names.h"
#include "practice/server/Stock.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Raids.h"

namespace qv {
namespace {

enum Block { kPlace = 1, kGoods, kArmies, kWords, kBeast = 11, kResult, kSides = 15 };

Value block(int type, const char* title, const Value& content) {
    return Value{{"type", type}, {"title", title}, {"content", content}};
}

Value line(const std::string& title, const Value& content, const char* colour = "#FFFFFF") {
    return Value{{"title", title}, {"title_color", "#FFFFFF"}, {"content", content}, {"content_color", colour}};
}

std::string rounded(double power) { return numberText(std::floor(power)); }

Value placeOf(const Value& march) {
    const Point there = pointOf(march["target"].integer());
    Value place = block(kPlace, "", Value::list({line("坐标", linkTo(there))}));
    place.merge(
        {{"title", march["about"]},
         {"base",
          {{"type", march["land"]}, {"ico", march["look"]}, {"lev", march["lev"]}, {"do_type", march["type"]}}}});
    return place;
}

void send(Call& call, const std::string& title, const Value& blocks, const Value& fought = {}) {
    put(call, Value{
                  {"tab", kReports},
                  {"title", title},
                  {"face", Value::list({9, 47})},
                  {"content", blocks},
                  {"fought", fought}});
}

Value lootRows(const Value& loot) {
    Value rows = Value::list();
    for (const std::string& money : loot.keys()) {
        Value row = moneyFace(money, 2);
        row.set("num", loot[money]);
        rows.push(row);
    }
    return rows;
}

Value side(const char* title, Value face, const std::string& name, double power, const Value& armies) {
    face.merge({{"nickname", name}, {"t_atk", std::floor(power)}});
    return Value{{"title", title}, {"face", face}, {"list", armies}};
}

// Who fought whom: every hero with his soldiers, or every lord with his if several came together.
Value sides(const Call& call, const Value& march, const Land& land, const Battle& battle) {
    Value ours = Value::list(), theirs = Value::list();
    if (battle.company.size() > 1)
        for (const Value& lord : battle.company.rows())
            ours.push(line(withoutBrackets(lord["name"].text()), lord["soldiers"]));
    else
        for (const Band& band : bandsOf(call.lord, march))
            ours.push(line(heroKind(band.hero["cid"].integer()).name, soldiersIn({band})));
    for (const Fighter& fighter : battle.garrison)
        theirs.push(line(heroKind(fighter.hero["cid"].integer()).name, fighter.number));
    for (const Value& helper : battle.helpers.rows())
        theirs.push(line(withoutBrackets(helper["name"].text()), helper["soldiers"]));
    if (theirs.size() == 0) theirs.push(line("城墙与箭塔", ""));
    const Value user = battle.leader["userdata"], host = land.owner.lord["userdata"];
    const Rival rival = rivalOf(land.owner.rival);
    return Value::list(
        {side("攻方", user["face"].copy(), user["nickname"].text(), battle.attack, ours),
         side(
             "守方", host.present() ? host["face"].copy() : rivalFace(rival), host["nickname"].text(rival.name),
             battle.defence, theirs)});
}

}  // namespace

std::string linkTo(Point place) {
    const Value way = jump(gameSys::kJump_Action_99, Value{{"x", place.x}, {"y", place.y}, {"k", 1}});
    return "[color=#8BE9FF][do=" + way.json() + "]" + std::to_string(place.x) + ":" + std::to_string(place.y) +
           "[/do][/color]";
}

std::string inWords(const Fallen& fallen) {
    const std::string up = fallen.recovered > 0 ? "，另有" + std::to_string(fallen.recovered) + "人倒下后归队" : "";
    return std::to_string(fallen.wounded) + up;
}

// Of a great beast: what it has lost by this army, and what is left.
Value wounds(const Value& boss, double hurt) {
    Value shown = block(
        kBeast, boss["blood"].num() > 0 ? "它还站着" : "它倒下了",
        Value::list(
            {line("造成伤害", numberText(hurt) + "%"),
             line("此前与会友", numberText(100 - hurt - boss["blood"].num()) + "%")}));
    shown.merge(Value::record({{"blood", {{"content", boss["blood"]}}}, {"face", {{"ico", boss["card"]}}}}));
    return shown;
}

void reportBattle(Call& call, const Value& march, const Value& before, const Land& land, Battle battle) {
    const bool city = land.kind == LandKind::City, stands = land.boss["blood"].num() > 0;
    Value lines = Value::list(
        {line("伤兵", inWords(battle.losses), "#FF8A70"), line("我军战力", rounded(battle.attack), "#7CE86A"),
         line("敌军战力", rounded(battle.defence), "#FFD65A")});
    if (battle.foesLosses.wounded + battle.foesLosses.recovered > 0)
        lines.push(line("敌军伤兵", inWords(battle.foesLosses)));
    Value result = block(kResult, stands ? "给了它重重一击" : battle.won ? "大获全胜" : "铩羽而归", lines);
    result.set("face", heroFace(heroKind(bandsOf(call.lord, march).front().hero["cid"].integer())));
    Value blocks = Value::list({result});
    if (land.boss.present()) blocks.push(wounds(land.boss, battle.hurt));
    if (battle.won) blocks.push(block(kGoods, "获得资源", lootRows(march["loot"])));
    if (battle.won && battle.fought.present()) battle.fought.set("award", lootRows(march["loot"]));
    blocks.push(placeOf(march));
    if (city) blocks.push(block(kSides, "双方兵力", sides(call, before, land, battle)));
    const char* end = stands ? "重创" : battle.won ? "战胜" : "败给";
    send(call, end + march["about"].text(), blocks, battle.fought);
}

// A city shows who defends it, and of the computer's lords also what can be taken.
void reportScouted(Call& call, const Value& march, const Land& land) {
    const Value lord = land.owner.lord;
    const double defence = lord.present() ? defenceOf(call.server.callOf(lord), call.now) : landPower(land);
    const std::string power = rounded(100 * std::floor(defence / 100));
    const char* peace = lord.present() && peaceOf(lord, call.now) > 0 ? "城上挂着和平旗，现在不能进攻。" : "";
    Value blocks = Value::list(
        {placeOf(march),
         block(
             kWords, "斥候的话",
             "等级[color=#FFD65A]" + std::to_string(land.level) + "[/color]，守军战力约[color=#FFD65A]" + power +
                 "[/color]。" + peace + "没有人看见我。")});
    if (lord.present()) blocks.push(block(kArmies, "守城的阵容", armyOf(garrisonOf(call.server.callOf(lord)))));
    if (land.owner.rival > 0) {
        const Value spoils = practiceData("world")["spoils"];
        Value loot = Value::record();
        for (const std::string& money : spoils.keys()) loot.set(money, spoils[money].num() * land.level);
        blocks.push(block(kGoods, "城中可夺", lootRows(loot)));
        blocks.push(block(kArmies, "守城的阵容", armyOf(garrisonOf(rivalOf(land.owner.rival)))));
    }
    send(call, "侦察" + march["about"].text(), blocks);
}

void reportMissed(Call& call, const Value& march, const std::string& why, double points) {
    const std::string given = points > 0 ? "[color=#FFD65A]" + numberText(points) + "[/color]点行动力已经退回。" : "";
    send(
        call, "错过" + march["about"].text(),
        Value::list({placeOf(march), block(kWords, "斥候的话", "我们赶到时，" + why + "。" + given)}));
}

void reportHelped(Call& call, const Value& march, int came, const Fallen& fallen) {
    const Value lines = Value::list(
        {line("出战士兵", std::to_string(came)), line("伤兵", inWords(fallen)), line("去向", "正在回家的路上")});
    send(
        call, "没能守住" + march["about"].text() + "的城",
        Value::list({placeOf(march), block(kPlace, "敌人冲进了城", lines)}));
}

void reportGathered(Call& call, const Value& march) {
    send(
        call, "采集" + march["about"].text(),
        Value::list({placeOf(march), block(kGoods, "采得资源", lootRows(march["loot"]))}));
}

void reportDelivery(Call& call, const Value& march) {
    send(
        call, "物资送达" + march["about"].text(),
        Value::list({placeOf(march), block(kGoods, "运送资源", lootRows(march["loot"]))}));
}

void reportReceived(Call& call, const std::string& sender, const Value& march) {
    put(call,
        Value{
            {"tab", kReports},
            {"title", withoutBrackets(sender) + "送来了物资"},
            {"face", Value::list({9, 47})},
            {"content", Value::list(
                            {block(kWords, "会友的支援", withoutBrackets(sender) + "的车队把这些送进了你的仓库。"),
                             block(kGoods, "收到资源", lootRows(march["loot"]))})}});
    tell(call, withoutBrackets(sender) + "送来的物资已经入库");
}

}  // namespace qv
