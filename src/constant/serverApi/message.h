/*
 * Names the request paths under /message, keeping the group as a prefix throughout.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

// The prefix is needed here: delete alone is a C++ keyword and cannot name a constant.
inline constexpr std::string_view message_delete = "/message/delete";
inline constexpr std::string_view message_do_delete_all_read_message = "/message/do_delete_all_read_message";
inline constexpr std::string_view message_do_get_all_message_award = "/message/do_get_all_message_award";
inline constexpr std::string_view message_index = "/message/index";
inline constexpr std::string_view message_message_info = "/message/message_info";
inline constexpr std::string_view message_sendmsg = "/message/sendmsg";

}  // namespace qv::serverApi
