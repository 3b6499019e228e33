// A player without any aim: he touches whatever there is, twice and with two fingers, types, goes back and waits, while
// answers come late, never, refused or broken, others send messages, and connections end. The same seed does the same.
#pragma once

#include <cstdint>
#include <string>

#include "base/Random.h"
#include "play/Player.h"

namespace qv {

class Mischief {
public:
    Mischief(Player& player, std::uint64_t seed) : player_(player), random_(seed) {}

    void play(int steps);  // throws what a callback of the client throws, with the steps that led there
    bool findsAWayOn();    // with a good network: whether he can come to the city, and leave it

    const std::string& steps() const { return steps_; }  // the last ones
    static std::string place();                          // scene and top screen

private:
    void step();
    void trouble();
    void touch();
    Vec2 anywhere();
    Vec2 something();
    int below(int n) { return random_.randNumber(n); }
    void did(std::string what);

    Player& player_;
    Random random_;
    std::string steps_;
};

}  // namespace qv
