// The world map at its busiest: many cities, and two hundred armies on their way between them.
#include <chrono>
#include <cmath>

#include "app/controller/world/WorldCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/ServerTime.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/world/worldSys.h"
#include "bench/BareLoop.h"
#include "bench/Bench.h"
#include "bench/Screen.h"
#include "constant/serverApi/world.h"
#include "engine/Stage.h"

using namespace qv;

namespace {

constexpr int kArmies = 200;

void frame(Player& player) { drawFrame(player, 1.0 / 60); }

Value answerOf(Player& player) {
    Value answer;
    gqvHttpRequestManager().send(0, serverApi::world_init_map, {}, [&](const Value& reply) { answer = reply; });
    player.wait(1);
    return answer;
}

WorldCtrl& openWorld(Player& player) {
    gqvSceneManager().replaceSceneWithName("WorldScene", answerOf(player));
    frame(player);
    frame(player);
    return static_cast<WorldCtrl&>(*gqvLayerManager().findByName("WorldCtrl"));
}

// Armies that cross the view in all directions.
void sendArmies(const MapGeometry& map, GridXY middle) {
    const double now = qvdisplay::serverTime();
    Value all = Value::list();
    for (int i = 0; i < kArmies; ++i) {
        const auto place = [&](int k) { return map.sXYToSidx({middle.x - 4 + k * 7 % 9, middle.y - 4 + k * 5 % 9}).v; };
        all.push(Value{
            {"q", Value::list(
                      {1000 + i, 3, place(i), place(i + 3 + i / 9), now - 100, now + 3600, 1, "远征军", 5000 + i, 0, 1,
                       0, 0})},
            {"t",
             Value::list({Value{
                 {"hero", 101 + i % 5}, {"role_type", 1}, {"army", Value::list({Value::list({101, 2, 1, 10})})}}})}});
    }
    worldSys::get().updateQueue(Value{{"marchs", all}});
}

const Bench worldFrame("world-frame", [] {
    Player player({.at = Player::At::EmptyScene, .show = Show::OffScreen, .art = practiceArt()});
    WorldCtrl& world = openWorld(player);
    sendArmies(world.getMap().geometry(), world.getMap().getMapPosition());
    for (int i = 0; i < kArmies + 60; ++i) frame(player);
    BareLoop bare(Stage::get().view());
    Stage::get().paint(bare.recorder());
    int ours = 0, others = 0;
    const auto way = [](int step) { return Vec2{std::round(8 * std::sin(static_cast<float>(step) * 0.1f)), 0}; };
    return compare(
        [&] {
            world.getMap().scrollBy(way(++ours));
            frame(player);
        },
        [&] { bare.frame(way(++others)); });
});

// From the server's answer to the page with all its pictures.
const Bench worldOpen("world-open", [] {
    Player player({.at = Player::At::EmptyScene, .show = Show::OffScreen, .art = practiceArt()});
    const Value answer = answerOf(player);
    const auto start = std::chrono::steady_clock::now();
    gqvSceneManager().replaceSceneWithName("WorldScene", answer);
    frame(player);
    frame(player);
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
    return Result{.value = passed.count()};
});

}  // namespace
