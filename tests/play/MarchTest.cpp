// Armies that march over the world map, from the tap on a place until they are home again.
#include <doctest/doctest.h>

#include "app/constant/serverApi.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/world/worldSys.h"
#include "play/OnTheMap.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

struct Marshal : Player {
    enum class In { NoGuild, Guild };
    explicit Marshal(In in = In::NoGuild) {
        if (in == In::Guild) {
            gqvHttpRequestManager().send(0, serverApi::guild_join_guild, Value{{"gid", 1}});
            wait(2);
            tap("btn_back");
            wait(2);
        }
        onTheMap::open(*this);
    }

    void setOut(std::string_view order) {
        tap("快速选择");
        wait(0.5);
        tap(order);
        wait(1);
    }
    bool allHome() const { return worldSys::get().world_queue().size() == 0; }
};

}  // namespace

TEST_CASE("a rally is seen in the guild's list, sets out with those who came, fights and comes home") {
    Marshal player(Marshal::In::Guild);
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("集结");
    player.wait(1);
    player.tap("10分钟");
    player.tap("确 定");
    player.wait(0.5);
    CHECK(player.sees("集结时间"));
    player.setOut("集结");
    CHECK(player.sees("集结等待"));

    player.tap("home_btn_45");
    REQUIRE(player.waitFor("由你发起"));
    player.tap("btn_nextpage");
    REQUIRE(player.waitFor("集结详情"));
    CHECK(player.sees("1/6"));
    player.wait(120);
    player.tap("btn_close");
    player.wait(0.5);
    player.tap("btn_close");
    player.wait(0.5);
    REQUIRE(player.waitFor("集结行军", 600));
    REQUIRE(player.waitFor("战争中..", 600));
    REQUIRE(player.waitFor("集结返回", 10));
    player.wait(600);
    CHECK(player.allHome());
}
