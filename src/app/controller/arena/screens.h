#pragma once

namespace qv {

void registerArenaScreens();

}  // namespace qv
