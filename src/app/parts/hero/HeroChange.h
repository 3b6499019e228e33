// Whatever the server confirms about one of the player's heroes is told to all screens that hold heroes, covered or
// not. They hear eventSys::NAME_CARDDATA with `CARDDATA`, the hero's new card, and `EXTDATA`, these details.
#pragma once

#include "base/Value.h"

namespace qv {

// Without a card only the details count. These are, all of them optional: `data`, the answer's own data, whose
// `stuff_bid` lists heroes that were used up; `tab`, the training tab that asked; `up_msgs`, what each strengthened
// piece of equipment has to tell; `keepEquipSuitView`, the piece of equipment that is looked at stays open.
void announceHero(const Value& card, const Value& details = {});

}  // namespace qv
