// What a battle hands to whoever draws its great attacks, missiles and falls: every event at its moment. The field
// tells where things belong: on the grass, among the armies, in the air, or on one of the figures.
#pragma once

#include <memory>

#include "battle/Event.h"

namespace qv {

class BattleField;

class FieldEffects {
public:
    virtual ~FieldEffects() = default;
    virtual void show(const fight::Event&) = 0;  // figures stand where BattleSim::units() says
};

std::unique_ptr<FieldEffects> makeFieldEffects(BattleField&);  // null: the battle is shown without them

}  // namespace qv
