#pragma once

namespace qv {

void registerPayScreens();

}  // namespace qv
