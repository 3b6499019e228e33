// The campaign: chapters of eight stages, and elite chapters with a few fights a day.
#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "constant/serverApi.h"
#include "practice/server/Battles.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Scouts.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/campaign/StarBoxes.h"
#include "practice/server/features.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/task/Counsel.h"

namespace qv {
namespace {

constexpr int kTriesADay = 3;
const Value& data() { return practiceData("campaign"); }

// Devices keep the lists of chapters until theirs is another one.
int edition() { return static_cast<int>(std::hash<std::string>()(data().json()) % 1000000); }

int staminaFor(const Stage& stage) { return data()["stamina"].integer() * (stage.elite ? 2 : 1); }

std::string triesDeed(int stage) { return "elite " + std::to_string(stage); }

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
        for (int place = 1; place <= 3; ++place)
            left += kTriesADay - doneToday(lord, triesDeed(chapter * 100 + place), call.now);
        if (isPassed(lord, chapter)) eliteReached = static_cast<int>(i) + 1;
        if (isOpen(lord, stageOf(chapter * 100 + 1))) eliteReached = std::max(eliteReached, static_cast<int>(i));
        elite.set(
            std::to_string(chapter),
            Value{
                {"times", {{"current", left}, {"total", 3 * kTriesADay}}},
                {"award",
                 {{"status", eliteBoxOf(lord, chapter).state() + 1}, {"box_ico", 1 + static_cast<int>(i) % 3}}}});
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
        const Stage stage = stageOf(chapter * 100 + place);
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
    const std::string status = isPassed(call.lord, chapter) ? "(已获得)" : "(" + book["from"].text() + "后获得)";
    magic.merge({{"status", status}, {"content", book["text"]}});
    const int stars = starsOfChapter(call.lord, chapter);
    return reply(
        {{"list", rows},
         {"magic", magic},
         {"stage", {{"id", chapter}, {"star", stars}, {"t_star", kStages * kStars}}},
         {"star_award", boxesOf(call.lord, chapter)}});
}

// What chance has brought; nobody who knows the stage already leaves it with nothing.
Value dropped(Call& call, const Stage& stage, bool first) {
    Value goods = Value::list();
    const Value all = spoilsOf(stage);
    for (const Value& row : all.rows())
        if (chance(row.at(1).num() / 100)) goods.push(Value::list({row.at(0), spoilsAtOnce(stage)}));
    if (goods.size() == 0 && !first) goods.push(Value::list({potionOf(stage), spoilsAtOnce(stage)}));
    for (const Value& row : goods.rows()) addItems(call.lord, row.at(0).integer(), row.at(1).integer());
    return awardFaces(goods);
}

// Some heroes have only waited for a stage's first victory.
Value whoJoins(const Value& lord, const Stage& stage) {
    const Value joins = data()["joins"][std::to_string(stage.id)];
    return joins.present() ? forPeople(joins, isUndead(lord)) : Value();
}

// Besides, when a stage is won for the first time.
Value firstSpoils(Call& call, const Stage& stage) {
    const Value goods = stage.about["first"], hero = whoJoins(call.lord, stage);
    if (hero.present()) welcomeHero(call, hero.integer());
    addGoods(call, goods);
    return awardFaces(goods);
}

// What a victory may bring, with its chance, and what it brings if nothing else; before all that, what the first one
// will.
Value spoilFaces(const Value& lord, const Stage& stage) {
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
    if (!isListed) add(Value::list({least, spoilsAtOnce(stage)}), "保底");
    Value faces = awardFaces(goods);
    for (std::size_t i = 0; i < faces.size(); ++i) faces.at(i).set("rate", rates.at(i));
    return faces;
}

// What a lord wants to know before he goes: how strong they are, and which troops they have.
Value foesInShort(const Value& lord, const Stage& stage) {
    double power = 0;
    std::string troops;
    for (const Fighter& foe : foesOf(stage, shiftFor(lord, stage))) {
        const TroopKind troop = troopKind(foe.troop);
        const std::string title = troop.rules["title"].text();
        power += heroPower(foe.lord, foe.hero) + foe.number * troopPower(foe.lord, troop);
        if (troops.find(title) == std::string::npos) troops += (troops.empty() ? "" : " ") + title;
    }
    Value foes = Value{{"power", std::round(power)}, {"troops", troops}};
    // There strength is not all that counts.
    if (lord["scouted"][std::to_string(stage.id)].present() && starsOf(lord, stage.id) == 0)
        foes.set("note", "摸清了你的阵形");
    return foes;
}

Value stageInfo(Call& call) {
    const Stage stage = stageOf(call.parm["id"].integer());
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
         {"ap", data()["stamina"]}});
}

