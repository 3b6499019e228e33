#include "app/controller/battle/FieldSigns.h"

#include <algorithm>
#include <cmath>

#include "engine/Sprite.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr double kMoment = 0.35;  // seconds in which blows count as one, at every speed

std::size_t placeOf(const fight::UnitState& unit) {
    return static_cast<std::size_t>(unit.army) * 2 + (unit.hero ? 0 : 1);
}

}  // namespace

FieldSigns::FieldSigns(const fight::BattleSim& battle) : battle_(battle), tallies_(battle.armies().size() * 2) {}

void FieldSigns::addBlood(const fight::Event& event, Vec2 head) {
    const fight::UnitState& unit = battle_.units()[static_cast<std::size_t>(event.unit)];
    const Kind kind = event.value > 0 ? Healed : event.id > 0 ? GreatHurt : Hurt;
    Tally& tally = tallies_[placeOf(unit)][kind];
    if (tally.blows++ == 0) tally.since = event.at;
    tally.sum += std::max(event.value, -unit.maxBlood);
    tally.heads = tally.heads + head;
}

void FieldSigns::showGathered() {
    for (std::size_t i = 0; i < tallies_.size(); ++i) {
        for (const Kind kind : {Hurt, GreatHurt, Healed}) {
            Tally& tally = tallies_[i][kind];
            const bool whole = kind == GreatHurt || battle_.now() - tally.since >= kMoment;
            if (tally.blows == 0 || !whole) continue;
            showNumber(tally, kind, i);
            tally = {.shown = tally.shown + 1};
        }
    }
}

// Great attacks have the largest numbers, mere scratches none. Of two armies that fight on one spot, each has its
// numbers on its own side.
void FieldSigns::showNumber(const Tally& tally, Kind kind, std::size_t place) {
    constexpr Size kCell{22, 32};
    constexpr double kPop = 0.12, kReads = 0.35, kFades = 0.3, kScratch = 0.004, kWound = 0.05;
    const bool hero = place % 2 == 0;
    const fight::ArmyState& army = battle_.armies()[place / 2];
    double blood = 0;  // of all that the number speaks of
    for (int i = army.first; i < army.first + army.count; ++i)
        if (const fight::UnitState& unit = battle_.units()[static_cast<std::size_t>(i)]; unit.hero == hero)
            blood += unit.maxBlood;
    const double share = blood > 0 ? std::abs(tally.sum) / blood : 1;
    if (kind != GreatHurt && share < kScratch) return;
    const float scale = kind == GreatHurt ? 0.95f : 0.55f + 0.25f * static_cast<float>(std::min(share / kWound, 1.0));
    const float aside = (army.side == fight::Side::Left ? -1.0f : 1.0f) * (tally.shown % 2 == 0 ? 18.0f : 46.0f);
    const std::string amount = std::to_string(static_cast<long long>(tally.sum));
    auto* number =
        add(qvdisplay::newLabelAtals(kind == Healed ? "+" + amount : amount,
                                     kind == Healed ? "icon/numblood_2.png" : "icon/numblood_1.png", kCell, '+'));
    if (kind != Healed && army.side == fight::Side::Left) number->setColour({255, 120, 110});  // what hurts is red
    number->setAnchor({0.5f, 0});
    number->setPosition(tally.heads * (1 / static_cast<float>(tally.blows)) + Vec2{aside, hero ? 12.0f : 0.0f});
    number->setScale(scale * 1.3f);
    number->setZ(static_cast<float>(kind == GreatHurt) * 2 + static_cast<float>(hero));
    number->run(seq(scaleTo(scale, kPop, ease::out), moveBy({0, 24}, kReads),
                    together(moveBy({0, 20}, kFades), fadeOut(kFades)), removeSelf()));
}

void FieldSigns::showWord(const fight::Event& event, Vec2 body, float rise) {
    const fight::UnitState& unit = battle_.units()[static_cast<std::size_t>(event.unit)];
    if (!unit.hero) {
        std::erase_if(words_, [&](const Word& word) { return event.at - word.at >= kMoment; });
        const bool said = std::ranges::any_of(
            words_, [&](const Word& word) { return word.army == unit.army && word.name == event.name; });
        if (said) return;
        words_.push_back({unit.army, std::string(event.name), event.at});
        const fight::Point centre = battle_.armies()[static_cast<std::size_t>(unit.army)].centre;
        body = {static_cast<float>(centre.x), static_cast<float>(centre.y)};
    }
    constexpr double kRises = 0.5, kFades = 0.2;
    auto* word = add<Sprite>("skill/buffer/ef_" + std::string(event.name) + ".png");
    word->setPosition(body);
    word->setScale(0.75f);
    word->setZ(4);
    word->run(seq(moveBy({0, rise}, kRises), fadeOut(kFades), removeSelf()));
}

}  // namespace qv
