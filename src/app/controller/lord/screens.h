#pragma once

namespace qv {

void registerLordScreens();

}  // namespace qv
