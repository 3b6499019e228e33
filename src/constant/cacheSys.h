// Keys of the per-account store: cached server tables with their versions, and the last server chosen.
#pragma once

#include <string_view>

namespace qv::cacheSys {

inline constexpr std::string_view KEY_STAGE_DATA_TEXT = "text_stage_data_text";
inline constexpr std::string_view KEY_STAGE_NORMAL_VERSION = "key_stage_normal_version";
inline constexpr std::string_view KEY_STAGE_NORMAL_TEXT = "text_stage_normal_text";
inline constexpr std::string_view KEY_STAGE_COPY_VERSION = "key_stage_copy_version";
inline constexpr std::string_view KEY_STAGE_COPY_TEXT = "text_stage_copy_text";
inline constexpr std::string_view KEY_CARD_STONE_VERSION = "key_card_stone_version";
inline constexpr std::string_view KEY_CARD_STONE_TEXT = "text_card_stone_text";
inline constexpr std::string_view KEY_LAST_SERVER = "key_last_server";

}  // namespace qv::cacheSys
