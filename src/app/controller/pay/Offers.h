// What all offers for real money have in common: their price on a button, and periods that begin anew.
#pragma once

#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class qvButton;

// Seconds left of a period that had `left` of them and lasts `whole`, after so many more have passed.
int periodLeft(double left, double whole, double passed);

// "￥6" above "购 买". `list`: the view that the button scrolls in.
qvButton* addBuyButton(Node& parent, Vec2 middle, const Value& price, Callback<> pressed, Node* list = nullptr);

}  // namespace qv
