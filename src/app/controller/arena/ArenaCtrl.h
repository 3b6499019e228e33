// The arena: five rivals to challenge, how the player stands among all, and the ways to rankings, shop and team. After
// a lost fight he has to rest, or pays.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class Label;

class ArenaCtrl : public PageCtrl {
public:
    ArenaCtrl();
    void askAnew() override;

private:
    void createView(const Value& data);
    void addRival(const Value& rival, float left);
    void addRivalFigure(Node& card, const Value& rival);
    void addHeader(const Value& arena);
    void addStanding(const Value& arena);
    void addWays();
    void addRefresh(const Value& price);
    void addCooldown(double seconds);

    void showTimes(const Value& data);
    void challenge(const Value& rival);
    void removeTime();

    Node* view_ = nullptr;  // all that an answer has brought
    Weak<Node> cooldown_;
    Label* times_ = nullptr;
    Node* more_ = nullptr;  // buys another one
};

}  // namespace qv
