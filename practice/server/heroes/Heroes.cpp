#include "practice/server/heroes/Heroes.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "practice/fight/SkillNames.h"
#include "practice/server/Data.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/gear/Gems.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("heroes"); }
HeroKind kindOf(const Value& hero) { return heroKind(hero["cid"].integer()); }

bool isFixed(const Value& value) {
    for (const Value& row : rules()["fixed"].rows())
        if (row.sameText(value)) return true;
    return false;
}

// Points of aptitude that count for a value.
double trained(const Value& hero, const Value& value) {
    const Value kinds = rules()["aptitudes"];
    double sum = 0;
    for (std::size_t i = 0; i < kinds.size(); ++i)
        sum += hero["qty"].at(i).num() * aptitudeGives(kinds.at(i), value, kindOf(hero).heroClass);
    return sum;
}

Value slots(const Value& lord, const Value& hero) {
    Value worn = Value::record();
    for (int slot = 1; slot <= kSlots; ++slot) {
        const Value piece = wornBy(lord, hero, slot);
        worn.set(
            std::to_string(slot), piece.present()
                                      ? gearRecord(piece)
                                      : Value{{"status", 1}, {"equip_type", slot}, {"type", faceKind::kEquip}});
    }
    return worn;
}

bool wearsAnything(const Value& lord, const Value& hero) {
    for (int slot = 1; slot <= kSlots; ++slot)
        if (wornBy(lord, hero, slot).present()) return true;
    return false;
}

double potionsHeld(const Value& lord) {  // their experience
    double sum = 0;
    for (const int potion : kPotions)
        sum += itemsOf(lord, potion) * entryWith(practiceData("items")["items"], "cid", potion)["exp"].num();
    return sum;
}

// Among many heroes, those in the line-up.
std::vector<Value> fighters(const Value& lord) {
    constexpr std::size_t kFew = 5;  // so that all of them will fight
    if (lord["heroes"].size() <= kFew) return entriesOf(lord["heroes"]);
    std::vector<Value> team;
    for (const Value& cell : entriesOf(lord["teams"]["1"]))
        if (const Value hero = findHero(lord, cell.at(0)); hero.present()) team.push_back(hero);
    return team;
}

// Potions do most for those who lag behind.
bool shouldDrink(const Value& lord, const Value& hero, const std::vector<Value>& team) {
    if (hero["level"].num() >= levelLimit(lord)) return false;
    const int level = hero["level"].integer();
    if (moneyOf(lord, moneySys::kGold) < goldToLeave(level)) return false;
    if (potionsHeld(lord) <= wholeExperience(level) - wholeExperience(level - 1) - hero["exp"].num()) return false;
    return std::ranges::none_of(team, [level](const Value& other) { return other["level"].num() < level; });
}

// What could be done now for one who fights: red dots. What he could wear, everybody shows in his places.
Value reminders(const Value& lord, const Value& hero) {
    const std::vector<Value> team = fighters(lord);
    const bool fights = std::ranges::any_of(team, [&](const Value& one) { return one["bid"].sameText(hero["bid"]); });
    Value list = Value::record();
    int wearable = 0;
    for (int slot = 1; slot <= kSlots; ++slot) {
        const Value worn = wornBy(lord, hero, slot);
        const bool can = betterThanWorn(lord, hero, slot, kindOf(hero).heroClass).present();
        wearable += can ? 1 : 0;
        Value hints = worn.present() ? gearHints(lord, worn) : Value{{"level_up", 0}, {"star_up", 0}};
        hints.set("remind", can ? 1 : 0);  // what else could be done for a piece its own page says
        list.set(std::to_string(slot), hints);
    }
    const bool dresses = fights && wearable > 0, grows = fights && shouldDrink(lord, hero, team);
    const bool rises = fights && hero["star"].num() < kMostStars && !wantsCompanion(hero) &&
                       itemsOf(lord, kStarStone) >= stonesToRise(hero) &&
                       moneyOf(lord, moneySys::kGold) >= goldToRise(hero);
    const int points = fights ? hero["spare"].integer() : 0;
    return Value{
        {"equip", dresses ? 1 : 0},
        {"level_up", grows ? 1 : 0},
        {"star_up", rises ? 1 : 0},
        {"qty_num", points},
        {"hero_remind", dresses || grows || rises || points > 0 ? 1 : 0},
        {"equip_ware", wearable},
        {"equip_list", list}};
}

}  // namespace

