#include "practice/server/arena/Rivals.h"

#include <algorithm>
#include <cmath>

#include "base/Utf8.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "practice/server/Data.h"
#include "practice/server/Names.h"
#include "practice/server/army/Troops.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"

namespace qv {
namespace {

// Nobody bears another one's name.
std::vector<std::string> giveNames() {
    const Value& names = practiceData("names");
    const auto pick = [&names](const char* list, int number) {
        return names[list].at(number % names[list].size()).text();
    };
    std::vector<std::string> all;
    for (int number = 0; number <= kRivals; ++number) {
        std::string name = names["odd"][std::to_string(number)].text();
        for (int next = 0; name.empty() || std::ranges::find(all, name) != all.end(); ++next)
            name = pick("family", mixed(number, 1)) + pick("given", mixed(number, 2) + next);
        all.push_back(name);
    }
    return all;
}

const std::vector<std::string>& namesOfAll() {
    static const std::vector<std::string> kNames = giveNames();
    return kNames;
}

}  // namespace

int mixed(int number, int salt) {
    std::uint32_t value = static_cast<std::uint32_t>(number) * 2654435761U + static_cast<std::uint32_t>(salt) * 40503U;
    value ^= value >> 15;
    value *= 2246822519U;
    return static_cast<int>((value ^ value >> 13) & 0x7FFFFFFF);
}

Rival rivalOf(int number) {
    const bool undead = mixed(number, 3) % 3 == 0;
    const std::vector<int> heroes = heroKinds(undead);
    const int level = std::max(2, 46 - number / 5 + mixed(number, 4) % 3);
    return {
        number,
        namesOfAll().at(number),
        level,
        2800 - 10 * number,
        heroes[static_cast<std::size_t>(mixed(number, 5)) % heroes.size()],
        undead};
}

int rivalWithUid(const Value& uid) {
    const double number = uid.num() - kUidsBelow;
    return number >= 1 && number <= kRivals ? static_cast<int>(number) : 0;
}

int scoreAt(const Rival& rival, double now) {
    constexpr int kHours = 24, kWin = 24, kLoss = 16;
    const int hour = static_cast<int>(now / 3600);
    int score = rival.score;
    for (int i = 0; i < kHours; ++i) score += mixed(rival.number, hour - i) % 5 < 2 ? kWin : -kLoss;
    return std::max(0, score);
}

std::vector<int> ladderAt(double now) {
    std::vector<std::pair<int, int>> scores;
    for (int number = 1; number <= kRivals; ++number) scores.emplace_back(-scoreAt(rivalOf(number), now), number);
    std::ranges::sort(scores);
    std::vector<int> ladder;
    for (const auto& [score, number] : scores) ladder.push_back(number);
    return ladder;
}

std::vector<Fighter> fightersOf(const Rival& rival) {
    const std::vector<int> heroes = heroKinds(rival.undead);
    const int armies = std::min(5, 2 + rival.level / 8);
    std::vector<Fighter> fighters;
    int front = 1, back = 4;
    for (int i = 0; static_cast<int>(fighters.size()) < armies; ++i) {
        const int cid =
            i == 0 ? rival.leader : heroes[static_cast<std::size_t>(mixed(rival.number, 5) + i * 7) % heroes.size()];
        const bool twice = std::ranges::any_of(fighters, [cid](const Fighter& one) { return one.hero["cid"].is(cid); });
        if (twice) continue;
        const int heroClass = heroKind(cid).heroClass;
        int& cell = heroClass % 2 == 1 ? front : back;
        if (cell > (heroClass % 2 == 1 ? 3 : 6)) continue;
        const TroopKind troop = troopKind(troopFor(rival.undead ? 2 : 1, heroClass, rival.level / 12));
        const int most = static_cast<int>(troop.rules["form"].at(0).num() * troop.rules["form"].at(1).num());
        fighters.push_back(
            {cell++,
             {},
             Value{
                 {"cid", cid},
                 {"level", std::max(1, rival.level - 1)},
                 {"star", 1 + rival.level / 14},
                 {"qty", Value::list()}},
             troop.cid,
             std::min(most, 5 + rival.level / 3)});
    }
    return fighters;
}

int soldiersOf(const std::vector<Fighter>& army) {
    int soldiers = 0;
    for (const Fighter& fighter : army) soldiers += fighter.number;
    return soldiers;
}

int soldiersOf(const Rival& rival) { return soldiersOf(fightersOf(rival)); }

std::vector<Fighter> garrisonOf(const Rival& rival) {
    std::vector<Fighter> fighters = fightersOf(rival);
    for (Fighter& fighter : fighters) fighter.number *= 2;
    return fighters;
}

int powerOf(const std::vector<Fighter>& fighters) {
    double power = 0;
    for (const Fighter& fighter : fighters)
        power += heroPower(fighter.lord, fighter.hero) +
                 fighter.number * fighter.backing * troopPower(fighter.lord, troopKind(fighter.troop));
    return static_cast<int>(std::round(power));
}

int powerOf(const Rival& rival) { return powerOf(fightersOf(rival)); }

Value rivalFace(const Rival& rival) {
    constexpr int kLooks = 4;
    return Value{
        {"type", faceKind::kMaster},
        {"ico", (rival.undead ? 201 : 101) + rival.number % kLooks},
        {"sort", heroKind(rival.leader).quality}};
}

Value wardrobeOf(const Rival& rival, const Value& hero) {
    Value gear = Value::record();
    const int best = std::clamp(rival.level / 9, 0, 5), heroClass = heroKind(hero["cid"].integer()).heroClass;
    const Value kinds = practiceData("gear")["kinds"];
    for (int slot = 1; slot <= kSlots; ++slot) {
        int worn = 0, quality = -1;
        for (const Value& kind : kinds.rows()) {
            const bool fits = kind.at(0).integer() / 100 == slot && (kind.at(3).is(0) || kind.at(3).is(heroClass));
            if (fits && kind.at(2).num() <= best && kind.at(2).num() > quality)
                worn = kind.at(0).integer(), quality = kind.at(2).integer();
        }
        if (worn == 0 || (rival.number + slot) % 7 == 0) continue;  // nobody has everything
        const std::string bid = std::to_string(slot);
        gear.set(
            bid, Value{
                     {"bid", bid},
                     {"cid", worn},
                     {"level", std::clamp(rival.level / 2, 1, kMostGearLevel)},
                     {"star", std::clamp(rival.level / 20, 0, kMostGearStars)},
                     {"on", hero["cid"]}});
    }
    return Value{{"gear", gear}};
}

int castleOf(const Rival& rival) {
    return std::min(rival.level, buildingOf(gameSys::kBUILD_ID_CHENGBAO, {}).kind["max"].integer());
}

std::string nameFault(const World& world, const std::string& name) {
    const std::size_t length = utf8Charlen(name);
    if (length < 2 || length > 8) return "名字长度为2-8个字";
    if (!isProperName(name)) return "名字含有非法字符";
    if (world.lordNamed(name).present() || std::ranges::count(namesOfAll(), name) > 0) return "该名字已被使用";
    return {};
}

}  // namespace qv
