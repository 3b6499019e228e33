#pragma once

namespace qv {

void registerCityScreens();

}  // namespace qv
