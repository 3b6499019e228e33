// The buttons of work screens are the server's: it names them, colours them and says what a press asks for.
#pragma once

#include <cstdint>
#include <functional>

#include "base/Value.h"
#include "engine/Geometry.h"

namespace qv {

class Node;
class qvButton;
enum class Look : std::uint8_t;

Look lookOf(const Value& type);  // see buttonLook

// `record`: {type, name, url, parm …}; `pressed` runs for a press. Unknown types are words alone.
qvButton* addServerButton(
    Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed, Node* boxNode = nullptr);

}  // namespace qv
