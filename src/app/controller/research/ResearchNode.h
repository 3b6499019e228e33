// One research on its map: picture, name and level, whether it is open, and the time while it is being worked on.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;
class Sprite;
class qvButton;

class ResearchNode : public Node {
public:
    static constexpr float kSide = 128;

    ResearchNode(const Value& record, Node* boxNode, std::function<void()> tapped);

    const Value& record() const { return record_; }
    qvButton* button() const { return button_; }
    void show(const Value& record);
    void celebrate();  // a level has been reached
    void onEnter() override { refreshWork(); }

private:
    void refreshWork();

    Value record_;
    qvButton* button_;
    Node *content_ = nullptr, *plate_;
    Label* time_;
    Weak<Sprite> working_;
};

}  // namespace qv
