#include "native/DataFolder.h"

#include <filesystem>

namespace qv {

std::string dataFolder(const std::string& name, const std::string& inWorkTree) {
    std::error_code ignored;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", ignored);
    const auto installed = program.parent_path() / name;
    return std::filesystem::is_directory(installed, ignored) ? installed.string() : inWorkTree;
}

}  // namespace qv
