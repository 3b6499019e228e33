// Experience for a hero: the player chooses potions and sees at once what they will make of him.
#pragma once

#include "app/controller/hero/HeroTab.h"
#include "app/controller/hero/Levels.h"

namespace qv {

class AttributeBox;
class CostLine;
class FaceButton;
class Label;
class Progress;
class qvButton;

class LevelTab : public HeroTab {
public:
    using HeroTab::HeroTab;

    void show(const Value& data) override;
    Node* getTaskButton(int step, const Value& task) override;

private:
    void drawTab(const Value& data);
    void addHead();
    void addCells();
    void addCell(Node& panel, std::size_t kind, Vec2 middle);
    void addFoot();
    void take(std::size_t kind);
    void giveBack(std::size_t kind);
    void setCount(std::size_t kind, int count);
    void showGrowth();
    void chooseAll();
    void upgrade();
    void requestHeroUpgrade();

    struct Cell {
        FaceButton* face = nullptr;
        qvButton* minus = nullptr;
    };
    Value data_;
    Levels levels_{Value()};
    std::vector<int> counts_;  // chosen, one for each kind
    std::vector<Cell> cells_;
    AttributeBox* attributes_ = nullptr;
    Label *level_ = nullptr, *gain_ = nullptr, *experience_ = nullptr;
    Progress* bar_ = nullptr;
    CostLine* cost_ = nullptr;
    qvButton *autoBtn_ = nullptr, *upgradeBtn_ = nullptr;
};

}  // namespace qv
