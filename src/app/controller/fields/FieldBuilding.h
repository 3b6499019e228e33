// A farm, mill or mine on its plot: it looks as large as its level, people work there, and what is built shows its
// time.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class LevelBadge;
class qvButton;

class FieldBuilding : public Node {
public:
    FieldBuilding(const Value& record, const std::string& plot, Node* boxNode, std::function<void()> tapped);

    const Value& record() const { return record_; }
    qvButton* button() const { return button_; }
    void show(const Value& record);
    void celebrate();  // a level has been reached

private:
    void addLife();

    Value record_;
    qvButton* button_;
    LevelBadge* badge_;
};

}  // namespace qv
