// The ways out of a login and of the game. They note the wish; the client carries it out between two frames.
#pragma once

#include <functional>

namespace qv {

// The screens are freed, a new login state takes the old one's place, and the first scene starts again; `onLoginPage`
// runs when the login page stands.
void logoutGame(std::function<void()> onLoginPage = {});
void loginPageStands();  // the logout is over

void quitGame();

}  // namespace qv
