#pragma once

namespace qv {

void registerAwardScreens();  // the small windows about awards

}  // namespace qv
