#include <doctest/doctest.h>

#include <chrono>
#include <thread>

#include "TempFolder.h"
#include "app/Client.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/SDKManager.h"
#include "engine/Engine.h"
#include "engine/RealNet.h"
#include "engine/Sound.h"
#include "engine/Store.h"
#include "play/OnScreen.h"
#include "practice/server/Sockets.h"

using namespace qv;

TEST_CASE("the way in also leads through real sockets") {
    const TempFolder home;
    const SystemClock serverClock;
    const Settings settings = Settings::random(freePort(), freePort());
    const ServerThread server(serverClock, settings);

    ManualClock clock;
    Engine engine(clock, {.show = Show::Nothing, .writable = home.path().string()});
    Store store("");
    RealNet net;
    Silence sound;
    Client client(settings, SecretStore::Keyring::None);
    client.start();

    const auto tap = [&](std::string_view text) {
        for (int frame = 0; frame < 2000; ++frame) {  // at most two seconds
            clock.advance(0.02);
            engine.frame();
            client.betweenFrames();
            const auto found = findOnScreen(engine.stage, text, Reach::Touchable);
            if (!found.empty() && engine.stage.hasSeen(found[0].middle)) {
                engine.stage.touchBegan(1, found[0].middle);
                engine.stage.touchEnded(1, found[0].middle);
                return true;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    };
    REQUIRE(tap("快捷注册"));
    REQUIRE(tap("确定"));              // the name and the password that were proposed
    REQUIRE(tap("欢迎来到练习世界"));  // the news have come
    REQUIRE(tap("确定"));
    REQUIRE(tap("晨曦高原"));
    CHECK(SDKManager::isLoginSuccess());
    CHECK(SELECT_SERVER_DATA["id"].is(1));
}
