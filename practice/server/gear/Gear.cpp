#include "practice/server/gear/Gear.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/isPlain.h"
#include "practice/server/Data.h"
#include "practice/server/Stock.h"
#include "practice/server/gear/Gems.h"

namespace qv {
namespace {

int kindNumber(const Value& piece) { return piece["cid"].integer(); }

// How much a piece gives of whatever its place gives.
double worthOf(const Value& piece) {
    const double quality = gearKind(kindNumber(piece)).at(2).num() + 1;
    return quality *
           (1 + practiceData("gear")["growth"].num() * (piece["level"].num() - 1) + 0.25 * piece["star"].num());
}

}  // namespace

// Asked for every piece of every list, so it is not looked for each time.
Value gearKind(int cid) {
    thread_local const std::map<int, Value> kinds = [] {
        std::map<int, Value> known;
        for (const Value& row : practiceData("gear")["kinds"].rows()) known.emplace(row.at(0).integer(), row);
        return known;
    }();
    const auto kind = kinds.find(cid);
    return kind == kinds.end() ? Value() : kind->second;
}

int slotOf(const Value& piece) { return kindNumber(piece) / 100; }

std::string wearersOf(int cid) {
    constexpr const char* kClasses[] = {"所有英雄", "勇士", "射手", "骑士", "法师"};
    return kClasses[gearKind(cid).at(3).integer()];
}

Value addGear(Call& call, int cid) {
    if (!call.lord["gear"].present()) call.lord.set("gear", Value::record());
    const std::int64_t bid = 50000 + call.server.world().number("gear");
    const Value piece = Value{{"bid", bid}, {"cid", cid}, {"level", 1}, {"star", 0}};
    call.lord["gear"].set(std::to_string(bid), piece);
    return piece;
}

Value findGear(const Value& lord, const Value& bid) { return lord["gear"][bid.text()]; }

Value wornBy(const Value& lord, const Value& hero, int slot) {
    for (const std::string& bid : lord["gear"].keys()) {
        const Value piece = lord["gear"][bid];
        if (piece["on"].present() && piece["on"].sameText(hero["bid"]) && slotOf(piece) == slot) return piece;
    }
    return {};
}

double gearGives(const Value& piece, std::string_view value) {
    const Value given = practiceData("gear")["slots"][std::to_string(slotOf(piece))]["values"];
    for (const Value& row : given.rows())
        if (row.at(0).text() == value) return std::round(row.at(1).num() * worthOf(piece));
    return 0;
}

Value gearRecord(const Value& piece) {
    const Value kind = gearKind(kindNumber(piece));
    Value lines = Value::list();
    const Value given = practiceData("gear")["slots"][std::to_string(slotOf(piece))]["values"];
    const Value values = practiceData("heroes")["values"];
    for (const Value& row : given.rows())
        for (const Value& entry : values.rows())
            if (entry.at(0).sameText(row.at(0)))
                lines.push(
                    {{"title", entry.at(1)}, {"content", "+" + numberText(gearGives(piece, entry.at(0).text()))}});
    return Value{
        {"bid", piece["bid"]},
        {"type", faceKind::kEquip},
        {"cid", piece["cid"]},
        {"ico", piece["cid"]},
        {"equip_type", slotOf(piece)},
        {"name", kind.at(1)},
        {"sort", kind.at(2)},  // and no `num`: no two are alike
        {"level", piece["level"]},
        {"level_max", kMostGearLevel},
        {"star", piece["star"]},
        {"stone_list", gemPlaces(piece)},
        {"base", lines}};
}

std::vector<Value> gearFor(const Value& lord, int slot, int heroClass) {
    std::vector<Value> pieces;
    for (const Value& piece : entriesOf(lord["gear"])) {
        const Value wearer = gearKind(kindNumber(piece)).at(3);
        const bool fits =
            slot == 0 || (slotOf(piece) == slot && (wearer.is(0) || heroClass == 0 || wearer.is(heroClass)));
        if (fits && !piece["on"].present()) pieces.push_back(piece);
    }
    std::ranges::stable_sort(pieces, std::greater(), worthOf);
    return pieces;
}

Value betterThanWorn(const Value& lord, const Value& hero, int slot, int heroClass) {
    const std::vector<Value> pieces = gearFor(lord, slot, heroClass);
    const Value worn = wornBy(lord, hero, slot);
    const bool isBetter = !pieces.empty() && (!worn.present() || worthOf(pieces.front()) > worthOf(worn));
    return isBetter ? pieces.front() : Value();
}

bool isBestOfItsKind(const Value& lord, const Value& piece) {
    const auto kind = [](const Value& one) { return gearKind(kindNumber(one)); };
    return std::ranges::none_of(entriesOf(lord["gear"]), [&](const Value& other) {
        const double better = kind(other).at(2).num() - kind(piece).at(2).num();
        return slotOf(other) == slotOf(piece) && kind(other).at(3).same(kind(piece).at(3)) &&
               (better > 0 || (better == 0 && other["bid"].num() < piece["bid"].num()));
    });
}

int strengtheningPrice(const Value& piece) {
    const auto quality = static_cast<std::size_t>(gearKind(kindNumber(piece)).at(2).num());
    return static_cast<int>(std::round(practiceData("gear")["price"].at(quality).num() * piece["level"].num()));
}

int highestGearLevel(const Value& lord) { return std::min(kMostGearLevel, lord["userdata"]["v_level"].integer() + 5); }

double goldForStar(const Value& piece) { return 1500 * (piece["star"].num() + 1); }

// A star counts when nobody would miss the piece that goes for it.
Value gearHints(const Value& lord, const Value& piece) {
    const double gold = moneyOf(lord, moneySys::kGold);
    const bool grows = piece["level"].num() < highestGearLevel(lord) && gold >= strengtheningPrice(piece);
    const bool rises = piece["star"].num() < kMostGearStars && gold >= goldForStar(piece) &&
                       std::ranges::any_of(gearFor(lord, slotOf(piece), 0), [&](const Value& other) {
                           return !other.same(piece) && isPlain(gearRecord(other)) && !isBestOfItsKind(lord, other);
                       });
    return Value{{"level_up", grows ? 1 : 0}, {"star_up", rises ? 1 : 0}, {"stone", gemHints(lord, piece)}};
}

Value gearCard(const Value& lord, const Value& piece) {
    Value card = gearRecord(piece), gems = Value::list();
    for (const Value& place : entriesOf(card["stone_list"]))
        if (place["stone_data"].present()) gems.push(place["info"]);
    Value sections = Value::list({Value{{"title", "基础属性"}, {"type", 1}, {"data", card["base"].copy()}}});
    if (gems.size() > 0) sections.push({{"title", "宝石属性"}, {"type", 1}, {"data", gems}});
    card.merge({{"remind", gearHints(lord, piece)}, {"list", sections}});
    return card;
}

}  // namespace qv
