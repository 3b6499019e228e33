// Nine cards to which the wheel has led: the player turns one after another, pays for each, and may stop when he likes.
// What lies under them and when it is over the server knows.
#pragma once

#include <vector>

#include "app/controller/luck/FortunePage.h"

namespace qv {

class TarotCard;
class qvButton;

class LuckyDrawPageCtrl : public FortunePage {
public:
    explicit LuckyDrawPageCtrl(const Value& game);
    void askAnew() override;

private:
    void createRightNode(const Value& game, int turned = 0);  // the card that has just been turned, from 1 on
    void addButtons(const Value& buttons);
    static void showButton(qvButton&, const Value& record);
    void turn(int pos);
    void turned(int pos, const Value& game);
    void press(const Value& record);
    void restart(const Value& game);
    void endGame();

    Node *table_ = nullptr, *frame_ = nullptr;
    std::vector<TarotCard*> cards_;
    std::vector<qvButton*> buttons_;
};

}  // namespace qv
