// Somebody taps wherever, while the network comes and goes. For people, not for every run: it finds other faults each
// time the game grows.
//     SEED=7 TAPS=5000 build/dev/test_play --no-skip -tc="whatever*"
// SCENE=StageScene keeps him in a part of the game, SCENE=FightingScene in battles.
#include <doctest/doctest.h>

#include <cstdlib>

#include "app/constant/serverApi.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Random.h"
#include "play/Player.h"
#include "practice/server/Control.h"
#include "practice/server/Data.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

int wish(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

std::string place() {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    return gqvSceneManager().getCureSceneName() + ", " + (top ? top->name() : "no screen");
}

// Where he is to be tried, unless he is there.
void goTo(const char* scene) {
    if (!scene || gqvSceneManager().getCureSceneName() == scene) return;
    if (std::string_view(scene) == "FightingScene")
        gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight skill 2010"}});
    else
        gqvSceneManager().replaceSceneWithName(scene);
}

// Any of the messages that a server may send.
void say(Server& server, Random& random) {
    const std::vector<std::string> names = practiceData("messages").keys();
    const std::string& name = names[static_cast<std::size_t>(random.randNumber(static_cast<int>(names.size())))];
    server.happen(server.lastLord(), [&](Call& call) { return obey(call, "/show " + name); });
}

}  // namespace

TEST_CASE("whatever is tapped, nothing fails" * doctest::skip()) {
    Random random(static_cast<std::uint64_t>(wish("SEED", 1)));
    const auto anywhere = [&] {
        return Vec2{static_cast<float>(random.randNumber(1136)), static_cast<float>(random.randNumber(640))};
    };
    Player player;
    for (int i = wish("TAPS", 2000); i > 0; --i) {
        if (random.randNumber(40) == 0) player.net().reachable = false;
        if (random.randNumber(6) == 0) player.net().reachable = true;
        if (random.randNumber(12) == 0) say(player.server(), random);
        if (random.randNumber(60) == 0) player.server().cutConnections();
        if (i % 100 == 0) goTo(std::getenv("SCENE"));
        const std::string where = place();
        const Vec2 at = anywhere();
        CAPTURE(where);
        CAPTURE(at.x);
        CAPTURE(at.y);
        CHECK_NOTHROW(random.randNumber(8) == 0 ? player.drag(at, anywhere()) : player.tap(at));
        CHECK_NOTHROW(player.wait(random.randNumber(10) == 0 ? 3 : 0.1));
    }
}
