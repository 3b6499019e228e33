// A hero's aptitudes: free points are spread over them, with a look at what they bring before the player confirms, and
// training wins more points.
#pragma once

#include "app/controller/hero/HeroTab.h"

namespace qv {

class AptitudeRow;
class AttributeBox;
class Label;

class AptitudeTab : public HeroTab {
public:
    using HeroTab::HeroTab;

    void show(const Value& data) override;

private:
    void drawTab(const Value& data);
    void addHead(const Value& data);
    void addTraining(const Value& data);
    void addChoice();
    bool spread(AptitudeRow& row, int points);
    void showSpread(bool toConfirm);  // as the row says that was touched last
    void takeBack();
    void confirm();

    int remain_ = 0, spread_ = 0;  // free points, and those of them that wait to be confirmed
    std::vector<AptitudeRow*> rows_;
    AttributeBox* attributes_ = nullptr;
    Label* free_ = nullptr;
    Node* choice_ = nullptr;  // covers the training while points wait to be confirmed
};

}  // namespace qv