Value eliteStages(Call& call) {
    const int chapter = call.parm["id"].integer();
    const Value about = chapterOf(chapter);
    if (!about.present()) return refuse("没有这一章");
    Value rows = Value::list();
    int select = 1;
    for (int place = 1; place <= static_cast<int>(about["stages"].size()); ++place) {
        const Stage stage = stageFor(call.lord, chapter * 100 + place);
        if (isOpen(call.lord, stage)) select = place;
        const Value foes = foesInShort(call.lord, stage);
        Value row = face(faceKind::kHero, leaderOf(stage), stage.name(), heroKind(leaderOf(stage)).quality);
        row.merge(
            {{"id", stage.id},
             {"show", isOpen(call.lord, stage) ? 1 : 0},
             {"stage_name", stage.name()},
             {"stage_sname", about["stages"].at(static_cast<std::size_t>(place - 1)).at(1).text() +
                                 "\n[color=#FF6A52]敌方战力" + foes["power"].text() + "\n" + foes["troops"].text() +
                                 "[/color]"},
             {"v_money1", std::to_string(goldOf(stage))},
             {"v_exp", {{"exp_text", std::to_string(experienceOf(stage))}}},
             {"award", spoilFaces(call.lord, stage)},
             {"sweep", starsOf(call.lord, stage.id) == kStars ? 2 : 1},
             {"need_ap", data()["stamina"].num() * 2},
             {"stage_time", kTriesADay - doneToday(call.lord, triesDeed(stage.id), call.now)},
             {"stage_time_limit", kTriesADay}});
        if (!isOpen(call.lord, stage)) {
            const Stage key = stageOf(keyTo(stage));
            row.set("lock_info", "先拿下" + key.about["name"].text() + "的“" + key.name() + "”");
        }
        rows.push(row);
    }
    return reply({{"select", select}, {"list", rows}});
}

// One line after another; the lord's own people speak from the left.
Value told(const Value& lines, bool undead) {
    constexpr int kOwn[][2] = {{102, 201}, {104, 202}};  // of the living, of the undead
    Value steps = Value::list();
    for (const Value& line : lines.rows()) {
        int speaker = line.at(0).integer();
        const bool own = speaker < 200;
        for (const auto& [living, other] : kOwn)
            if (undead && speaker == living) speaker = other;
        Value text = Value::list({Value{{"text", line.at(1)}, {"color", own ? "#FFF6E0" : "#FF6A52"}}});
        if (line.at(2).present()) text.push({{"text", line.at(2)}, {"color", "#FFD65A"}});
        steps.push(
            {{"content", text}, {own ? "left" : "right", Value{{"ico", speaker}, {"name", heroKind(speaker).name}}}});
    }
    return steps;
}

Value storyOf(const Value& lord, int stage) {
    const Value story = data()["story"][std::to_string(stage)];
    if (!story.present()) return {};
    const bool undead = isUndead(lord);
    Value script = Value::record();
    if (done(lord, lossesAt(stage)) == 0) script.set("script1", told(story["before"], undead));  // once is enough
    if (story["after"].present()) script.set("script2", told(story["after"], undead));
    return script;
}

// The tutorial lets nobody fight before the first two heroes have changed places, and no client reports that line-up.
void heedTutorial(Value lord) {
    if (!lord["guide"]["newbie_guide"]["lineup"].present()) return;
    changePlaces(lord, "1", 1, 2);
    lord.set("arranged", 1);
}

Value fight(Call& call, int id) {
    settleBattle(call);  // first, since it gives stamina back
    const Stage stage = stageFor(call.lord, id);
    if (!stage.about.present() || !isOpen(call.lord, stage)) return refuse("请先通过前面的关卡");
    if (stage.elite && doneToday(call.lord, triesDeed(id), call.now) >= kTriesADay) return refuse("今日挑战次数已用完");
    if (const std::string wanted = call.parm["team_index"].text(); !wanted.empty())
        if (const std::string fault = arrange(call, "1", wanted); !fault.empty()) return refuse(fault);
    const int stamina = staminaFor(stage);
    if (call.lord["userdata"]["ap1"]["value"].num() < stamina) return refuse("体力不足");
    const std::string_view path = stage.elite ? serverApi::fight_stage_copy : serverApi::fight_stage_normal;
    if (const Value question = askForBeds(call, path); question.present()) return question;
    heedTutorial(call.lord);
    Value answer = startBattle(
        call, "1",
        {.kind = "stage",
         .about = Value{{"id", id}, {"star", starsOf(call.lord, id)}},
         .stageType = stage.elite ? 2 : 1,
         .stageId = id,
         .background = fieldOf(stage),
         .enemy = stage.name(),
         .foes = foesOf(stage, shiftFor(call.lord, stage)),
         .maySkip = starsOf(call.lord, id) > 0});
    if (!answer["fight"].present()) return answer;
    spendStamina(call, stamina);
    did(call, "stage");
    if (stage.elite) {
        did(call, "elite");
        did(call, triesDeed(id));
    }
    if (starsOf(call.lord, id) == 0) answer.set("script", storyOf(call.lord, id));
    // The first battle is won by the order that he has just been taught.
    const bool first = id == 101 && starsOf(call.lord, id) == 0;
    answer.set(
        "data",
        Value{
            {"fight_tips", first ? "步兵皮厚，让他们挡在最前面"
                                 : "步兵克[color=#FFD65A]弓兵[/color]，弓兵克[color=#FFD65A]骑兵[/"
                                   "color]，骑兵克[color=#FFD65A]法师[/color]，法师克[color=#FFD65A]步兵[/color]"}});
    return answer;
}

