#include "app/controller/battle/FieldEffects.h"

namespace qv {

std::unique_ptr<FieldEffects> makeFieldEffects(BattleField&) { return nullptr; }

}  // namespace qv
