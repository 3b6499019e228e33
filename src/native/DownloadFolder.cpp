#include "native/DownloadFolder.h"

#include <filesystem>

namespace qv {

namespace {

std::filesystem::path place(const std::string& writable) { return std::filesystem::path(writable) / "download"; }

}  // namespace

std::string getDownloadDir(const std::string& writable) {
    std::error_code ignored;
    if (writable.empty() || !std::filesystem::is_directory(place(writable), ignored)) return {};
    return place(writable);
}

std::string createDownloadDir(const std::string& writable) {
    std::error_code ignored;
    if (!writable.empty()) std::filesystem::create_directories(place(writable), ignored);
    return getDownloadDir(writable);
}

}  // namespace qv
