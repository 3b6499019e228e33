#pragma once

namespace qv {

void registerTestScreens();  // those for developers: nothing leads to them unless the settings say so

}  // namespace qv
