// RFC 4648 with "+", "/" and "=".
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace qv {

std::string encodeBase64(std::string_view text);
std::optional<std::string> decodeBase64(std::string_view text);  // absent: it is none; one zero byte at the end goes

}  // namespace qv
