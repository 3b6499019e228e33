// The treasure hunt: dice lead along the boards of the day. At the left stand the prizes of all of them, at the right
// lie the dice.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class HuntBoard;
class Label;
class List;
class Sprite;
class qvButton;

class FindBoxCtrl : public PageCtrl {
public:
    FindBoxCtrl();
    void askAnew() override;

private:
    void createLeftView(const Value& data);
    void fillPrize(Node& cell, std::size_t row);
    void showStage();  // in the list
    void createRightData(const Value& data);
    void addDicePanel(const Value& data);

    void throwDice(const Value& day);
    void showCost(const Value& price);
    void roll(int number, std::function<void()> lies);
    void arrived(const Value& data);
    void upDataContentView(const Value& next);

    Value prizes_ = Value::list();
    std::size_t stage_ = 0;  // where the player is, from 1 on; one more than there are when the day is done
    Node* left_ = nullptr;
    List* list_ = nullptr;
    Node* content_ = nullptr;  // the board and its dice, anew for each stage
    HuntBoard* board_ = nullptr;
    qvButton* throw_ = nullptr;
    Sprite* dice_ = nullptr;
    Label* times_ = nullptr;
};

}  // namespace qv
