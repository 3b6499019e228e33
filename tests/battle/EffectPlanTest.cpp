// What is drawn, heard and felt of a great attack, with one target and with three.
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
            const FxCast& cast = *findCast(static_cast<int>(row["skill"].num()));
            const FxPlan plan = planEffect(cast, scene(targets));
            double gone = 0;
            int sprites = 0;
            for (const FxShown& shown : plan.sprites) {
                sprites += shown.sprite->play != FxSprite::Node && shown.sprite != beginEffect(cast.begin);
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

TEST_CASE("every change of a sprite is written down with its moment") {
    // A mark that appears, grows and fades; a hammer that fades in, jumps and turns.
    const auto changes = [](int skill, char layer) {
        const FxPlan plan = planEffect(*findCast(skill), scene(1));
        return std::ranges::find(plan.sprites, layer, [](const FxShown& s) { return s.sprite->layer; })->changes;
    };
    const auto check = [](const FxChange& change, FxChange::Kind kind, double at, double seconds, double value) {
        CHECK(change.kind == kind);
        CHECK(change.at == doctest::Approx(at));
        CHECK(change.seconds == doctest::Approx(seconds));
        CHECK(change.value == doctest::Approx(value));
    };
    const auto mark = changes(3040, 'g');
    REQUIRE(mark.size() == 2);
    check(mark[0], FxChange::Grow, 0.96, 0.08, 2);
    check(mark[1], FxChange::Fade, 1.52, 0.32, 0);
    const auto hammer = changes(3050, 'a');
    REQUIRE(hammer.size() == 3);
    check(hammer[0], FxChange::Fade, 0.8, 0.16, 1);
    check(hammer[1], FxChange::Fly, 0.96, 0, 0);
    check(hammer[2], FxChange::Turn, 0.96, 0, 90);
}

TEST_CASE("a strike ends at the enemy, whether he stands close or far off") {
    const struct {
        int skill;
        char hit;
    } strikes[] = {{2030, 'b'}, {2190, 'b'}, {4030, 'a'}};  // from the caster's middle, his front, a node before him
    for (const auto& [skill, hit] : strikes) {
        for (const double away : {16.0, 60.0, 130.0}) {
            FxScene duel = scene(1);
            duel.enemy.centre.x = duel.caster.centre.x + away;
            const FxPlan plan = planEffect(*findCast(skill), duel);
            double furthest = 0;
            for (const FxShown& shown : plan.sprites) {
                if (shown.sprite->layer != hit) continue;
                const bool onNode = shown.parent >= 0;
                const double scale =
                    onNode ? plan.sprites[static_cast<std::size_t>(shown.parent)].scaleX : plan.holderX;
                furthest = std::max(furthest, (shown.from.x - (onNode ? 0 : duel.caster.width / 2)) * scale);
            }
            CAPTURE(skill);
            CAPTURE(away);
            CHECK(furthest > away / 2);
            CHECK(furthest < away + 60);
        }
    }
}

TEST_CASE("every skill has a sound of its own or shares one") {
    for (const FxCast& cast : allCasts()) {
        CAPTURE(cast.id);
        const FxPlan plan = planEffect(cast, scene(1));
        CHECK(count(plan, FxSignal::Sound) > 0);
        for (const FxSignal& signal : plan.signals)
            CHECK(signal.sound.starts_with("sound/") == (signal.kind == FxSignal::Sound));
    }
}

TEST_CASE("fifteen skills can be shown by monsters of the world map") {
    int shown = 0;
    for (const FxCast& cast : allCasts()) {
        CAPTURE(cast.id);
        const FxPlan plan = planPreview(
            cast.id, {.chance = [](int n) { return n - 1; }, .framesOf = [](std::string_view) { return 8; }});
        shown += !plan.sprites.empty();
        for (const FxShown& sprite : plan.sprites) {
            CHECK(sprite.end > sprite.start);
            CHECK(sprite.end < 3);
            CHECK(std::hypot(sprite.to.x - 128, sprite.to.y - 64) < 139);  // stays around the monster
        }
    }
    CHECK(shown == 15);
}
