// The unpacked art packages and what is taken from them as it is.
#pragma once

#include <string>

namespace art {

void usePackages(const std::string& folder);  // holds one folder for each package

struct FontSource {
    std::string file;
    int face = 0;
};
// The font of the package, or the system's plain Chinese font while the package is missing.
FontSource fontSource(const std::string& package, const std::string& file, int face);

}  // namespace art
