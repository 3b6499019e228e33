// A lord's city, which covers the four cells around its corner: the picture by people and level, the lord's name in the
// colour of how he stands to the player, and the flames, shields and lights of its timed states.
#pragma once

#include "app/world/tile/TiledBase.h"

namespace qv {

class Label;
class Sprite;

class TiledAvator : public TiledBase {
public:
    TiledAvator(const Value& cell, Node* badges);
    void showAction(std::function<void()> done) override;

private:
    void addNamePlate();
    void placeNamePlate();
    void showLastState();
    void update() override;

    Label* name_ = nullptr;
    Weak<Sprite> effect_;
    int shown_ = 0;  // the state of that effect
};

}  // namespace qv
