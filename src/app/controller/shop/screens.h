#pragma once

namespace qv {

void registerShopScreens();

}  // namespace qv
