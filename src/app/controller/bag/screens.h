#pragma once

namespace qv {

void registerBagScreens();

}  // namespace qv
