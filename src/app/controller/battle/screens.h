#pragma once

namespace qv {

void registerBattleScreens();

}  // namespace qv
