// A line at the left edge of the world map: what the player is asked to do out there, and his award once he has.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

class WorldTaskView : public Node {
public:
    WorldTaskView();
    void createTaskView();

private:
    void pointAtButton(const Value& task);

    qvButton* btn_ = nullptr;
    Weak<Node> pointer_;
};

}  // namespace qv
