// How the client proves to the servers that a request is its own. The salts are settings and stand in no source.
#pragma once

#include <string>
#include <string_view>

namespace qv::qvfunction {

std::string getAKWithPuid(std::string_view path, std::string_view token);  // of a request to a game server
std::string getScWithPuid(std::string_view puid);                          // of this device, at login

}  // namespace qv::qvfunction
