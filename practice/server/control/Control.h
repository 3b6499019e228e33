// Everything on demand, for trying the client out. In the game a command is typed as a gift code or a line of chat and
// begins with "/": "/show award". From outside it is a path below the server's address, and happens to the lord who
// asked last: curl localhost:8410/practice/show/award. "/help" lists all.
#pragma once

#include <string_view>

#include "practice/server/Server.h"

namespace qv {

inline bool isCommand(std::string_view typed) { return typed.starts_with('/'); }
Value obey(Call&, std::string_view typed);  // gives the reply's fields

}  // namespace qv
