#include "play/Shots.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>

namespace qv {
namespace {

struct Walk {
    Journey journey;
    Player::At start;
};

std::map<std::string, Walk>& walks() {
    static std::map<std::string, Walk> all;
    return all;
}

bool isWanted(const std::string& name, const std::vector<std::string>& names) {
    return names.empty() || std::ranges::any_of(names, [&](const auto& wanted) { return name.starts_with(wanted); });
}

}  // namespace

Shot::Shot(std::string name, Journey journey, Player::At start) {
    walks()[std::move(name)] = {std::move(journey), start};
}

std::vector<std::string> shotNames() {
    std::vector<std::string> names;
    for (const auto& [name, walk] : walks()) names.push_back(name);
    return names;
}

bool takeShots(const std::string& folder, const std::vector<std::string>& names, const std::string& art) {
    std::filesystem::create_directories(folder);
    bool all = true;
    for (const auto& [name, walk] : walks()) {
        if (!isWanted(name, names)) continue;
        const std::string file = folder + "/" + name + ".png";
        try {
            Player player({.at = walk.start, .show = Show::OffScreen, .art = art});
            if (walk.journey) walk.journey(player);
            player.picture(file);
            std::printf("%s\n", file.c_str());
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "%s: %s\n", name.c_str(), fault.what());
            all = false;
        }
    }
    return all;
}

}  // namespace qv
