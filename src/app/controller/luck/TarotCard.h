// A card on the fortune-teller's table: its back with the price of turning it, or the prize that lay under it.
#pragma once

#include <string>

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class Label;
class Sprite;

std::string diceText(const Value& number);  // "免费" for none

class TarotCard : public Node {
public:
    static constexpr Size kSize{138, 130};

    // `card`: the prize when it lies open, and the `state`, 0 while it can be turned.
    TarotCard(const Value& card, const Value& price, Callback<> touched);

    void turnUp();                                            // shows how the prize came to light
    void gather(Vec2 middle, Vec2 home, const Value& price);  // to the middle, and back to its place face down

private:
    void showSide(bool up);

    bool canTurn_;
    Sprite* side_;
    Node *prize_ = nullptr, *cost_;  // none under a card that nobody has turned
    Label* number_;
};

}  // namespace qv
