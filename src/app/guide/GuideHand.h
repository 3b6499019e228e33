// The hand that points at a button. It lies, as the words beside it do, where it hides least of what can be read and
// pressed.
#pragma once

#include <memory>
#include <vector>

#include "engine/Geometry.h"

namespace qv {

class Node;

enum class HandSide { UpperRight, UpperLeft, LowerLeft, LowerRight };  // of its fingertip

std::unique_ptr<Node> newHand(HandSide = HandSide::UpperRight);
Rect handArea(Vec2 fingertip, HandSide);
HandSide clearestSide(Vec2 fingertip, HandSide usual = HandSide::UpperRight);

std::vector<Rect> signsInSight();  // texts and buttons of the top screen
// Of these places the one that hides least of what is kept clear, and of itself; the earlier the better.
Rect clearest(const std::vector<Rect>& places, const std::vector<Rect>& kept);

}  // namespace qv
