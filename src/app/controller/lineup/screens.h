#pragma once

namespace qv {

void registerLineupScreens();

}  // namespace qv