HeroKind heroKind(int cid) {
    const Value row = practiceData("../art/data/tables")["heroes"][std::to_string(cid)];
    const Value shots = rules()["classes"][row["role_type"].text()]["attack"];
    return {
        cid, row["role_type"].integer(), row["sort"].integer(), row["name"].text(),
        shots[cid / 100 == 2 ? "undead" : "living"].integer()};
}

int aptitudeOf(const HeroKind& kind) { return 200 + 60 * kind.quality; }

std::vector<int> heroKinds(bool undead) {
    std::vector<int> kinds;
    const Value list = rules()["altar"][undead ? "undead" : "living"];
    for (const Value& row : list.rows()) kinds.push_back(row.integer());
    return kinds;
}

Value addHero(Call& call, int cid) {
    const std::int64_t bid = 30 + call.server.world().number("hero");
    const Value hero = Value::record(
        {{"bid", bid}, {"cid", cid}, {"level", 1}, {"exp", 0}, {"star", 1}, {"qty", Value::list({0, 0, 0, 0})}});
    recordIn(call.lord, "heroes").set(std::to_string(bid), hero);
    return hero;
}

void welcomeHero(Call& call, int cid) {
    Value shown = heroCard(call.lord, addHero(call, cid));
    shown.erase("level");
    showAward(call, Value::list({shown}));
}

void dismissHero(Value lord, const Value& hero) {
    for (const std::string& bid : lord["gear"].keys())
        if (lord["gear"][bid]["on"].sameText(hero["bid"])) lord["gear"][bid].erase("on");
    lord["heroes"].erase(hero["bid"].text());
}

Value findHero(const Value& lord, const Value& bid) { return lord["heroes"][bid.text()]; }

std::vector<Value> heroesOf(const Value& lord) {
    std::vector<std::pair<int, Value>> byPower;
    for (const Value& hero : entriesOf(lord["heroes"])) byPower.emplace_back(heroPower(lord, hero), hero);
    std::ranges::stable_sort(byPower, std::greater(), &std::pair<int, Value>::first);
    std::vector<Value> heroes;
    for (auto& [power, hero] : byPower) heroes.push_back(std::move(hero));
    return heroes;
}

bool serves(const Value& lord, const Value& cid) {
    return std::ranges::any_of(entriesOf(lord["heroes"]), [&](const Value& hero) { return hero["cid"].same(cid); });
}

bool isCalled(const Value& lord, int cid) { return lord["altar"]["free"]["cid"].is(cid) || serves(lord, cid); }

Value heroValues(const Value& lord, const Value& hero) {
    const HeroKind kind = kindOf(hero);
    const Value base = rules()["classes"][std::to_string(kind.heroClass)]["base"], values = rules()["values"];
    const double quality = rules()["quality"].at(kind.quality).num(1);
    const double grown = 1 + rules()["growth"].num() * (hero["level"].num() - 1);
    const double risen = 1 + rules()["star"].num() * (hero["star"].num() - 1);
    std::vector<Value> worn;
    for (int slot = 1; slot <= kSlots; ++slot)
        if (const Value piece = wornBy(lord, hero, slot); piece.present()) worn.push_back(piece);
    Value result = Value::record();
    for (const Value& row : values.rows()) {
        const Value name = row.at(0);
        double value = base[name.text()].num() * quality * risen * (isFixed(name) ? 1 : grown) + trained(hero, name);
        if (isFixed(name)) value += 2 * (hero["level"].num() - 1);
        for (const Value& piece : worn) value += gearGives(piece, name.text()) + gemsGive(piece, name.text());
        result.set(name.text(), std::round(value));
    }
    return result;
}

int heroPower(const Value& lord, const Value& hero) {
    const Value values = heroValues(lord, hero), weights = rules()["values"];
    double power = 0;
    for (const Value& row : weights.rows()) power += values[row.at(0).text()].num() * row.at(2).num();
    return static_cast<int>(power);
}

Value heroLines(const Value& values, Lines which) {
    Value lines = Value::list();
    const Value all = rules()["values"];
    for (const Value& row : all.rows())
        if (which == Lines::All || row.at(3).is(1))
            lines.push(
                {{"attr_key", row.at(0)},
                 {"title", row.at(1)},
                 {"content", numberText(values[row.at(0).text()].num())}});
    return lines;
}

