#include "kit/Place.h"

namespace qv {

void placeNode(Node& parent, std::unique_ptr<Node> part, Vec2 at, Vec2 point) {
    part->setAnchor(point);
    part->setPosition(at);
    parent.add(std::move(part));
}

}  // namespace qv
