// Opens a web page outside the game, in the user's own browser.
#pragma once

#include <string>
#include <string_view>

namespace qv {

bool mayOpen(std::string_view address);  // http, https and the phones' store addresses; nothing else

// False when the address may not be opened or the system has nothing to open it with.
bool openURL(const std::string& address);

}  // namespace qv
