// A fight that concerns the guild, with the time until its next step: a duel of two armies, or many who gather against
// a place.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

struct WarInfoActions {
    Callback<const Value& /*war*/> details{}, act{};  // of a rally
    Node* boxNode = nullptr;                          // the list in which the row scrolls
};

class WarInfoCell : public Node {
public:
    static float heightOf(const Value& war);

    WarInfoCell(float width, const Value& war, WarInfoActions = {});

private:
    void addHead();
    void createDuel();
    void createRally();
    void addRival(const Value& side, bool left);
    void addTarget(const Value& place, float width);
    void addSide(Node& box, const Value& side, float middle, bool isFramed);
    void addTime(Vec2 middle, float width);

    Value war_;
    WarInfoActions actions_;
    Node* content_;
};

}  // namespace qv
