#pragma once

namespace qv {

void registerHuntScreens();

}  // namespace qv
