// The running game: what happens in one frame, the present login, and the change to the next one.
// Whoever makes it has made the services before: Loop, Files, Store, Net, Sound, Stage.
#pragma once

#include <functional>
#include <memory>

#include "app/manager/LoginState.h"
#include "base/Settings.h"
#include "base/Single.h"

namespace qv {

class Client : public Single<Client> {
public:
    explicit Client(Settings);
    ~Client();

    void start();                                    // opens the first scene
    void advance(double seconds);                    // all of a frame but touches and drawing
    void logout(std::function<void()> onLoginPage);  // between two frames

    void quit() { running_ = false; }
    bool running() const { return running_; }

private:
    std::unique_ptr<LoginState> login_;
    bool running_ = true, leaving_ = false;
    std::function<void()> onLoginPage_;
};

}  // namespace qv
