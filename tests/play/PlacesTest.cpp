// What the world map tells of its places, and what can be done there.
#include <doctest/doctest.h>

#include "app/controller/world/detail/NPCInfo.h"
#include "app/navigation/Screens.h"
#include "app/player/ServerTime.h"
#include "play/OnTheMap.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

struct Scout : Player {
    Scout() { onTheMap::open(*this); }
};

bool isTop(const char* screen) { return gqvLayerManager().topLayer()->name() == screen; }

}  // namespace

TEST_CASE("a monster is looked at before an army is set up against it") {
    Scout player;
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    CHECK(player.sees("掉落物品"));
    player.tap("攻 击");
    player.wait(1);
    CHECK(gqvLayerManager().findByName("NPCInfo") == nullptr);
    CHECK(isTop("WorldBZCtrl"));
}

TEST_CASE("another lord can be looked at from the map") {
    Scout player;
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("详情");
    player.wait(1);
    CHECK(isTop("NPCInfo"));
    CHECK(player.sees("领主战绩"));
    player.tap("btn_close");
    player.wait(1);
    CHECK(isTop("WorldCtrl"));
}

TEST_CASE("a place that vanishes closes its own window, not the one above it") {
    Scout player;
    const double end = qvdisplay::serverTime() + 3;
    const auto open = [end] {
        gqvLayerManager().push(std::make_unique<NPCInfo>(
            Value{{"map_type", 51}, {"refresh_time", end}, {"base", Value{{"ico", 6001}, {"name", "石脊巨魔"}}}}));
    };
    open();
    player.wait(2.5);
    CHECK(player.sees("石脊巨魔"));
    pushScreen("UserInfoCtrl");
    player.wait(3);
    CHECK(isTop("UserInfoCtrl"));
    player.tap("btn_close");
    player.wait(1.5);
    CHECK(isTop("WorldCtrl"));
}
