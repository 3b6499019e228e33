#pragma once

namespace qv {

void registerWallScreens();

}  // namespace qv
