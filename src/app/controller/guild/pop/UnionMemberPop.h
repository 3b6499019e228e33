// One member's card, with what the server lets the player do with him.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UnionMemberPop : public PopCtrl {
public:
    // `actions`: what the member's `button` names. `changed` gets the members as they are after one of them.
    UnionMemberPop(const Value& member, const Value& actions, std::function<void(const Value& members)> changed);

private:
    void addMember(Node& content);
    void addActions(Node& box, const Value& actions);
    void press(const Value& action);

    Value member_;
    std::function<void(const Value&)> changed_;
};

}  // namespace qv
