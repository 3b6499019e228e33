// The largest battle as it is seen: 378 units at three times the speed, and three great attacks at once.
#include <GLES2/gl2.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>

#include "app/controller/battle/BattleField.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "base/WholeFile.h"
#include "bench/Bench.h"
#include "kit/FxPlayer.h"
#include "play/Player.h"

using namespace qv;

namespace {

std::string art() {
    const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    const std::string folder =
        (cache ? std::string(cache) : std::string(home ? home : "") + "/.cache") + "/warclient/art";
    return std::filesystem::exists(folder) ? folder : "";
}

// The heaviest effects, each at an army of its own.
void castThree(BattleField& field) {
    fight::ArmyId target = 10;
    for (const int skill : {3040, 3290, 4040}) {
        const fight::ArmyState& army = field.battle().armies()[static_cast<std::size_t>(target++)];
        const fight::UnitState& hero = field.battle().units()[0];
        fight::FxScene scene{.caster = {hero.at, 60, 100}, .enemy = {army.centre, 60, 100}, .aniScale = 1.6};
        scene.targets.push_back(fight::FxBox{army.centre, fight::kArmyWidth, fight::kArmyHeight});
        field.armies().add<FxPlayer>(planEffect(*fight::findCast(skill), scene, *field.art()),
                                     FxPlaces{&field.armies(), &field.figure(0), {&field.armies()}});
    }
}

std::vector<double> frames() {
    Player player({.at = Player::At::EmptyScene, .show = Show::OffScreen, .art = art()});
    const auto record =
        fight::readFightRecord(*Value::parse(readWholeFile("practice/fight/largest.json").value())).record;
    auto* field =
        gqvSceneManager().getCurScene()->add<BattleField>(fight::BattleSetup{.record = record, .speed = 3, .seed = 5});
    field->setPosition({-132, -148});
    field->start();
    player.wait(2);
    std::vector<double> all;
    for (int i = 0; i < 360; ++i) {
        if (i % 45 == 0) castThree(*field);
        const auto start = std::chrono::steady_clock::now();
        player.wait(1.0 / 30);
        player.draw();
        glFinish();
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

}  // namespace
