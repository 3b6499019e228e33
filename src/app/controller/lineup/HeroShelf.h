// The player's heroes in a row below a formation. One is lifted out upwards and carried to where he shall stand, while
// the row itself scrolls sideways. Whatever ends the carrying early puts him back.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Touch.h"
#include "kit/list/List.h"

namespace qv {

class HeroShelf : public Node {
public:
    HeroShelf();

    void show(const Value& heroes);  // those with `active` 1 stand somewhere already
    void refresh() { list_->refresh(); }
    void holdStill(bool still) { still_ = still, list_->setDragging(!still); }  // nobody scrolls away from the tutorial
    Node* bring(const Value& cid);  // into sight; null: he is not here, or not free

    std::function<void(Vec2 screen)> carried{};
    std::function<void(Vec2 screen, const Value& hero)> dropped{};
    std::function<void()> putBack{};

    void onExit() override;

private:
    void fill(Node& cell, const Value& hero) const;
    bool began(const Touch&);
    void moved(const Touch&);

    Value heroes_ = Value::list();
    Value held_;  // absent: no finger is on a hero
    int finger_ = 0;
    Weak<Node> card_;         // his, in the row
    Vec2 place_;              // where it was
    Node* risen_ = nullptr;   // the card, once it has left the row
    Node* figure_ = nullptr;  // he himself, at the finger
    List* list_;
    bool still_ = false;
};

}  // namespace qv
