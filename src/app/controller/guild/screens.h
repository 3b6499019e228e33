#pragma once

namespace qv {

void registerGuildScreens();

}  // namespace qv
