#pragma once

namespace qv {

void registerHeroScreens();

}  // namespace qv
