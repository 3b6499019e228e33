// Files by the names that data gives them: relative, looked up on a list of folders, never leaving them.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Single.h"

namespace qv {

class Files : public Single<Files> {
public:
    Files(std::vector<std::string> folders, std::string writable);

    const std::vector<std::string>& folders() const { return folders_; }
    void setFolders(std::vector<std::string>);  // also forgets every look-up
    void forget();                              // look-ups; after files came or went

    std::optional<std::string> find(std::string_view name) const;  // full path of the first hit
    std::optional<std::string> read(std::string_view name) const;
    std::vector<std::string> list(std::string_view folder) const;

    // In the app's own folder only. Names that lead out of it are refused.
    const std::string& writable() const { return writable_; }
    bool write(std::string_view name, std::string_view text) const;  // whole, then swapped in
    bool append(std::string_view name, std::string_view text) const;
    bool erase(std::string_view name) const;
    bool eraseFolder(std::string_view name) const;

private:
    std::vector<std::string> folders_;
    std::string writable_;
};

}  // namespace qv
