#pragma once

namespace qv {

void registerEquipScreens();

}  // namespace qv
