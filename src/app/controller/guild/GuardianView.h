// One of the guild's guardians: what his emblem gives at each of its levels, and how it is raised.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

void addGuardian(Node& parent, Vec2 middle, const Value& kind);  // his emblem with his name below

class GuardianView : public Node {
public:
    GuardianView(const Value& detail, std::function<void(const Value& button)> pressed);

private:
    void addEmblem(Node& panel, const Value& info, std::function<void(const Value& button)> pressed);
    void addLevels(Node& panel, const Value& levels);
};

}  // namespace qv
