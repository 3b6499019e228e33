// A lord's city, which covers the four cells around its corner: the picture by people and level, the lord's name in the
// colour of how he stands to the player, and the flames, shields and lights of its timed states.
#pragma once

#include "app/world/tile/TiledBase.h"

namespace qv {

class Label;

class TiledAvator : public TiledBase {
public:
    TiledAvator(const Value& cell, Node* badges);
    void showAction(std::function<void()> done) override;

private:
    void addNamePlate();
    void placeNamePlate();
    void update() override;

    Node* frame_ = nullptr;
    Label* name_ = nullptr;
};

}  // namespace qv
