// Fights of the campaign, with the stories around them, and what they bring.
#include <algorithm>

#include "constant/serverApi/fight.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Battles.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Scouts.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/task/Counsel.h"

namespace qv {
namespace {

constexpr const char* kTired = "体力不足，6分钟恢复1点，也可以喝体力药水";

const Value& data() { return practiceData("campaign"); }

// What chance has brought; nobody who knows the stage already leaves it with nothing.
Value dropped(Call& call, const CampaignStage& stage, bool first) {
    Value goods = Value::list();
    const Value all = spoilsOf(stage);
    for (const Value& row : all.rows())
        if (chance(row.at(1).num() / 100)) goods.push(Value::list({row.at(0), spoilsAtOnce(stage)}));
    if (goods.size() == 0 && !first) goods.push(Value::list({potionOf(stage), spoilsAtOnce(stage)}));
    for (const Value& row : goods.rows()) addItems(call.lord, row.at(0).integer(), row.at(1).integer());
    return awardFaces(goods);
}

// Besides, when a stage is won for the first time.
Value firstSpoils(Call& call, const CampaignStage& stage) {
    const Value goods = stage.about["first"], hero = whoJoins(call.lord, stage);
    if (hero.present()) welcomeHero(call, hero.integer());
    addGoods(call, goods);
    return awardFaces(goods);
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
// Then the archer, who has stood in front only for this, steps back.
void heedTutorial(Value lord) {
    constexpr int kBehind = 4;
    if (!lord["guide"]["newbie_guide"]["lineup"].present()) return;
    changePlaces(lord, "1", 1, 2);
    changePlaces(lord, "1", 1, kBehind);
    lord.set("arranged", 1);
}

// They may be on a march, wounded, or forgotten at home. Once a visit is enough.
Value askForSoldiers(Call& call, std::string_view path, const std::string& plan) {
    int heroes = 0, alone = 0;
    for (int place = 1; place <= kCells; ++place)
        if (const Cell cell = cellOf(call.lord, "1", place); cell.hero.present()) {
            ++heroes;
            alone += cell.number == 0 ? 1 : 0;
        }
    if (2 * alone <= heroes || call.lord["goes alone"].same(call.lord["token"])) return {};
    const Value question = askFirst(call, path, "大半英雄没有带上士兵。就这样" + plan + "吗？");
    if (!question.present()) call.lord.set("goes alone", call.lord["token"]);
    return question;
}

Value fight(Call& call, int id) {
    settleBattle(call);  // first, since it gives stamina back
    const CampaignStage stage = stageFor(call.lord, id);
    if (!stage.about.present() || !isOpen(call.lord, stage)) return refuse("请先通过前面的关卡");
    if (stage.elite && triesLeft(call.lord, id, call.now) <= 0) return refuse("今日挑战次数已用完");
    const int stamina = staminaFor(stage);
    if (call.lord["userdata"]["ap1"]["value"].num() < stamina) return refuse(kTired);
    const std::string_view path = stage.elite ? serverApi::fight_stage_copy : serverApi::fight_stage_normal;
    const Value team = call.lord["teams"]["1"];
    if (const std::string wanted = call.parm["team_index"].text(); !wanted.empty())
        if (const std::string fault = arrange(call, "1", wanted); !fault.empty()) return refuse(fault);
    const std::string plan = "挑战“" + stage.name() + "”";  // he may have closed its window
    Value question = askForSoldiers(call, path, plan);      // first: one yes answers both, and few men need few beds
    if (!question.present()) question = askForBeds(call, path, {}, plan);
    if (question.present()) {
        call.lord["teams"].set("1", team);  // only a fight changes it
        return question;
    }
    heedTutorial(call.lord);
    Value answer = startBattle(
        call, "1",
        {.kind = "stage",
         .about = Value{{"id", id}, {"star", starsOf(call.lord, id)}},
         .stageType = stage.elite ? 2 : 1,
         .stageId = id,
         .background = fieldOf(stage),
         .enemy = stage.name(),
         .foes = foesFor(call.lord, stage),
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
            {"fight_tips", first ? "步兵皮厚，让他们挡在最前面，弓手退到后排"
                                 : "步兵克[color=#FFD65A]弓兵[/color]，弓兵克[color=#FFD65A]骑兵[/"
                                   "color]，骑兵克[color=#FFD65A]法兵[/color]，法兵克[color=#FFD65A]步兵[/color]"}});
    return answer;
}

// What helps him now: first the men who are missing at the front, then a better order.
std::string afterDefeat(Call& call, const CampaignStage& stage) {
    const std::string told =
        missesWounded(call.lord) ? std::to_string(woundedOf(call.lord)) + "名伤兵还躺在医疗所，治好再战" : "";
    const std::string counsel = counselAfterDefeat(call, stage);
    return told + (told.empty() || counsel.empty() ? "" : "\n") + counsel;
}

Value won(Call& call, const Report& report) {
    const CampaignStage stage = stageFor(call.lord, report.about["id"].integer());
    const bool first = starsOf(call.lord, stage.id) == 0, passed = isPassed(call.lord, stage.chapter);
    const Value result = spoils(call, report, kStars, experienceOf(stage), goldOf(stage));
    Value answer = Value{{"stage_type", stage.elite ? 2 : 1}, {"result", result}};
    noteBattle(call.lord, report.won);
    if (!report.won) {
        if (!report.left) did(call, lossesAt(stage.id));
        addStamina(call, staminaFor(stage));  // who loses shall think, not wait
        const std::string help = afterDefeat(call, stage), free = "战败不消耗体力";
        if (help.empty())
            tellAbove(call, free);
        else  // beside a dialog nobody would read it
            show(call, Value{{"type", 0}, {"content", help + "\n" + free}});
        return reply(answer);
    }
    if (report.left) addStamina(call, -staminaFor(stage));  // it came back with the defeat; perhaps he owes it now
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
    const CampaignStage stage = stageFor(call.lord, (number.present() ? number : call.parm["id"]).integer());
    if (!stage.about.present() || starsOf(call.lord, stage.id) < kStars) return refuse("三星通关后才能扫荡");
    const int left = triesLeft(call.lord, stage.id, call.now);
    if (stage.elite && left <= 0) return refuse("今日挑战次数已用完");
    const bool many = !stage.elite && call.parm["diff"].sameText("1");
    const int stamina = staminaFor(stage), scrolls = itemsOf(call.lord, kSkipScroll),
              rested = call.lord["userdata"]["ap1"]["value"].integer() / stamina;
    constexpr int kMany = 10;
    const int times = many ? std::clamp(std::min(scrolls, rested), 1, kMany) : 1;  // as often as he can pay
    if (rested < times) return refuse(kTired);
    if (scrolls < times) return refuseItem(kSkipScroll);
    if (many && times < kMany) {
        const std::string few = scrolls > rested ? "体力只够扫荡" : "跳过卷轴只够扫荡",
                          question = few + std::to_string(times) + "次，要扫荡“" + stage.name() + "”吗？";
        if (const Value asked = askFirst(call, serverApi::fight_sweep_normal, question); asked.present()) return asked;
    }
    spendStamina(call, stamina * times);
    addItems(call.lord, kSkipScroll, -times);
    did(call, "stage", times);
    if (stage.elite) did(call, triesDeed(stage.id));
    Value awards = Value::list();
    const Value gold = Value::list({Value::list({std::to_string(moneySys::kGold), goldOf(stage)})});
    for (int i = 0; i < times; ++i) {
        Value award = dropped(call, stage, false);
        addGoods(call, gold);
        award.push(awardFaces(gold).at(0));
        awards.push(award);
    }
    Value result = spoils(call, {.won = true, .stars = kStars}, kStars, experienceOf(stage) * times, 0);
    if (stage.elite) result.set("remaining_time", left - 1);
    return reply(
        {{"stage_name", stage.about["name"]},
         {"skip_fight", itemsOf(call.lord, kSkipScroll)},
         {"result", result},
         {"award", many ? awards : awards.at(0)}});
}

}  // namespace

void campaign(Server& server) {
    server.on(serverApi::fight_stage_normal, [](Call& call) { return fight(call, call.parm["id"].integer()); });
    server.on(serverApi::fight_stage_copy, [](Call& call) { return fight(call, call.parm["stage_id"].integer()); });
    onReport(server, "stage", won);
    server.on(serverApi::fight_sweep_normal, sweep);
    server.on(serverApi::fight_sweep_copy, sweep);
}

}  // namespace qv
