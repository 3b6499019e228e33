// A story before or after a battle: who speaks stands at the left or right, his words run in a box along the lower
// edge, and every tap goes on. The owner takes the view away when it has ended.
//     story_ = add<StoryView>(SCRIPT_DATA["script1"], [this] { story_->remove(); startFight(); });
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;

class StoryView : public Node {
public:
    StoryView(Value script, std::function<void()> ended);

private:
    struct Side {
        float point = 0;  // share of the width that the speaker stands at: 0 or 1
        Label* name = nullptr;
        Node* figure = nullptr;
        Value ico{};
    };

    void addBox();
    Label* addName(const Side&);
    void startTalk();
    void setRole(Side&, const Value& role);

    Value script_;
    std::function<void()> ended_;
    std::size_t next_ = 0;
    Node *box_ = nullptr, *text_ = nullptr, *marker_ = nullptr;
    Side left_{.point = 0}, right_{.point = 1};
};

}  // namespace qv
