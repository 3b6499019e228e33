// The running game: the present login and the change to the next one. Whoever makes it has made the services before:
// Engine, Store, Net, Sound. Each frame is the engine's; betweenFrames() follows it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/LoginState.h"
#include "base/Settings.h"
#include "base/Single.h"
#include "native/NativeBridge.h"
#include "native/SecretStore.h"

namespace qv {

class Client : public Single<Client> {
public:
    explicit Client(Settings, SecretStore::Keyring = SecretStore::Keyring::System);
    ~Client();

    void start();                                    // opens the first scene
    void betweenFrames();                            // carries out a logout or a change of scene
    void logout(std::function<void()> onLoginPage);  // notes the wish, once
    void loginPageStands();                          // the logout is over

    void quit() { running_ = false; }
    bool running() const { return running_; }

private:
    NativeBridge native_;
    SecretStore secrets_;
    std::unique_ptr<LoginState> login_;
    bool running_ = true;
    bool leaves_ = false;  // after this frame
    bool away_ = false;    // from the wish to log out until the login page stands
    std::function<void()> onLoginPage_;
};

// Where files are looked up, for the engine's options. What was downloaded into the app's own folder hides the files
// of the same name that came with the game.
std::vector<std::string> searchFolders(const std::string& resources, const std::string& home);

}  // namespace qv
