// A row of the player's marches: who marches, what he does and how long still, and the button that the server offers.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;
class Progress;

struct WorldQueueActions {
    std::function<void(const Value& march)> tapped{};
    std::function<void(const Value& event, const Value& march)> pressed{};  // the button's template
};

class WorldQueueCell : public Node {
public:
    WorldQueueCell(Size, WorldQueueActions);
    void setData(const Value& march);

private:
    void downTime();
    void setRightButttonState();

    WorldQueueActions actions_;
    Value queue_;
    Progress* bar_;
    Label* text_;
    Node *face_ = nullptr, *rightbt_ = nullptr;
};

}  // namespace qv
