// The buttons of work screens are the server's: it names them, colours them and says what a press asks for.
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"
#include "engine/Geometry.h"

namespace qv {

class BaseCtrl;
class Node;
class qvButton;

std::string yellowButtonImage(const Value& type);  // 1 and 2; empty for others

// `record`: {type, name, url, parm …}; `pressed` runs for a press.
qvButton* addServerButton(Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed,
                          Node* boxNode = nullptr);

}  // namespace qv
