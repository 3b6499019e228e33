#include "practice/server/campaign/Stages.h"

#include <algorithm>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr int kPotion = 9501;   // for heroes; later chapters have stronger ones
constexpr int kEliteAhead = 3;  // stages of normal chapters

const Value& data() { return practiceData("campaign"); }

// The last step of a table [[from which stage on, value] …] that has been reached.
int step(const Value& table, int stage) {
    int value = 0;
    for (const Value& row : table.rows())
        if (stage >= row.at(0).num()) value = row.at(1).integer();
    return value;
}

// What the data sets on a stage: [level, soldiers, [[hero, place] …], rank of soldiers].
Value ownArmies(const CampaignStage& stage) { return stage.about["armies"].at(stage.place - 1); }

std::vector<Fighter> standing(const Value& armies, int race, int shift) {
    std::vector<Fighter> fighters;
    for (const Value& place : armies.at(2).rows()) {
        const int cid = place.at(0).integer();
        const TroopKind troop = troopKind(troopFor(race, heroKind(cid).heroClass, armies.at(3).integer()));
        const double most = troop.rules["form"].at(0).num() * troop.rules["form"].at(1).num();
        fighters.push_back(
            {place.at(1).integer(),
             {},
             Value{
                 {"cid", cid},
                 {"level", std::max(1, armies.at(0).integer() + shift)},
                 {"star", 1},
                 {"qty", Value::list()}},
             troop.cid,
             static_cast<int>(std::min(most, armies.at(1).num()))});
    }
    return fighters;
}

// It grows with every stage, later more slowly; elite chapters rise faster.
int levelOn(const CampaignStage& stage) {
    const Value growth = data()["strength"]["level"];
    const int early = std::min(stage.number(), growth.at(2).integer()), late = stage.number() - early;
    return static_cast<int>(growth.at(0).num() + growth.at(1).num() * early + growth.at(3).num() * late) +
           stage.about["shift"].integer() + (stage.elite ? 2 * stage.place : 0);
}

int freeCell(const std::vector<Fighter>& fighters, int from) {
    while (std::ranges::any_of(fighters, [from](const Fighter& one) { return one.cell == from; })) ++from;
    return from;
}

// Who may stand beside a stage's leader: in elite chapters their leaders, and whoever lives around them.
Value followersOf(const CampaignStage& stage) {
    if (!stage.elite) return stage.about["foes"];
    Value all = Value::list();
    for (const Value& other : stage.about["stages"].rows()) all.push(other.at(2));
    for (const Value& foe : chapterOf(stage.about["after"].integer())["foes"].rows()) all.push(foe);
    return all;
}

}  // namespace

std::string CampaignStage::name() const {
    const Value row = about["stages"].at(place - 1);
    return elite ? row.at(0).text() : row.text();
}

int CampaignStage::number() const {
    return elite ? about["after"].integer() * kStages + place * 2 + kEliteAhead + later
                 : (chapter - 1) * kStages + place;
}

Value chapterOf(int id) {
    const Value chapters = data()[id > 100 ? "elite" : "chapters"];
    for (const Value& row : chapters.rows())
        if (row["id"].is(id)) return row;
    return {};
}

CampaignStage stageOf(int id) {
    CampaignStage stage{id, id / 100, id % 100, id > 10000, chapterOf(id / 100)};
    if (stage.place < 1 || stage.place > static_cast<int>(stage.about["stages"].size())) stage.about = {};
    return stage;
}

std::string lossesAt(int stage) { return "lost " + std::to_string(stage); }

int staminaFor(const CampaignStage& stage) { return data()["stamina"].integer() * (stage.elite ? 2 : 1); }

std::string triesDeed(int stage) { return "elite " + std::to_string(stage); }

int triesLeft(const Value& lord, int stage, double now) { return kTriesADay - doneToday(lord, triesDeed(stage), now); }

Value whoJoins(const Value& lord, const CampaignStage& stage) {
    const Value joins = data()["joins"][std::to_string(stage.id)];
    return joins.present() ? forPeople(joins, isUndead(lord)) : Value();
}

CampaignStage stageFor(const Value& lord, int id) {
    constexpr int kBehind = 6;  // stages, so that an old chapter stays the easier one
    CampaignStage stage = stageOf(id);
    int furthest = 0;
    for (std::size_t chapter = 1; chapter <= data()["chapters"].size(); ++chapter)
        for (int place = 1; place <= kStages; ++place)
            if (starsOf(lord, static_cast<int>(chapter) * 100 + place) > 0) ++furthest;
    if (stage.elite && stage.about.present()) stage.later = std::max(0, furthest - kBehind - stage.number());
    return stage;
}

int starsOf(const Value& lord, int stage) { return lord["campaign"][std::to_string(stage)].integer(); }

int starsOfChapter(const Value& lord, int chapter) {
    int stars = 0;
    for (int place = 1; place <= kStages; ++place) stars += starsOf(lord, chapter * 100 + place);
    return stars;
}

