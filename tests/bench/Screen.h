// Playing in full view, as on a display: with the practice world's pictures where they have been made.
#pragma once

#include <GLES2/gl2.h>

#include <cstdlib>
#include <filesystem>
#include <string>

#include "play/Player.h"

namespace qv {

inline std::string practiceArt() {
    const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    const std::string folder =
        (cache ? std::string(cache) : std::string(home ? home : "") + "/.cache") + "/warclient/art";
    return std::filesystem::exists(folder) ? folder : "";
}

inline void drawFrame(Player& player, double seconds = 1.0 / 30) {
    player.wait(seconds);
    player.draw();
    glFinish();
}

}  // namespace qv
