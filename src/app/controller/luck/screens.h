#pragma once

namespace qv {

void registerLuckScreens();

}  // namespace qv
