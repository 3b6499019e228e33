// What the land is good for, as a little film: a cart drives to a field, loads, and brings the harvest home.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class TiledBase;

class WorldGuideAni : public Node {
public:
    explicit WorldGuideAni(const Value& city);  // the player's, as the map has it

private:
    Node* addTrack();
    void addCart(const Value& look, TiledBase& field, const Value& record, Node& track);
};

}  // namespace qv
