#pragma once

namespace qv {

void registerActivityScreens();

}  // namespace qv