Value won(Call& call, const Report& report) {
    const Stage stage = stageFor(call.lord, report.about["id"].integer());
    const bool first = starsOf(call.lord, stage.id) == 0, passed = isPassed(call.lord, stage.chapter);
    const Value result = spoils(call, report, kStars, experienceOf(stage), goldOf(stage));
    Value answer = Value{{"stage_type", stage.elite ? 2 : 1}, {"result", result}};
    noteBattle(call.lord, report.won);
    if (!report.won) {
        did(call, lossesAt(stage.id));
        if (const std::string counsel = counselAfterDefeat(call, stage); !counsel.empty())
            answer["result"].set("counsel", counsel);
        addStamina(call, staminaFor(stage));  // who loses shall think, not wait
        tell(call, "战败不消耗体力");
        return reply(answer);
    }
    Value award = dropped(call, stage, first);
    if (first)
        for (const Value& face : firstSpoils(call, stage).rows()) addTo(award, face);
    answer.set("award", award);
    const int stars = std::max(1, report.stars);
    if (stars > starsOf(call.lord, stage.id)) recordIn(call.lord, "campaign").set(std::to_string(stage.id), stars);
    if (first) did(call, "conquer");
    if (first && !stage.elite && stage.place == kStages) answer.set("magic", 1);
    if (stage.elite && !passed && isPassed(call.lord, stage.chapter)) answer.set("award_box", 1);
    return reply(answer);
}

Value sweep(Call& call) {
    const Value number = call.parm["stage_id"];  // as elite stages are named
    const Stage stage = stageFor(call.lord, (number.present() ? number : call.parm["id"]).integer());
    if (!stage.about.present() || starsOf(call.lord, stage.id) < kStars) return refuse("三星通关后才能扫荡");
    const int left = kTriesADay - doneToday(call.lord, triesDeed(stage.id), call.now);
    if (stage.elite && left <= 0) return refuse("今日挑战次数已用完");
    const bool many = !stage.elite && call.parm["diff"].sameText("1");
    const int stamina = staminaFor(stage), scrolls = itemsOf(call.lord, kSkipScroll),
              rested = call.lord["userdata"]["ap1"]["value"].integer() / stamina;
    const int times = many ? std::clamp(std::min(scrolls, rested), 1, 10) : 1;  // as often as he can pay
    if (scrolls < times) return refuse("跳过卷轴不足");
    if (!spendStamina(call, stamina * times)) return refuse("体力不足");
    addItems(call.lord, kSkipScroll, -times);
    did(call, "stage", times);
    if (stage.elite) did(call, triesDeed(stage.id));
    Value awards = Value::list();
    for (int i = 0; i < times; ++i) awards.push(dropped(call, stage, false));
    Value result =
        spoils(call, {.won = true, .stars = kStars}, kStars, experienceOf(stage) * times, goldOf(stage) * times);
    if (stage.elite) result.set("remaining_time", left - 1);
    return reply(
        {{"stage_name", stage.name()},
         {"skip_fight", itemsOf(call.lord, kSkipScroll)},
         {"result", result},
         {"award", many ? awards : awards.at(0)}});
}

}  // namespace

void campaign(Server& server) {
    server.atLogin([](Call& call) {
        also(call, "data_version", Value{{"stage_normal", edition()}, {"stage_copy", edition()}});
    });
    server.afterRequest(showProgress);
    server.on(serverApi::stage_index, [](Call& call) {
        settleBattle(call);
        return Value{{"stagedata", call.lord["stagedata"].copy()}};
    });
    server.on(serverApi::stage_normal_list, normalChapters);
    server.on(serverApi::stage_copy_list, eliteChapters);
    server.on(serverApi::stage_normal_sub_list, [](Call& call) { return settleBattle(call), stages(call); });
    server.on(serverApi::stage_copy_sub_list, [](Call& call) { return settleBattle(call), eliteStages(call); });
    server.on(serverApi::stage_normal_info, stageInfo);
    server.on(serverApi::fight_stage_normal, [](Call& call) { return fight(call, call.parm["id"].integer()); });
    server.on(serverApi::fight_stage_copy, [](Call& call) { return fight(call, call.parm["stage_id"].integer()); });
    onReport(server, "stage", won);
    server.on(serverApi::fight_sweep_normal, sweep);
    server.on(serverApi::fight_sweep_copy, sweep);
}

}  // namespace qv
