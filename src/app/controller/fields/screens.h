#pragma once

namespace qv {

void registerFieldScreens();

}  // namespace qv
