// What stands around a formation on every screen that shows one.
#pragma once

#include <memory>

#include "engine/DigitLabel.h"

namespace qv {

std::unique_ptr<Node> formationGround(Size);  // meadow and sky, cut to this size

// Shows without end how something is dragged. Of each half second of rest it takes some before it sets out.
std::unique_ptr<Node> createGlidingHand(Vec2 from, Vec2 to, double before = 0.25);

// How strong the team is.
class AttackPlate : public Node {
public:
    AttackPlate();
    void show(double attack);

private:
    DigitLabel* digits_;
};

}  // namespace qv
