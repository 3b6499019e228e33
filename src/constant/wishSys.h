// Parameters by which client and server tell that two requests are the same wish of the player.
#pragma once

namespace qv::wishSys {

inline constexpr const char* kSure = "sure";           // he has answered the question that the server put before it
inline constexpr const char* kAgain = "_again";        // the signature of its first try, whose answer was lost
inline constexpr const char* kMoment = "client_time";  // another one is the same wish

}  // namespace qv::wishSys
