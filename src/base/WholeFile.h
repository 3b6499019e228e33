// Files read and written in one piece. A file that is written this way is either the old one or the new one, never
// half, even when the machine loses power. One file has one writer at a time.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace qv {

enum class Readers { Everybody, OnlyUser };

std::optional<std::string> readWholeFile(const std::filesystem::path&);
bool writeWholeFile(const std::filesystem::path&, std::string_view content, Readers = Readers::Everybody);

}  // namespace qv
