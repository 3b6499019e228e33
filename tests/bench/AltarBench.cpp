// The altar while its heroes come out of light.
#include "app/navigation/qvSceneManager.h"
#include "bench/Bench.h"
#include "bench/Screen.h"

using namespace qv;

namespace {

const Bench opening("altar-open", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    gqvSceneManager().replaceSceneWithName("RecruitHeroScene");
    drawFrame(player);  // the empty page, which asks
    return Result{.value = slowestFrame(player, 30, [](int) {})};
});

// Others are called; one is woken.
const Bench calling("altar-call", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    gqvSceneManager().replaceSceneWithName("RecruitHeroScene");
    player.wait(1);
    for (int i = 0; i < 10; ++i) drawFrame(player);
    player.tap("免费刷新");
    const double called = slowestFrame(player, 60, [](int) {});
    player.tap("招募");
    return Result{.value = std::max(called, slowestFrame(player, 60, [](int) {}))};
});

}  // namespace
