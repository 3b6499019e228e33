// The house of the stars, where wheel and cards stand: the fortune-teller at her table, what the game is about, and how
// many dice the player has to pay with.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class TitleAtt;

class FortunePage : public PageCtrl {
public:
    FortunePage(std::string name, const std::string& title, const std::string& about);

protected:
    void createDice(const Value& price);  // the record of the thing that pays
    void showDice(const Value& number);
    virtual void diceBought(double /*number*/) {}  // the player has so many now

private:
    void addTeller(const std::string& about);

    Value price_;
    TitleAtt* dice_ = nullptr;
};

}  // namespace qv
