// The home city, with the practice world's pictures where they have been made.
#include <algorithm>
#include <chrono>
#include <cmath>

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

using namespace qv;

namespace {

double frameTime(Player::At at, const std::function<void()>& fill) {
    Player player({.at = at, .show = Show::OffScreen, .art = practiceArt()});
    fill();
    player.wait(3);
    return milliseconds([&] { drawFrame(player); });
}

// May cost a third more than a thousand sprites of 64 points.
const Bench cityFrame("city-frame", [] {
    const double city = frameTime(Player::At::City, [] {});
    const double sprites = frameTime(Player::At::EmptyScene, [] {
        for (int i = 0; i < 1000; ++i) {
            auto* sprite = gqvSceneManager().getCurScene()->add<Sprite>("home/btn_jz_2.png");
            sprite->setSize({64, 64});
            sprite->setPosition({static_cast<float>(32 + i * 37 % 1071), static_cast<float>(32 + i * 61 % 577)});
            sprite->run(forever(seq(moveBy({8, 0}, 1), moveBy({-8, 0}, 1))));
        }
    });
    return Result{.value = city, .baseline = sprites};
});

// What lies outside the city's centre may cost no more than the city itself.
template <const char* scene>
Result besideTheCity() {
    const double there = frameTime(Player::At::City, [] { gqvSceneManager().replaceSceneWithName(scene); });
    return {.value = there, .baseline = frameTime(Player::At::City, [] {})};
}
constexpr char kFields[] = "ResBuildScene", kWall[] = "WallScene";
const Bench fieldsFrame("fields-frame", besideTheCity<kFields>);
const Bench wallFrame("wall-frame", besideTheCity<kWall>);

// The slowest of 200 frames while the map is dragged to and fro: none may be dropped.
const Bench dragging("city-drag", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    player.wait(3);
    for (int i = 0; i < 30; ++i) drawFrame(player);
    double slowest = 0;
    Stage::get().touchBegan(0, {900, 300});
    for (int i = 0; i < 200; ++i) {
        const auto start = std::chrono::steady_clock::now();
        Stage::get().touchMoved(0, {900 - 800 * std::abs(std::sin(static_cast<float>(i) / 30)), 300});
        drawFrame(player);
        const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
        slowest = std::max(slowest, passed.count());
    }
    return Result{.value = slowest};
});

// From the answer to the login to the city with all its pictures.
const Bench firstCityFrame("city-first-frame", [] {
    Player player({.at = Player::At::EmptyScene, .show = Show::OffScreen, .art = practiceArt()});
    const auto start = std::chrono::steady_clock::now();
    gqvSceneManager().replaceSceneWithName("HomeScene", 1);
    drawFrame(player);
    drawFrame(player);
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
    return Result{.value = passed.count()};
});

}  // namespace
