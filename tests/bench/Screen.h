// Playing in full view, as on a display: with the practice world's pictures where they have been made.
#pragma once

#include <GLES2/gl2.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <string>

#include "kit/list/List.h"
#include "play/Player.h"

namespace qv {

inline std::string practiceArt() {
    const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    const std::string folder =
        (cache ? std::string(cache) : std::string(home ? home : "") + "/.cache") + "/warclient/art";
    return std::filesystem::exists(folder) ? folder : "";
}

inline List* findList(const Node& node) {
    for (const auto& child : node.children()) {
        if (auto* list = dynamic_cast<List*>(child.get())) return list;
        if (List* list = findList(*child)) return list;
    }
    return nullptr;
}

inline void drawFrame(Player& player, double seconds = 1.0 / 30) {
    player.draw(seconds);
    glFinish();
}

// In milliseconds; `before` plays in each frame.
inline double slowestFrame(Player& player, int frames, const std::function<void(int)>& before) {
    double slowest = 0;
    for (int i = 0; i < frames; ++i) {
        const auto start = std::chrono::steady_clock::now();
        before(i);
        drawFrame(player);
        const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
        slowest = std::max(slowest, passed.count());
    }
    return slowest;
}

}  // namespace qv
