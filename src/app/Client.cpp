#include "app/Client.h"

#include "base/Settings.h"
#include "app/mitlib/init.h"
#include "app/screens.h"
#include "base/Loop.h"
#include "engine/Stage.h"

namespace qv {

Client::Client(Settings chosen) : login_(std::make_unique<LoginState>()) {
    useSettings(std::move(chosen));
    registerScreens();
}

Client::~Client() = default;

void Client::start() { gqvSceneManager().replaceSceneWithName("WelcomeScene", {}, {.noNotification = true}); }

void Client::advance(double seconds) {
    Loop& loop = Loop::get();
    loop.runPosted();
    loop.timers.advance(seconds);
    Stage::get().advance(seconds);
    if (leaving_) {
        leaving_ = false;
        login_.reset();
        Stage::get().bury();
        login_ = std::make_unique<LoginState>();
        gqvSceneManager().replaceSceneWithName("WelcomeScene", {},
                                               {.noNotification = true, .delayCallback = std::move(onLoginPage_)});
    }
    gqvSceneManager().carryOut();
}

void Client::logout(std::function<void()> onLoginPage) {
    leaving_ = true;
    onLoginPage_ = std::move(onLoginPage);
}

void logoutGame(std::function<void()> onLoginPage) { Client::get().logout(std::move(onLoginPage)); }

}  // namespace qv
