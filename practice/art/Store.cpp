/*
 * Serves pictures of the art package through a store that keeps empty results too, so
 * useArtPackage must come before the first packaged call: a path asked for earlier stays empty.
 */
#include "Store.h"

#include <filesystem>

namespace art {

namespace {
std::string folder;
Store files;
}  // namespace

void useArtPackage(const std::string& path) {
    std::error_code error;
    folder = std::filesystem::is_directory(path, error) ? path + "/" : std::string();
}

bool hasArt() { return !folder.empty(); }

const Picture& packaged(const std::string& path) {
    return files.get(path, [&] {
        if (folder.empty()) return Picture();
        return readPicture(folder + path).value_or(Picture());
    });
}

}  // namespace art
