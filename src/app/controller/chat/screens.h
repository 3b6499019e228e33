#pragma once

namespace qv {

void registerChatScreens();

}  // namespace qv
