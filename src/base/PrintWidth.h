// How long a name is in print, where a Chinese sign is as wide as two letters.
#pragma once

#include <string>
#include <string_view>

#include "base/Utf8.h"

namespace qv {

// The beginning of a text, at most that wide.
inline std::string cutToWidth(std::string_view text, std::size_t most) {
    std::string kept;
    std::size_t width = 0;
    for (const auto& [code, bytes] : Characters(text)) {
        width += bytes.size() > 2 ? 2 : 1;
        if (width > most) break;
        kept += bytes;
    }
    return kept;
}

}  // namespace qv
