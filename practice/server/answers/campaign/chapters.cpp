// What the campaign's screens list: chapters of eight stages, and elite chapters with a few fights a day.
#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "constant/serverApi/game.h"
#include "practice/server/Data.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Battles.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Scouts.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/campaign/StarBoxes.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

const Value& data() { return practiceData("campaign"); }

// Devices keep the lists of chapters until theirs is another one.
int edition() { return static_cast<int>(std::hash<std::string>()(data().json()) % 1000000); }

void showProgress(Call& call) {
    const Value lord = call.lord;
    Value normal = Value::record(), elite = Value::record();
    int passed = 0, eliteReached = 0;
    for (std::size_t i = 0; i < data()["chapters"].size(); ++i) {
        const int chapter = static_cast<int>(i) + 1;
        Value about = Value{{"star", starsOfChapter(lord, chapter)}};
        if (isPassed(lord, chapter)) {
            passed = chapter;
            about.merge(Value::record(
                {{"pass", 1}, {"next", i + 1 < data()["chapters"].size() ? Value(chapter + 1) : Value()}}));
        }
        for (int box = 1; box <= 3; ++box)
            if (boxOf(lord, chapter, box).state() == Claim::Open) about.set("remind", 1);
        normal.set(std::to_string(chapter), about);
    }
    for (std::size_t i = 0; i < data()["elite"].size(); ++i) {
        const Value about = data()["elite"].at(i);
        const int chapter = about["id"].integer();
        int left = 0;
        for (int place = 1; place <= 3; ++place) left += triesLeft(lord, chapter * 100 + place, call.now);
        if (isPassed(lord, chapter)) eliteReached = static_cast<int>(i) + 1;
        if (isOpen(lord, stageOf(chapter * 100 + 1))) eliteReached = std::max(eliteReached, static_cast<int>(i));
        elite.set(
            std::to_string(chapter),
            Value{
                {"times", {{"current", left}, {"total", 3 * kTriesADay}}},
                {"award", {{"status", eliteBoxOf(lord, chapter).state() + 1}, {"box_ico", 1 + i % 3}}}});
    }
    call.lord.set(
        "stagedata", Value{
                         {"normal_current", passed},
                         {"copy_current", eliteReached},
                         {"copy_lock", isPassed(lord, 1) ? 0 : 1},
                         {"normal_info", normal},
                         {"copy_info", elite}});
}

// What the library gets when the chapter is won.
Value bookOf(int chapter) {
    for (const Value& book : practiceData("books")["books"].rows())
        if (book["goal"].at(0).text() == "stage" && book["goal"].at(1).is(chapter * 100 + kStages)) return book;
    return {};
}

Value normalChapters(Call&) {
    Value rows = Value::list();
    for (const Value& chapter : data()["chapters"].rows()) {
        rows.push(
            {{"id", chapter["id"]},
             {"name", chapter["name"]},
             {"map", chapter["map"]},
             {"magic_ico", bookOf(chapter["id"].integer())["id"]}});
    }
    return reply({{"ser_ver", edition()}, {"list", rows}});
}

Value eliteChapters(Call&) {
    Value rows = Value::list();
    for (const Value& chapter : data()["elite"].rows()) {
        rows.push({{"id", chapter["id"]}, {"name", chapter["name"]}, {"ico", chapter["ico"]}});
    }
    return reply({{"ser_ver", edition()}, {"list", rows}});
}

Value stages(Call& call) {
    const int chapter = call.parm["id"].integer();
    const Value about = chapterOf(chapter);
    if (!about.present() || chapter > 100) return refuse("没有这一章");
    Value rows = Value::list();
    for (int place = 1; place <= kStages; ++place) {
        const CampaignStage stage = stageOf(chapter * 100 + place);
        const int stars = starsOf(call.lord, stage.id);
        const bool open = isOpen(call.lord, stage);
        rows.push(
            {{"id", stage.id},
             {"stage_name", stage.name()},
             {"show", open ? 1 : 0},
             {"light", open && stars == 0 ? Value(1) : Value()},
             {"star", stars},
             {"t_star", kStars},
             {"type", 1},
             {"ico", leaderOf(stage)}});
    }
    const Value book = bookOf(chapter);
    Value magic = face(faceKind::kBook, book["id"].integer(), book["name"].text(), 3);
    const std::string status = isPassed(call.lord, chapter) ? "（已获得）" : "（" + book["from"].text() + "可得）";
    magic.merge({{"status", status}, {"content", book["text"]}});
    const int stars = starsOfChapter(call.lord, chapter);
    return reply(
        {{"list", rows},
         {"magic", magic},
         {"stage", {{"id", chapter}, {"star", stars}, {"t_star", kStages * kStars}}},
         {"star_award", boxesOf(call.lord, chapter)}});
}

