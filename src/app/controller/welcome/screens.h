#pragma once

namespace qv {

void registerWelcomeScreens();  // login, choice of a server, a new lord

}  // namespace qv
