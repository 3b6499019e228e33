// The largest battle as it is seen: 378 units at three times the speed, and three great attacks at once.
#include <algorithm>
#include <chrono>

#include "app/controller/battle/BattleField.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "base/WholeFile.h"
#include "bench/BareLoop.h"
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "engine/Stage.h"
#include "kit/FxPlayer.h"

using namespace qv;

namespace {

// The heaviest effects, each at an army of its own.
void castThree(BattleField& field) {
    fight::ArmyId target = 10;
    for (const int skill : {3040, 3290, 4040}) {
        const fight::ArmyState& army = field.battle().armies()[static_cast<std::size_t>(target++)];
        const fight::UnitState& hero = field.battle().units()[0];
        fight::FxScene scene{.caster = {hero.at, 60, 100}, .enemy = {army.centre, 60, 100}, .aniScale = 1.6};
        scene.targets.push_back(fight::FxBox{army.centre, fight::kArmyWidth, fight::kArmyHeight});
        field.armies().add<FxPlayer>(
            planEffect(*fight::findCast(skill), scene, *field.art()),
            FxPlaces{&field.armies(), &field.figure(0), {&field.armies()}});
    }
}

std::vector<double> frames() {
    Player player({.at = Player::At::EmptyScene, .show = Show::OffScreen, .art = practiceArt()});
    const auto record =
        fight::readFightRecord(*Value::parse(readWholeFile("practice/fight/largest.json").value())).record;
    auto* field = gqvSceneManager().getCurScene()->add<BattleField>(fight::BattleSetup{.record = record, .seed = 5});
    field->setPosition({-132, -148});
    field->setSpeed(3);
    field->start();
    player.wait(1);  // the armies meet
    std::vector<double> all;
    for (int i = 0; i < 180; ++i) {  // until half of them have fallen
        if (i % 45 == 0) castThree(*field);
        const auto start = std::chrono::steady_clock::now();
        drawFrame(player);
        const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
        if (i > 45) all.push_back(passed.count());  // the first round loads the pictures
    }
    std::ranges::sort(all);
    return all;
}

const Bench middle("battle-largest-frame", [] {
    const std::vector<double> all = frames();
    return Result{.value = all[all.size() / 2]};
});
const Bench slowest("battle-largest-slowest", [] { return Result{.value = frames().back()}; });

double timeOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// The example battle in the thick of it, while it goes on, beside a bare loop with the quads of its first frame. May
// cost a third more.
const Bench example("battle-frame", [] {
    Player player({.at = Player::At::EmptyScene, .show = Show::OffScreen, .art = practiceArt()});
    const auto record =
        fight::readFightRecord(*Value::parse(readWholeFile("practice/fight/example.json").value())).record;
    auto* field = gqvSceneManager().getCurScene()->add<BattleField>(fight::BattleSetup{.record = record, .seed = 1});
    field->setPosition({-132, -148});
    field->start();
    player.wait(3);
    drawFrame(player);
    BareLoop bare(Stage::get().view());
    Stage::get().paint(bare.recorder());
    std::vector<double> ours, others;
    for (int i = 0; i < 120; ++i) {
        ours.push_back(timeOf([&] { drawFrame(player, 1.0 / 60); }));
        others.push_back(timeOf([&] { bare.frame({0, 0}); }));
    }
    return Result{.value = lowerQuartile(ours), .baseline = lowerQuartile(others)};
});

}  // namespace
