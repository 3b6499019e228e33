// Somebody who plays: the real client against the practice server in one process. Touches and keys go the way they go
// in the game, and time passes only when the player waits. Whatever he cannot find on the screen ends the journey with
// a message that tells what there is.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Clock.h"
#include "engine/Engine.h"

namespace qv {

class Client;
class DirectNet;
class Server;

class Player {
public:
    enum class At {
        FirstStart,  // the login page of a new device
        City,        // in the home city of a new lord
        EmptyScene,  // logged in as a new lord, without any screen
    };
    struct Options {
        At at = At::City;
        Show show = Show::Nothing;
        int width = 1136, height = 640;  // of his screen
        bool tutorial = false;           // a new lord, taken by the hand; else one who has settled in
        bool undead = false;
        std::string art{};   // the client's resources; empty: one-colour pictures of the right size
        std::string home{};  // what the device keeps; empty: a new folder, gone with the player
        std::function<void(Player&, Vec2)> beforeTap{};  // hears of each tap
    };

    Player() : Player(Options{}) {}
    explicit Player(At at) : Player(Options{.at = at}) {}
    explicit Player(Options);
    ~Player();

    // Texts are matched without their blanks, by a part if none is the whole; pictures by a part of their names.
    // The n-th counts as one reads: from the top, from the left. What a pop-up covers cannot be tapped.
    // He then looks at what comes of it: until no answer is under way, except those that are late on purpose, and all
    // that was opened stands there.
    void tap(std::string_view textOrPicture, int nth = 1);
    void tap(Vec2 screen);
    void drag(Vec2 from, Vec2 to, double seconds = 0.3);
    void type(std::string_view text);                            // into the field that is being edited
    void fillIn(std::string_view field, std::string_view text);  // in place of what stands there
    void press(EditKey);
    void back();  // the device's back key
    void wait(double seconds);

    bool sees(std::string_view textOrPicture) const;
    bool waitFor(std::string_view textOrPicture, double seconds = 10);  // true as soon as it is there
    std::string screen() const;                                         // all texts that can be read now
    void picture(const std::string& file);                              // saves what is drawn
    void draw(double seconds);                                          // waits before a display; to be measured

    void restart();  // ends the client and starts it again on the same device, with its look for updates

    // The way in, from the login form on.
    void registerAccount(std::string_view username = "ranger", std::string_view password = "secret");
    void createLord(std::string_view nickname = "云中客");
    void comeBack();  // restarts and logs in as before

    Server& server();
    DirectNet& net();
    Client& client();

private:
    struct World;
    struct Device;

    void frame(double seconds);
    bool curtainFalls() const;
    void look();         // until the next scene stands there
    void look(Vec2 at);  // and until what has just appeared here takes touches
    void seeAnswer();
    void enterEmptyScene();

    std::string fault_;  // of a callback of the client
    std::unique_ptr<World> world_;
    std::unique_ptr<Device> device_;
};

}  // namespace qv
