#pragma once

namespace qv {

void registerForgeScreens();

}  // namespace qv
