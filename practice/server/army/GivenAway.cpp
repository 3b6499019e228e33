#include "practice/server/army/GivenAway.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>

#include "base/Entries.h"
#include "constant/isPlain.h"
#include "practice/server/army/Bands.h"
#include "practice/server/army/Teams.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/heroes/Posts.h"

namespace qv {
namespace {

void poorestFirst(std::vector<Value>& cards) {
    std::ranges::stable_sort(cards, {}, [](const Value& card) {
        const double worth = card["sort"].num() * 100 + card["star"].num() * 40 + card["level"].num();
        return std::tuple(card["used_msg"].present(), card["office"].present(), !isPlain(card), worth);
    });
}

// The best for every place where somebody in the line-up wears nothing yet: one piece each.
std::set<std::string> wantedInLineup(const Value& lord) {
    std::set<std::string> wanted;
    for (const Value& hero : entriesOf(lord["heroes"]))
        for (int slot = 1; isInTeam(lord, hero["bid"]) && slot <= kSlots; ++slot) {
            if (wornBy(lord, hero, slot).present()) continue;
            for (const Value& piece : gearFor(lord, slot, heroKind(hero["cid"].integer()).heroClass))
                if (wanted.insert(piece["bid"].text()).second) break;
        }
    return wanted;
}

}  // namespace

std::vector<Value> heroesToGive(const Value& lord) {
    std::vector<Value> cards;
    for (const Value& hero : heroesOf(lord)) {
        Value card = heroCard(lord, hero);
        card.set("info", Value{{"title", "战力"}, {"content", card["t_atk"]}});
        if (const std::string office = officeOf(lord, hero); !office.empty()) {
            card.merge({{"office", office}, {"info", {{"title", "现任" + office}}}});
            card["base_info"].push({{"title", "现任"}, {"content", office}});
        }
        if (isInTeam(lord, hero["bid"])) card.set("used_msg", "已上阵");
        if (isAway(lord, hero)) card.set("used_msg", "出征中");
        cards.push_back(card);
    }
    poorestFirst(cards);
    return cards;
}

std::vector<Value> gearToGive(const Value& lord, int slot) {
    const std::set<std::string> wanted = wantedInLineup(lord);
    std::vector<Value> cards;
    for (const Value& piece : gearFor(lord, slot, 0)) {
        cards.push_back(gearRecord(piece));
        if (wanted.contains(piece["bid"].text()) || isBestOfItsKind(lord, piece)) cards.back().set("wanted", 1);
    }
    poorestFirst(cards);
    return cards;
}

void Returned::addHero(const Value& hero) {
    const double experience = wholeExperience(hero["level"].integer() - 1) + hero["exp"].num();
    goods[9502] += static_cast<int>(experience / 500);
    goods[9501] += static_cast<int>(std::fmod(experience, 500) / 100);
    for (int level = 1; level < hero["level"].integer(); ++level) gold += goldToLeave(level);
    for (Value step = hero.copy(); step["star"].num() > 1;) {
        step.set("star", step["star"].num() - 1);
        goods[kStarStone] += stonesToRise(step);
        gold += goldToRise(step);
    }
    for (const Value& companion : hero["companions"].rows()) heroes.push_back(companion.integer());
}

void Returned::addLearning(const Value& hero) {
    double points = hero["spare"].num();
    for (const Value& aptitude : hero["qty"].rows()) points += aptitude.num();
    goods[kSkillNotes] += hero["trained"].integer() * kNotesNeeded;
    goods[kAptitudePill] += static_cast<int>(points / kPointsWon) * kPillsNeeded;
}

void Returned::addPiece(const Value& piece) {
    for (Value step = piece.copy(); step["level"].num() > 1;) {
        step.set("level", step["level"].num() - 1);
        gold += strengtheningPrice(step);
    }
    for (const Value& gem : entriesOf(piece["stones"])) ++goods[gem.integer()];
}

Value Returned::list() const {
    Value list = Value::list();
    for (const int cid : heroes) list.push(Value::list({"hero", cid}));
    for (const auto& [cid, number] : goods)
        if (number > 0) list.push(Value::list({cid, number}));
    if (gold > 0) list.push(Value::list({"1", gold}));
    return list;
}

}  // namespace qv
