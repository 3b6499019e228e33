// What the land is good for, as a little film: a cart drives to a field, loads, and brings the harvest home.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class WorldGuideAni : public Node {
public:
    explicit WorldGuideAni(const Value& city);  // the player's, as the map has it

private:
    void addTrack();
    void addCart(const Value& race);
};

}  // namespace qv
