#pragma once

namespace qv {

void registerLibraryScreens();

}  // namespace qv
