// What is drawn, heard and felt of a great skill, with one target and with three.
#include <algorithm>
#include <cmath>

#include "battle/EffectPlan.h"
#include "battle/Records.h"

using namespace qv::fight;

namespace {

FxScene scene(std::size_t targets) {
    constexpr Point places[] = {{790, 200}, {797, 195}, {804, 190}};
    FxScene scene{.caster = {{300, 200}, 100, 120}, .enemy = {{790, 200}, 180, 100}};
    for (std::size_t i = 0; i < targets; ++i) scene.targets.push_back(FxBox{places[i], 180, 100});
    return scene;
}

auto count(const FxPlan& plan, FxSignal::Kind kind) { return std::ranges::count(plan.signals, kind, &FxSignal::kind); }

}  // namespace

TEST_CASE("what is drawn and what the rules reckon with take the same time") {
    const auto record = recordOf(qv::readWholeFile("practice/fight/largest.json").value());
    BattleSim battle({.record = record, .seed = 5});
    battle.start();
    int casts = 0;
    while (!battle.outcome()) {
        battle.advance(0.05);
        for (const Event& event : battle.takeEvents()) {
            if (event.kind != Event::CastBegin) continue;
            const Cast& cast = battle.cast(event.id);
            CAPTURE(cast.skill);
            const FxPlan plan = planEffect(*findCast(cast.skill), battle.castScene(event.id));
            CHECK(plan.times.damageAt == doctest::Approx(cast.damageAt));
            CHECK_FALSE(plan.sprites.empty());
            ++casts;
        }
    }
    CHECK(casts > 20);
}

TEST_CASE("effects take the course that their rows describe") {
    const qv::Value rows = readCases("effect-plans.json");
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const qv::Value row = rows.at(i);
        for (const std::size_t targets : {1, 3}) {
            CAPTURE(row["skill"].num());
            CAPTURE(targets);
            const auto expected = [&](const char* what) { return row[what].at(targets == 1 ? 0 : 1).num(); };
            const FxPlan plan = planEffect(*findCast(static_cast<int>(row["skill"].num())), scene(targets));
            double gone = 0;
            int sprites = 0;
            for (const FxShown& shown : plan.sprites) {
                sprites += shown.sprite->play != FxSprite::Node;
                if (std::isfinite(shown.end)) gone = std::max(gone, shown.end);
            }
            CHECK(sprites == expected("sprites"));
            CHECK(gone == doctest::Approx(expected("gone")).epsilon(0.001));
            CHECK(count(plan, FxSignal::Sound) == expected("sounds"));
            CHECK(count(plan, FxSignal::Shake) == expected("shakes"));
            CHECK(count(plan, FxSignal::Lighten) == row["light"].present());
            for (const FxSignal& signal : plan.signals)
                if (signal.kind == FxSignal::Lighten) CHECK(signal.at == doctest::Approx(row["light"].num()));
        }
    }
}
