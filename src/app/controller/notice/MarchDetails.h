// What is known about a march, section below section: strengths, armies, and who has joined it.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

std::unique_ptr<Node> createMarchDetails(const Value& sections, float width);

}  // namespace qv
