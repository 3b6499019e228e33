// What the map tells of a place, and of the lord who lives there.
#include <algorithm>
#include <cmath>

#include "constant/mapScreen.h"
#include "constant/serverApi/world.h"
#include "practice/server/Data.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Relics.h"
#include "practice/server/worldmap/Camps.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Onlookers.h"
#include "practice/server/worldmap/Raids.h"

namespace qv {
namespace {

constexpr std::string_view kGuildCard = "/world/guild_card";

const Value& rules() { return practiceData("world"); }

Value actionOn(const char* name, std::string_view path, const Value& parm, int look = 1) {
    Value made = Value{{"name", name}, {"type", look}, {"action", 1}, {"url", std::string(path)}};
    made.set("param", parm);
    return made;
}
Value march(const char* name, int type) { return actionOn(name, kSetOut, Value{{"type", type}}); }

Value powerLine(const Land& land) { return titled("守军战力", numberText(std::floor(landPower(land)))); }
Value effortLine(int type) {
    Value made = titled("消耗行动力", rules()["points"][std::to_string(type)]);
    made.set("ap", 1);
    return made;
}

Value spoilsOf(const Land& land) {
    Value spoils = Value::list();
    for (const std::string& money : rules()["spoils"].keys()) {
        Value shown = moneyFace(money, 2);
        shown.set("num", rules()["spoils"][money].num() * land.level);
        spoils.push(shown);
    }
    return spoils;
}

Value monster(const Land& land, const Value& base) {
    return Value::record(
        {{"map_type", 51},
         {"base", base},
         {"attr", Value::list({powerLine(land), effortLine(kHunting)})},
         {"award", spoilsOf(land)},
         {"btn", Value::list({march("攻 击", kHunting)})}});
}

Value boss(const Call& call, const Land& land, const Value& base) {
    const Value life = Value{{"title", "生命"}, {"cur_per", land.boss["blood"]}};
    const Value time = Value{
        {"title", "离开倒计时"},
        {"time", std::ceil(land.boss["until"].num() - call.now)},
        {"total_time", land.boss["lasts"]}};
    return Value::record(
        {{"map_type", 52},
         {"base", base},
         {"attr", Value::list({life, time, titled("它倒下后，按伤害排名发放讨伐奖励", "")})},
         {"award", spoilsOf(land)},
         {"btn", Value::list({march("攻 击", kHunting)})}});
}

// Whose army gathers there sees what it has got so far, and may call it home.
Value field(const Call& call, const Land& land, int place, const Value& base) {
    const std::string money = rulesOf(land).at(0).text();
    Value lines = Value::list({titled("出产", moneyName(money))}), buttons = Value::list();
    const Value own = marchAt(call.lord, place);
    if (own.present()) {
        lines.push(
            {{"title", "已采集"},
             {"collect", gatheredBy(own, call.now)},
             {"weight", own["gathers"]["most"]},
             {"spd", rules()["gathering"]}});
        lines.push({{"title", "剩余时间"}, {"time", std::ceil(own["time"].num() - call.now)}});
        buttons.push(actionOn("召 回", kRecall, Value{{"queue_id", own["id"]}}, 2));
    } else if (const Value other = gathererAt(call, place); other.present()) {
        lines.push(titled("正在采集", other["userdata"]["nickname"]));
    } else {
        buttons.push(march("采 集", kGathering));
    }
    const Value taken = base["collect"];  // by whoever gathers there now
    const double gone = (call.now - taken["start"].num(call.now)) * taken["spd"].num();
    lines.push(
        {{"title", "剩余储量"},
         {"cur_value", std::max(0.0, std::floor(land.amount - gone))},
         {"spd", taken["spd"].num()}});
    return Value::record({{"map_type", 5}, {"base", base}, {"attr", lines}, {"btn", buttons}});
}

Value ruin(const Land& land, Value base) {
    const std::string money = rulesOf(land).at(0).text();
    base.set("tips", "风从石缝里穿过，像有人在低声数钱");
    Value shown = moneyFace(money, 3);
    shown.set("num", std::floor(land.amount));
    return Value::record(
        {{"map_type", 71},
         {"base", base},
         {"attr", Value::list({titled("沉睡至今", numberText(100 * land.level) + "年")})},
         {"award", Value::list({shown})},
         {"btn", Value::list({march("采 集", kGathering)})}});
}

Value camp(Call& call, int place, const Value& base) {
    const Camp here = campAt(call, place);
    const TroopKind soldier = troopKind(here.soldier);
    Value shown = troopRecord(call.lord, soldier, 0);
    shown.set(
        "recruit_info", Value{
                            {"max_recruit_num", here.most},
                            {"cur_recruit_num", here.waiting},
                            {"add", here.comes},
                            {"ret_time", here.next},
                            {"total_time", here.every}});
    const Value time = Value{{"title", "下一批到来"}, {"time", here.next}, {"toal_time", here.every}};
    const Value own = marchAt(call.lord, place);
    return Value::record(
        {{"map_type", 72},
         {"base", base},
         {"attr", Value::list({titled("驻扎时限", std::to_string(static_cast<int>(kStay / 3600)) + "小时"), time})},
         {"award", shown},
         {"btn", Value::list(
                     {own.present() ? actionOn("招 募", kRecruit, Value{{"queue_id", own["id"]}})
                                    : march("驻 扎", kRecruiting)})}});
}

// An army of the lord's: its heroes with their soldiers, and what he can order.
Value army(Call& call) {
    constexpr int kText = 4;
    const Value march = call.lord["marches"][call.parm["queue_id"].text()];
    if (!march.present()) return refuse("这支队伍已经回城");
    const Point there = pointOf(march["target"].integer());
    Value bands = Value::list(), first;
    for (const Value& row : march["bands"].rows()) {
        const Band band = bandOf(call.lord, row.text());
        const HeroKind hero = heroKind(band.hero["cid"].integer());
        if (!first.present()) first = heroFace(hero);
        std::string troops;
        for (const auto& [kind, number] : band.troops)
            troops += troopKind(kind).name + "[color=#FFD65A] x" + std::to_string(number) + "[/color]  ";
        bands.push(Value::record({{"type", kText}, {"title", hero.name}, {"content", troops}}));
    }
    const std::string place = std::to_string(there.x) + ":" + std::to_string(there.y);
    return reply(
        {{"type", mapScreen::kTeamInfo},
         {"queue_id", march["id"]},
         {"base",
          {{"face", first},
           {"title", "出征部队"},
           {"content",
            Value::list({titled("目标", march["about"].text() + " [color=#FFD65A]" + place + "[/color]")})}}},
         {"info", bands},
         {"btn", Value::list({42})}});
}

// Lords --------------------------------------------------------------------------------------------------------------

Value worn(const Owner& owner) {
    Value places = Value::record();
    for (int kind = 1; kind <= kRelicKinds; ++kind) {
        const Rival rival = rivalOf(std::max(1, owner.rival));
        Value relic = wornRelic(owner.lord, kind);
        if (owner.rival > 0 && (rival.number * 7 + kind * 5) % 46 < rival.level)
            relic = Value{
                {"kind", kind}, {"quality", std::clamp(rival.level / 9 + kind % 2, 0, 5)}, {"lines", Value::list()}};
        if (relic.present()) places.set(std::to_string(kind), relicRecord(relic));
    }
    return places;
}

// What his card tells of a lord, of this world or of the computer's.
struct Person {
    Value name{}, uid{}, face{};
    bool undead = false;
    int guild = 0, castle = 0;
    double heroes = 0, power = 0, score = 0;
    std::string peace{};  // empty: there is none
};
Person personOn(Call& call, const Land& land) {
    if (land.owner.rival > 0) {
        const Rival rival = rivalOf(land.owner.rival);
        return {
            .name = rival.name,
            .uid = rival.uid(),
            .face = rivalFace(rival),
            .undead = rival.undead,
            .guild = guildOfRival(call, rival.number),
            .castle = castleOf(rival),
            .heroes = static_cast<double>(fightersOf(rival).size()),
            .power = static_cast<double>(powerOf(rival)),
            .score = static_cast<double>(scoreAt(rival, call.now))};
    }
    const Value lord = land.owner.lord, user = lord["userdata"];
    return {
        .name = user["nickname"],
        .uid = user["uid"],
        .face = user["face"].copy(),
        .undead = isUndead(lord),
        .guild = user["gid"].integer(),
        .castle = castleLevel(lord),
        .heroes = static_cast<double>(lord["heroes"].size()),
        .power = user["t_atk"].num(),
        .score = lord["arena"]["score"].num(),
        .peace = peaceInWords(lord, call.now)};
}

Value lord(Call& call, const Land& land, int place) {
    const Person person = personOn(call, land);
    const Value guild = guildOf(call, person.guild), equipment = worn(land.owner);
    Value face = person.face, buttons = Value::list();
    face.set("level", land.level);
    if (!land.owner.lord.same(call.lord)) buttons.push({{"func", 1}});
    if (guild.present())
        buttons.push({{"func", 2}, {"url", std::string(kGuildCard)}, {"param", {{"gid", guild["gid"]}}}});
    const Point here = pointOf(place);
    const auto section = [](int type, const char* title, const Value& lines) {
        return Value{{"type", type}, {"title", title}, {"content", lines}};
    };
    const auto honour = [](int look, const char* title, double value) {
        return Value{{"ico", look}, {"title", title}, {"content", numberText(std::floor(value))}};
    };
    Value facts = Value::list(
        {titled("公会", guild.present() ? Value(spokenName(guild)) : Value("无")),
         titled("种族", person.undead ? "不死" : "人族"),
         titled("坐标", "X:" + std::to_string(here.x) + " Y:" + std::to_string(here.y))});
    if (!person.peace.empty()) facts.push(titled("和平保护", person.peace));
    const Value record = Value::list({titled("城堡等级", person.castle), titled("麾下英雄", person.heroes)});
    return Value::record(
        {{"map_type", 60},
         {"base", {{"name", person.name}, {"uid", person.uid}, {"gid", guild["gid"].num()}, {"face", face}}},
         {"equip", equipment},
         {"attr",
          Value::list(
              {section(1, "", facts), section(2, "领主战绩", record),
               section(3, "", Value::list({honour(1, "战力", person.power), honour(2, "积分", person.score)}))})},
         {"btn", buttons}});
}

Value guildCard(Call& call) {
    const Value guild = guildOf(call, call.parm["gid"].integer());
    if (!guild.present()) return refuse("这个公会已经解散");
    return reply(cardOf(call, guild));
}

// Answers ----------------------------------------------------------------------------------------------------------

Value answerFor(Value data, int place) {
    data.merge({{"type", mapScreen::kNpcInfo}, {"id", place}});
    return reply(data);
}

Value fiend() {
    const Value base = Value{{"ico", 6004}, {"name", "炎狱火魔"}, {"lev", 60}};
    return Value::record(
        {{"map_type", 51},
         {"info", "去过的人都没有回来"},
         {"base", base},
         {"attr", Value::list({titled("守军战力", "？？？")})}});
}

Value detail(Call& call) {
    const int place = placeNamed(call);
    if (call.lord["sees_fiend"].present()) return answerFor(fiend(), kFiendPlace);
    const Land land = landAt(call, place);
    const Value base = landRecord(call, place);
    switch (land.kind) {
        case LandKind::Monster:
            return answerFor(monster(land, base), place);
        case LandKind::Boss:
            return answerFor(boss(call, land, base), place);
        case LandKind::Field:
            return answerFor(field(call, land, place, base), place);
        case LandKind::Ruin:
            return answerFor(ruin(land, base), place);
        case LandKind::Camp:
            return answerFor(camp(call, place, base), place);
        case LandKind::City:
            return answerFor(lord(call, land, place), place);
        case LandKind::Site:
            return refuse(landRecord(call, place)["name"].text() + "还在沉睡。等它醒来，各公会才能前来争夺");
        default:
            return tellPlace(call, place), refuse("这里什么也没有");
    }
}

Value player(Call& call) {
    const Value uid = call.parm["uid"], known = call.server.world().lord(uid);
    const Owner owner{known, rivalWithUid(uid)};
    if (!known.present() && owner.rival == 0) return refuse("没有找到这位领主");
    const int level = known.present() ? known["userdata"]["v_level"].integer() : rivalOf(owner.rival).level;
    const int place = homeOf(call, owner);
    return answerFor(lord(call, {.kind = LandKind::City, .level = level, .owner = owner}, place), place);
}

}  // namespace

void details(Server& server) {
    server.on(kDetail, detail);
    server.on(serverApi::world_datainfo, player);
    server.on(kArmy, army);
    server.on(kGuildCard, guildCard);
}

}  // namespace qv
