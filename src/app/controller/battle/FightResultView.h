// What came of a battle: won with its stars, experience and spoils, or lost with ways to grow stronger.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class FightResultView : public Node {
public:
    // The data of the report's answer; `risen` is called when the bar of experience has reached a new level.
    FightResultView(const Value& data, bool swept, std::function<void()> risen);

private:
    void addTitle(bool won, bool swept, float lower);
    void addStars(bool won);
    void addWon(float higher);
    void addLevel(Node& frame, float y);
    void addAwards(Node& frame);
    void addArenaAwards(Node& frame, float top, float gap);
    void addLost();

    Value data_;
    std::function<void()> risen_;
};

}  // namespace qv
