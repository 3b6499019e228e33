// A client without window, files or server: an empty scene, to try managers and widgets on.
#pragma once

#include "app/LoginState.h"
#include "app/navigation/QVScene.h"
#include "base/Loop.h"
#include "engine/Sound.h"
#include "engine/Stage.h"
#include "engine/Store.h"

struct Game {
    qv::ManualClock clock;
    qv::Loop loop{clock};
    qv::Store store{""};
    qv::Silence sound;
    qv::Stage stage{{1136, 640}};
    qv::LoginState login;

    Game() { qv::gqvSceneManager().setCurScene(std::make_unique<qv::QVScene>("TestScene")); }

    qv::QVScene& scene() const { return *qv::gqvSceneManager().getCurScene(); }
    void wait(double seconds) {
        for (double left = seconds; left > 0; left -= 0.05) {
            clock.advance(0.05);
            loop.timers.advance(0.05);
            stage.advance(0.05);
        }
        stage.bury();
    }
    void tap(qv::Vec2 at) {  // by somebody who has seen what lies there
        while (!stage.hasSeen(at)) stage.advance(0.05);
        touch(at);
    }
    void touch(qv::Vec2 at) {
        stage.touchBegan(0, at);
        stage.touchEnded(0, at);
        stage.bury();
    }
};
