// How long a line of the chat may be, as client and server count it.
#pragma once

#include <cstddef>
#include <string_view>

namespace qv::chatSys {

inline constexpr std::size_t kLongestLine = 30;       // signs as they are shown
std::size_t digitsOfPictures(std::string_view text);  // "#12" is one picture: these signs do not count

}  // namespace qv::chatSys
