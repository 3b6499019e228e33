// The lord's deeds in numbers, by chapters.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

std::unique_ptr<Node> chronicleView(Size, const Value& chapters);

}  // namespace qv
