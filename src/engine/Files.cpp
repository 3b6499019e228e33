#include "engine/Files.h"

namespace qv {

Files::Files(std::vector<std::string> folders, std::string writable)
    : folders_(std::move(folders)), writable_(std::move(writable)) {}

void Files::setFolders(std::vector<std::string> folders) {
    folders_ = std::move(folders);
    forget();
}

void Files::forget() {}

}  // namespace qv
