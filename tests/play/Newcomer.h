// Somebody who has never seen the game: he taps where the hand points, taps on where a story is told or an award shown,
// and else presses the button of his task. Whoever follows him sees what a new player sees.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <utility>

#include "play/Player.h"

namespace qv {

void followHand(Player&, int touches);  // taps where it points

class Newcomer {
public:
    enum class Defeat { Shrugs, Learns };  // whether he does what he is told after a lost battle
    explicit Newcomer(Player& player, Defeat defeat = Defeat::Shrugs) : player_(player), defeat_(defeat) {}

    std::string goOn();  // does the next thing and tells what it was
    std::string lately() const;

private:
    std::string next();
    std::string heed();
    std::string useThePlace();
    std::string findHisWay();

    bool justDid(const std::string& step) const;
    std::string tap(Vec2 at, std::string what);
    std::string tapOn(std::string_view what, std::string how);
    std::string exchange();
    bool drag();

    Player& player_;
    Defeat defeat_;
    std::pair<int, int> counsel_{};  // cells
    bool triedMen_ = false, hunted_ = false;
    std::deque<std::string> steps_;
};

}  // namespace qv
