// What everything that gives awards is made of.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

std::unique_ptr<Node> turningLight(float degrees = 270);  // rays behind a prize, which turn so far in two seconds

// A blue band between two golden hems, across the whole screen.
std::unique_ptr<Node> hemmedBand();

// A thing that is given, 94 × 148: its name, its face, and how many; of a hero how able he is.
std::unique_ptr<Node> awardItem(const Value& award);

}  // namespace qv
