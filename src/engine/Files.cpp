#include "engine/Files.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "base/WholeFile.h"

namespace qv {

namespace fs = std::filesystem;

bool isInnerName(std::string_view name) {
    if (name.empty() || name.front() == '/' || name.find('\0') != std::string_view::npos) return false;
    const fs::path path(name);
    return std::none_of(path.begin(), path.end(), [](const fs::path& step) { return step == ".."; }) &&
           path.lexically_normal() != ".";
}

Files::Files(std::vector<std::string> folders, std::string writable)
    : folders_(std::move(folders)), writable_(std::move(writable)) {}

void Files::setFolders(std::vector<std::string> folders) {
    folders_ = std::move(folders);
    forget();
}

void Files::forget() { found_.clear(); }

std::optional<std::string> Files::pathOf(std::string_view name) const {
    if (const auto known = found_.find(name); known != found_.end()) return known->second;
    std::optional<std::string> hit;
    if (isInnerName(name)) {
        std::error_code ignored;
        for (const std::string& folder : folders_) {
            const fs::path path = fs::path(folder) / name;
            if (!fs::is_regular_file(path, ignored)) continue;
            hit = path.string();
            break;
        }
    }
    return found_.emplace(name, std::move(hit)).first->second;
}

std::optional<std::string> Files::read(std::string_view name) const {
    const std::optional<std::string> path = pathOf(name);
    return path ? readWholeFile(*path) : std::nullopt;
}

std::vector<std::string> Files::list(std::string_view folder) const {
    std::vector<std::string> names;
    if (!isInnerName(folder)) return names;
    std::error_code ignored;
    for (const std::string& place : folders_)
        for (fs::directory_iterator entry(fs::path(place) / folder, ignored), end; entry != end;
             entry.increment(ignored))
            if (entry->is_regular_file(ignored)) names.push_back(entry->path().filename().string());
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

std::string Files::own(std::string_view name) const {
    return writable_.empty() || !isInnerName(name) ? std::string() : (fs::path(writable_) / name).string();
}

bool Files::write(std::string_view name, std::string_view text) {
    const std::string path = own(name);
    if (path.empty() || !writeWholeFile(path, text)) return false;
    forget();
    return true;
}

bool Files::append(std::string_view name, std::string_view text) {
    const std::string path = own(name);
    if (path.empty()) return false;
    std::error_code ignored;
    if (!fs::exists(path, ignored)) return write(name, text);
    std::ofstream file(path, std::ios::binary | std::ios::app);
    file.write(text.data(), static_cast<std::streamsize>(text.size()));
    file.close();
    return file.good();
}

bool Files::erase(std::string_view name) {
    const std::string path = own(name);
    std::error_code ignored;
    if (path.empty() || fs::is_directory(fs::symlink_status(path, ignored)) || !fs::remove(path, ignored)) return false;
    forget();
    return true;
}

bool Files::eraseFolder(std::string_view name) {
    const std::string path = own(name);
    std::error_code trouble;
    if (path.empty() || !fs::is_directory(fs::symlink_status(path, trouble))) return false;
    fs::remove_all(path, trouble);
    forget();
    return !trouble;
}

}  // namespace qv
