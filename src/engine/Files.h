// Files by the names that data gives them: relative, looked up on a list of folders, never leaving them.
// A file of an earlier folder hides those of the same name in later ones. For the main thread; workers get full paths.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Single.h"

namespace qv {

// Whether a name from data stays in its folder: not empty, not absolute, without "..".
bool isInnerName(std::string_view name);

class Files : public Single<Files> {
public:
    Files(std::vector<std::string> folders, std::string writable);

    const std::vector<std::string>& folders() const { return folders_; }
    void setFolders(std::vector<std::string>);  // also forgets every look-up
    void forget();                              // look-ups; after files came or went

    std::optional<std::string> pathOf(std::string_view name) const;  // full path of the first hit
    std::optional<std::string> read(std::string_view name) const;
    std::vector<std::string> list(std::string_view folder) const;  // files of all folders of that name, in byte order

    // In the app's own folder only. Names that lead out of it are refused.
    const std::string& writable() const { return writable_; }
    bool write(std::string_view name, std::string_view text);  // whole, then swapped in
    bool append(std::string_view name, std::string_view text);
    bool erase(std::string_view name);
    bool eraseFolder(std::string_view name);  // with all that is in it

private:
    std::string own(std::string_view name) const;  // full path, empty when refused

    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    std::vector<std::string> folders_;
    std::string writable_;
    mutable std::unordered_map<std::string, std::optional<std::string>, Hash, std::equal_to<>> found_;
};

}  // namespace qv
