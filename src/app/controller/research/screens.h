#pragma once

namespace qv {

void registerResearchScreens();

}  // namespace qv