int keyTo(const CampaignStage& stage) {
    if (stage.place > 1) return stage.id - 1;
    const int before = stage.elite ? stage.about["after"].integer() : stage.chapter - 1;
    return before > 0 ? before * 100 + kStages : 0;
}

bool isOpen(const Value& lord, const CampaignStage& stage) {
    const int key = keyTo(stage);
    return key == 0 || starsOf(lord, key) > 0;
}

bool isPassed(const Value& lord, int chapter) {
    const auto stages = static_cast<int>(chapterOf(chapter)["stages"].size());
    return starsOf(lord, chapter * 100 + stages) > 0;
}

int leaderOf(const CampaignStage& stage) {
    if (stage.elite) return static_cast<int>(stage.about["stages"].at(stage.place - 1).at(2).num());
    if (const Value own = ownArmies(stage); own.present()) return own.at(2).at(0).at(0).integer();
    const Value foes = stage.about["foes"];
    const std::size_t last = foes.size() - 1;
    return static_cast<int>(
        foes.at(stage.place == kStages ? last : static_cast<std::size_t>(stage.place - 1) % last).num());
}

namespace {

std::vector<Fighter> armiesOf(const CampaignStage& stage, int shift) {
    const Value strength = data()["strength"], foes = followersOf(stage);
    const int number = stage.number(), race = stage.about["race"].integer(9);
    const int level = std::max(1, levelOn(stage) + shift);
    if (const Value own = ownArmies(stage); own.present()) return standing(own, race, shift);
    std::vector<Fighter> fighters;
    for (int i = 0; static_cast<int>(fighters.size()) < step(strength["armies"], number) && i <= 2 * kStages; ++i) {
        const int cid = i == 0 ? leaderOf(stage) : foes.at((i + stage.place) % foes.size()).integer();
        if (std::ranges::any_of(fighters, [cid](const Fighter& one) { return one.hero["cid"].is(cid); })) continue;
        const HeroKind kind = heroKind(cid);
        const bool far = kind.heroClass == 2 || kind.heroClass == 4;
        const TroopKind troop = troopKind(troopFor(race, kind.heroClass, step(strength["ranks"], number)));
        const double most = troop.rules["form"].at(0).num() * troop.rules["form"].at(1).num();
        const double soldiers = strength["soldiers"].at(0).num() + strength["soldiers"].at(1).num() * number;
        fighters.push_back(
            {freeCell(fighters, far ? 4 : 1),
             {},
             Value{{"cid", cid}, {"level", level}, {"star", 1 + number / 30}, {"qty", Value::list()}},
             troop.cid,
             static_cast<int>(std::min(most, soldiers))});
    }
    return fighters;
}

}  // namespace

std::vector<Fighter> foesOf(const CampaignStage& stage, int shift, int order) {
    constexpr int kRows[kOrders][3] = {{0, 1, 2}, {1, 0, 2}, {0, 2, 1}, {2, 1, 0}, {1, 2, 0}, {2, 0, 1}};
    std::vector<Fighter> foes = armiesOf(stage, shift);
    for (Fighter& foe : foes) foe.cell += kRows[order][(foe.cell - 1) % 3] - (foe.cell - 1) % 3;
    if (!foes.empty() && stage.place == static_cast<int>(stage.about["stages"].size())) foes.front().chief = true;
    return foes;
}

std::vector<Fighter> foesFor(const Value& lord, const CampaignStage& stage) {
    const int again = std::max(0, done(lord, lossesAt(stage.id)) - 1);  // each further defeat helps more
    const Value scouted = lord["scouted"][std::to_string(stage.id)];
    return foesOf(
        stage, scouted["shift"].integer() - again * (again + 1) / 2,
        std::clamp(scouted["order"].integer(), 0, kOrders - 1));
}

int fieldOf(const CampaignStage& stage) {
    const Value fields = stage.about["fields"];
    return fields.at(std::min(fields.size(), static_cast<std::size_t>(stage.place)) - 1).integer(1);
}

int goldOf(const CampaignStage& stage) {
    return static_cast<int>(data()["gold"].at(0).num() + data()["gold"].at(1).num() * stage.number()) *
           (stage.elite ? 2 : 1);
}

int experienceOf(const CampaignStage& stage) {
    return static_cast<int>(data()["experience"].at(0).num() + data()["experience"].at(1).num() * stage.number());
}

Value potionOf(const CampaignStage& stage) {
    return stage.about["potion"].present() ? stage.about["potion"] : Value(kPotion);
}

int spoilsAtOnce(const CampaignStage& stage) { return stage.elite ? 2 : 1; }

// Which of the data's spoils a stage may drop, with their chance in a hundred.
Value spoilsOf(const CampaignStage& stage) {
    Value chosen = Value::list();
    const Value all = data()["spoils"];
    for (std::size_t i = 0; i < 4; ++i) {
        const Value row = all.at((stage.number() * 3 + i * 2) % all.size());
        const double chance = std::min(100.0, row.at(1).num() * (stage.elite ? 3 : 1));
        chosen.push(Value::list({row.at(0).is(kPotion) ? potionOf(stage) : row.at(0), chance}));
    }
    return chosen;
}

}  // namespace qv
