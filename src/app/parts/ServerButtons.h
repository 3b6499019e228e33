// The buttons of work screens are the server's: it names them, colours them and says what a press asks for.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "base/Value.h"
#include "engine/Geometry.h"

namespace qv {

class Node;
class qvButton;
enum class Look : std::uint8_t;

std::optional<Look> lookOf(const Value& type);  // see buttonLook; unknown ones have none

// `record`: {type, name, url, parm …}; `pressed` runs for a press. Without a look it is words alone.
qvButton* addServerButton(
    Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed, Node* boxNode = nullptr);

}  // namespace qv
