// What this build is: the versions that every request reports, and where updates note theirs.
#pragma once

#include <string_view>

namespace qv::versionSys {

inline constexpr std::string_view ClientVersion = "1.1.1";
inline constexpr std::string_view ResVersion = "3";
inline constexpr std::string_view KEY_RESVERSION = "Key_ResVersion";
inline constexpr std::string_view KEY_CODEVERSION = "key_CodeVersion";

}  // namespace qv::versionSys
