// Neutral soldiers join the player's army, for what he owns: how many of them?
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class CostTable;
class CountPicker;
class Label;

class RecruitMiddleArmy : public PopCtrl {
public:
    explicit RecruitMiddleArmy(Value data);  // who waits, and what he costs

private:
    void initRecruitArmyView();
    void addCount(Node& view);
    void setCount(int);
    void createMoneyBar();
    void recruit();
    void bought(const Value& purchase);

    Value soldierData_;
    Node* content_;
    Node *view_ = nullptr, *moneyBar_node_ = nullptr;
    CostTable* costs_ = nullptr;
    CountPicker* picker_ = nullptr;
    Label* count_ = nullptr;
};

}  // namespace qv
