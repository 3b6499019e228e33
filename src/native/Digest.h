// Digests as lower-case hexadecimal text.
#pragma once

#include <string>
#include <string_view>

namespace qv {

std::string getMd5Value(std::string_view text);     // 32 digits; what the server's signatures are made of
std::string getSha256Value(std::string_view text);  // 64 digits; what downloads are checked by

}  // namespace qv
