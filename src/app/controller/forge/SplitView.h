// What is to be broken up, up to four at once, or the one that is to begin anew: above pedestals, each with its name.
#pragma once

#include <string_view>
#include <vector>

#include "app/server/qvHttpRequestManager.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;
class qvButton;

struct SplitMode {
    const char* title;  // of the tab, and of the choice
    int kind;           // of a record's `type`: heroes or equipment
    bool reborn;
    const char* missing;  // said when nothing has been chosen
};

class SplitView : public Node {
public:
    explicit SplitView(const SplitMode&);

private:
    void addPedestal(Vec2 foot);
    void addSplitButtons();
    void addRebornButtons();
    void openChoice();
    void proposeChoice();
    void take(const Value& chosen);
    void addChosen(const Value& thing, Vec2 foot);
    void submit();

    const SplitMode& mode_;
    std::vector<Vec2> feet_;  // the middles of the pedestals
    Value chosen_ = Value::list(), price_;
    Node* shown_ = nullptr;  // the chosen ones; anew with each choice
    Label *cost_ = nullptr, *count_ = nullptr;
};

}  // namespace qv
