#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view room_do_share = "/room/do_share";
inline constexpr std::string_view room_report_info = "/room/report_info";
inline constexpr std::string_view room_zhanxing_info = "/room/zhanxing_info";

}  // namespace qv::serverApi
