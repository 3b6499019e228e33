// The buttons of work screens are the server's: it names them, colours them and says what a press asks for.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Geometry.h"

namespace qv {

class BaseCtrl;
class Node;
class qvButton;

// `record`: {type, name, url, parm …}; `pressed` runs for a press. Types: 1 main, 2 quiet, others words alone.
qvButton* addServerButton(Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed,
                          Node* boxNode = nullptr);

}  // namespace qv
