#pragma once

namespace qv {

void registerAltarScreens();

}  // namespace qv
