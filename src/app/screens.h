// Every feature's screens, registered by name.
#pragma once

namespace qv {

void registerScreens();

}  // namespace qv