// What a victory may bring, with its chance, and what it brings if nothing else; before all that, what the first one
// will.
Value spoilFaces(const Value& lord, const CampaignStage& stage) {
    Value goods = Value::list(), rates = Value::list();
    const auto add = [&](const Value& row, const std::string& rate) {
        goods.push(row);
        rates.push(rate);
    };
    if (starsOf(lord, stage.id) == 0) {
        const Value first = stage.about["first"], hero = whoJoins(lord, stage);
        if (hero.present()) add(Value::list({"hero", hero}), "首胜");
        for (const Value& row : first.rows()) add(row, "首胜");
    }
    const Value chances = spoilsOf(stage), least = potionOf(stage);
    bool isListed = false;
    for (const Value& row : chances.rows()) {
        add(Value::list({row.at(0), spoilsAtOnce(stage)}), row.at(1).text() + "%");
        isListed = isListed || row.at(0).same(least);
    }
    if (!isListed) add(Value::list({least, spoilsAtOnce(stage)}), "落空时");
    Value faces = awardFaces(goods);
    for (std::size_t i = 0; i < faces.size(); ++i) faces.at(i).set("rate", rates.at(i));
    return faces;
}

// What a lord wants to know before he goes: how strong they are, and which troops they have.
Value foesInShort(const Value& lord, const CampaignStage& stage) {
    double power = 0;
    std::string troops;
    for (const Fighter& foe : foesFor(lord, stage)) {
        const TroopKind troop = troopKind(foe.troop);
        const std::string title = troop.rules["title"].text();
        power += heroPower(foe.lord, foe.hero) * (foe.chief ? 2 : 1) + foe.number * troopPower(foe.lord, troop);
        if (troops.find(title) == std::string::npos) troops += (troops.empty() ? "" : " ") + title;
    }
    Value foes = Value{{"power", std::round(power)}, {"troops", troops}};
    // There strength is not all that counts.
    if (lord["scouted"][std::to_string(stage.id)]["order"].present() && starsOf(lord, stage.id) == 0)
        foes.set("note", "摸清了你的阵形");
    return foes;
}

Value stageInfo(Call& call) {
    const CampaignStage stage = stageOf(call.parm["id"].integer());
    if (!stage.about.present() || stage.elite) return refuse("没有这一关");
    scout(call, stage);
    return reply(
        {{"id", stage.id},
         {"ico", leaderOf(stage)},
         {"foes", foesInShort(call.lord, stage)},
         {"star", starsOf(call.lord, stage.id)},
         {"t_star", kStars},
         {"star_rule", "胜利时剩余" + std::to_string(static_cast<int>(100 * kThreeStars)) + "%兵力得3星"},
         {"v_money1", std::to_string(goldOf(stage))},
         {"v_exp", {{"exp_text", std::to_string(experienceOf(stage))}}},
         {"award", spoilFaces(call.lord, stage)},
         {"skip_fight", itemsOf(call.lord, kSkipScroll)},
         {"ap", staminaFor(stage)}});
}

Value eliteStages(Call& call) {
    const int chapter = call.parm["id"].integer();
    const Value places = chapterOf(chapter)["stages"];
    if (!places.present()) return refuse("没有这一章");
    Value rows = Value::list();
    int select = 1;
    for (int place = 1; place <= static_cast<int>(places.size()); ++place) {
        const CampaignStage stage = stageFor(call.lord, chapter * 100 + place);
        const bool open = isOpen(call.lord, stage);
        if (open) select = place;
        const Value foes = foesInShort(call.lord, stage);
        Value row = face(faceKind::kHero, leaderOf(stage), stage.name(), heroKind(leaderOf(stage)).quality);
        std::string about = places.at(place - 1).at(1).text() + "\n[color=#FF6A52]敌方战力" + foes["power"].text() +
                            "\n" + foes["troops"].text() + "[/color]";
        if (!open) {
            const CampaignStage key = stageOf(keyTo(stage));
            about += "\n先拿下" + key.about["name"].text() + "的“" + key.name() + "”";
        }
        row.merge(
            {{"id", stage.id},
             {"show", open ? 1 : 0},
             {"stage_name", stage.name()},
             {"stage_sname", about},
             {"v_money1", std::to_string(goldOf(stage))},
             {"v_exp", {{"exp_text", std::to_string(experienceOf(stage))}}},
             {"award", spoilFaces(call.lord, stage)},
             {"sweep", !open                                    ? Value()
                       : starsOf(call.lord, stage.id) == kStars ? Value(2)
                                                                : Value(1)},
             {"need_ap", staminaFor(stage)},
             {"stage_time", triesLeft(call.lord, stage.id, call.now)},
             {"stage_time_limit", kTriesADay}});
        rows.push(row);
    }
    return reply({{"select", select}, {"list", rows}});
}

}  // namespace

void chapters(Server& server) {
    server.atLogin([](Call& call) {
        also(call, "data_version", Value{{"stage_normal", edition()}, {"stage_copy", edition()}});
    });
    server.afterRequest(showProgress);
    server.on(serverApi::stage_index, [](Call& call) {
        settleLeftBattle(call);
        return Value{{"stagedata", call.lord["stagedata"].copy()}};
    });
    server.on(serverApi::stage_normal_list, normalChapters);
    server.on(serverApi::stage_copy_list, eliteChapters);
    server.on(serverApi::stage_normal_sub_list, [](Call& call) { return settleLeftBattle(call), stages(call); });
    server.on(serverApi::stage_copy_sub_list, [](Call& call) { return settleLeftBattle(call), eliteStages(call); });
    server.on(serverApi::stage_normal_info, stageInfo);
}

}  // namespace qv
