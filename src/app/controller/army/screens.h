#pragma once

namespace qv {

void registerArmyScreens();

}  // namespace qv
