// One star more for a hero: what it changes, what it costs, and which other hero goes for it.
#pragma once

#include "app/controller/hero/HeroTab.h"

namespace qv {

class AttributeBox;
class FaceButton;

class StarTab : public HeroTab {
public:
    using HeroTab::HeroTab;

    void show(const Value& data) override;

private:
    void drawTab(const Value& data);
    void addChange(const Value& now, const Value& next);
    void addMessage(const Value& data);
    void addMaterials(const Value& card, const Value& needed);
    void chooseHero(const Value& card, FaceButton& place);
    void takeHero(const Value& hero, FaceButton& place);
    void addCost(const Value& card, const Value& money);

    AttributeBox* attributes_ = nullptr;
    Value companion_;  // the hero who goes: his `bid`
    Weak<Node> companionFace_;
};

}  // namespace qv
