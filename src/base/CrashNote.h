// What a fault leaves before it ends the program: its version and the addresses where it stood, innermost first.
// docs/releasing.md tells how to read them.
#pragma once

#include <filesystem>
#include <string_view>

namespace qv {

// From then on, into this file. Called once; a sanitizer that waits for faults itself keeps them.
void noteCrashes(const std::filesystem::path& file, std::string_view version);

}  // namespace qv
