// What developers see of the long connection: its last hundred packets.
#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <string_view>

namespace qv::devSys {

inline constexpr int ISDEV_VALUE = 0;  // sent with the request for the server list
inline constexpr std::size_t socketDataArrayMaxNum = 100;

// Direction 1 is sent, 2 received. Callers mask tokens and passwords.
void addSocketData(std::string_view text, int direction, std::int64_t wallMs);
const std::deque<std::string>& getSocketDataArray();  // oldest first
void clearSocketData();

}  // namespace qv::devSys
