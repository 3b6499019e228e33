#pragma once

namespace qv {

void registerCouncilScreens();

}  // namespace qv
