// The client on the practice server's direct line, without pictures, on a clock that the test moves.
#pragma once

#include "app/Client.h"
#include "app/controller/model/PageCtrl.h"
#include "app/manager/Replies.h"
#include "app/manager/Screens.h"
#include "app/mitlib/init.h"
#include "app/view/scene/QVScene.h"
#include "engine/Engine.h"
#include "engine/Store.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Tables.h"

namespace qv {

struct Game {
    ManualClock clock;
    Settings keys = Settings::random(8410, 8411);
    Server server{clock, keys};
    Engine engine{clock, {.show = Show::Nothing}};
    Store store{""};
    DirectNet net{server};
    Client client{keys};

    Game() {
        addScene("WelcomeScene", [](const Value&) { return std::make_unique<QVScene>("WelcomeScene"); });
        client.start();
        wait(0.1);
        gqvHttpRequestManager().setHost(server.host());
    }

    void wait(double seconds) {
        for (; seconds > 1e-6; seconds -= 0.05) {
            clock.advance(0.05);
            engine.frame();
            client.betweenFrames();
        }
    }
    void tap(Vec2 at) {
        engine.stage.touchBegan(1, at);
        engine.stage.touchEnded(1, at);
        wait(0.1);
    }
    // A new lord, logged in.
    int enter() {
        const std::string token = server.admit("tester");
        const Value lord =
            server.createLord(server.lordKey(Value::record({{"token", token}, {"_sid", 1}})), "云中客", 1, 102);
        Call call = server.callOf(lord);
        server.enter(call, token);
        loginToken = token;
        SELECT_SERVER_DATA.set("id", 1);
        updateGlobalData(allTables(lord, server.now()));
        return static_cast<int>(USER_DATA["uid"].whole());
    }
    BaseCtrl* page(const char* name = "City") { return gqvLayerManager().push(std::make_unique<PageCtrl>(name)); }
};

}  // namespace qv
