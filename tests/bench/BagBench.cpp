// A bag of 2,000 things.
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "constant/serverApi/bag.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/gear/Gear.h"

using namespace qv;

namespace {

constexpr int kThings = 2000;

// One answer brings everything at once.
void openBag(Player& player) {
    std::vector<Value> rows;
    for (int i = 0; i < kThings; ++i) {
        rows.push_back(gearRecord(Value{{"bid", i + 1}, {"cid", 104 + i % 4}, {"level", 1 + i % 30}}));
        rows.back().set("func", "2");
    }
    player.server().trouble(serverApi::bag_list, Value::record({{"ok", 1}, {"data", paged(rows, 1, kThings)}}));
    player.tap("home_btn_5.");
}

// From the answer on, which comes when the empty bag already stands. 100 ms at most.
const Bench opening("bag-open", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    player.net().latency = 1;
    openBag(player);
    for (int i = 0; i < 20; ++i) drawFrame(player);
    return Result{.value = slowestFrame(player, 30, [](int) {})};
});

const Bench scrolling("bag-scroll", [] {
    Player player({.at = Player::At::City, .show = Show::OffScreen, .art = practiceArt()});
    openBag(player);
    for (int i = 0; i < 30; ++i) drawFrame(player);
    List* list = findList(*gqvLayerManager().topLayer());
    const float start = list->offset().y;
    return Result{.value = slowestFrame(player, 200, [&](int i) {
                      list->setOffset({0, start + 48 * static_cast<float>(i)});
                  })};
});

}  // namespace
