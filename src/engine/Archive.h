// Unpacks a downloaded zip archive over a folder. The folder changes only when the whole archive is sound: every name
// stays inside, there are files and folders only, all checksums fit and it holds at most 1 GB.
#pragma once

#include <filesystem>
#include <string>

namespace qv {

// Takes its time: run it on a worker. `trouble` says why it failed.
bool unpackArchive(
    const std::filesystem::path& archive, const std::filesystem::path& folder, std::string* trouble = nullptr);

}  // namespace qv