double aptitudeGives(const Value& aptitude, const Value& value, int heroClass) {
    return std::round(aptitude.at(2)[value.text()].num() * (aptitude.at(1).is(heroClass) ? 1.5 : 1));
}

bool awaitsCare(const Value& lord, const Value& hero) { return reminders(lord, hero)["hero_remind"].is(1); }

Value heroFace(const HeroKind& kind) {
    Value shown = face(faceKind::kHero, kind.cid, kind.name, kind.quality);
    shown.merge(
        {{"cid", kind.cid},
         {"role_type", kind.heroClass},
         {"tips", rules()["titles"][std::to_string(kind.heroClass)]}});
    return shown;
}

Value heroCard(const Value& lord, const Value& hero) {
    const HeroKind kind = kindOf(hero);
    const Value values = heroValues(lord, hero);
    double aptitude = aptitudeOf(kind);
    for (const Value& row : hero["qty"].rows()) aptitude += row.num();
    Value card = heroFace(kind);
    card.merge(
        {{"bid", hero["bid"]},
         {"level", hero["level"]},
         {"level_max", levelLimit(lord)},
         {"level_limit", levelLimit(lord)},
         {"star", hero["star"]},
         {"qty", aptitude},
         {"super", kind.quality >= 5 ? 1 : 0},
         {"fx", 0},
         {"t_atk", heroPower(lord, hero)},
         {"command", values["command"]},
         {"position", hero["bid"]},
         {"equip_auto_up", wearsAnything(lord, hero) ? 1 : 0},
         {"role_type_show", rules()["titles"][std::to_string(kind.heroClass)]},
         {"base_info", heroLines(values, Lines::Main)},
         {"equip", slots(lord, hero)},
         {"remind", reminders(lord, hero)}});
    return card;
}

Value heroSkill(const Value& hero) {
    const HeroKind kind = kindOf(hero);
    const Value number = rules()["greatAttacks"][std::to_string(kind.cid)];
    const Value rule = rules()["attacks"][number.text()], aim = rules()["aims"][rule.at(1).text()];
    // What reaches many gives each of them less.
    const double power =
        std::round(rules()["power"].at(kind.quality).num() * (1 + 0.05 * hero["trained"].num()) * aim.at(1).num());
    const bool heals = aim.at(2).is(1);
    const std::string whom = (heals ? "为" : "对") + aim.at(0).text(), does = heals ? "恢复" : "造成",
                      what = heals ? "绝技攻击的生命" : "绝技伤害", share = numberText(power) + "%";
    Value shown = face(faceKind::kSkill, rule.at(0).integer(), skillName(number.integer()), kind.quality);
    shown.merge(
        {{"attack", number},
         {"power", power},
         {"info", whom + does + share + what},
         {"tips", whom + does + "[color=#FFD65A]" + share + "[/color]" + what},
         {"heals", heals ? 1 : 0},
         {"skill_type", 1}});
    return shown;
}

Value passivesOfClass(const Value& hero) { return rules()["passives"][std::to_string(kindOf(hero).heroClass)]; }

Value passivesOf(const Value& hero) {
    Value open = Value::list();
    const Value all = passivesOfClass(hero);
    for (const Value& row : all.rows())
        if (row["star"].num() <= hero["star"].num()) open.push(row);
    return open;
}

int stonesToRise(const Value& hero) { return 2 * hero["star"].integer(); }
double goldToRise(const Value& hero) { return 2000 * hero["star"].num(); }
bool wantsCompanion(const Value& hero) { return hero["star"].num() >= 3; }

int levelLimit(const Value& lord) { return std::min(100, lord["userdata"]["v_level"].integer() + 9); }

int evenLevel(const Value& lord) {
    const std::vector<Value> team = entriesOf(lord["teams"]["1"]);
    const auto needed = [&](int level) {
        double sum = 0;
        for (const Value& cell : team)
            if (const Value hero = findHero(lord, cell.at(0)); hero["level"].num() < level)
                sum += wholeExperience(level - 1) - wholeExperience(hero["level"].integer() - 1) - hero["exp"].num();
        return sum;
    };
    int level = levelLimit(lord);
    while (level > 1 && needed(level) >= potionsHeld(lord)) --level;
    return level;
}

// Potions hold whole hundreds. The odd step keeps any sum of them from ending at a full bar, just below the next level.
double wholeExperience(int level) { return 50.0 * level * (level + 1) - 7 * level; }
double goldToLeave(int level) { return 50.0 * level; }

}  // namespace qv
