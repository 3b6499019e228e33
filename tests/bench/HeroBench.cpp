// Heroes: the list of a player who has woken everybody, and the pop-up in which they are trained.
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "play/Company.h"

using namespace qv;

namespace {

constexpr std::size_t kHeroes = 500;

// Past all 500, three screens a second.
const Bench scrolling("heroes-scroll", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    gather(player, kHeroes);
    player.tap("home_btn_1.");
    List* list = findList(*gqvLayerManager().topLayer());
    while (list->rows() < kHeroes / 2) {  // page after page
        list->scrollToEnd();
        player.wait(0.1);
    }
    for (int i = 0; i < 30; ++i) drawFrame(player);
    const float end = list->offset().y;
    return Result{.value = slowestFrame(player, 200, [&](int i) {
                      list->setOffset({0, end - 48 * static_cast<float>(i)});
                  })};
});

// From a touch on a hero to him standing there with all he wears. 100 ms at most.
const Bench opening("heroes-open", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    gather(player);
    player.tap("home_btn_1.");
    for (int i = 0; i < 30; ++i) drawFrame(player);
    player.tap("资质");
    return Result{.value = slowestFrame(player, 30, [](int) {})};
});

}  // namespace
