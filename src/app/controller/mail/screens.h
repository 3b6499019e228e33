#pragma once

namespace qv {

void registerMailScreens();

}  // namespace qv
