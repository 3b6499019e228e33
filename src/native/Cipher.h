// The cipher between client and game server: battles come down and battle reports go up enciphered.
// The result consists of letters, digits, "-" and "_", so it stands in a form body as it is.
// Both sides use the same key from their settings; a changed or cut text does not decipher.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace qv {

std::string encryptData(std::string_view text, std::string_view key);
std::optional<std::string> decryptData(std::string_view enciphered, std::string_view key);

}  // namespace qv
