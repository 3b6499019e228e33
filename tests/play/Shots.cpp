#include "play/Shots.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>

#include "engine/Texture.h"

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

bool isWanted(const std::string& name, const std::vector<std::string>& all) {
    return all.empty() || std::ranges::any_of(all, [&name](const std::string& wanted) {
               return walks().contains(wanted) ? name == wanted : name.starts_with(wanted);
           });
}

}  // namespace

Shot::Shot(std::string name, Journey journey, Player::At start) {
    walks()[std::move(name)] = {std::move(journey), start};
}

std::vector<std::string> shotNames(const std::vector<std::string>& wanted) {
    std::vector<std::string> names;
    for (const auto& [name, walk] : walks())
        if (isWanted(name, wanted)) names.push_back(name);
    return names;
}

void walkTo(const std::string& name, const Journey& then, Player::Options options) {
    const Walk& walk = walks().at(name);
    options.at = walk.start;
    Player player(options);
    if (walk.journey) walk.journey(player);
    then(player);
}

bool takeShots(const std::string& folder, const std::vector<std::string>& names, Player::Options options) {
    options.show = Show::OffScreen;
    std::filesystem::create_directories(folder);
    bool all = true;
    std::set<std::string> missing;
    for (const std::string& name : shotNames(names)) {
        const Walk& walk = walks()[name];
        const std::string file = folder + "/" + name + ".png";
        try {
            options.at = walk.start;
            Player player(options);
            if (walk.journey) walk.journey(player);
            player.picture(file);
            missing.insert(Textures::get().missing().begin(), Textures::get().missing().end());
            std::printf("%s\n", file.c_str());
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "%s: %s\n", name.c_str(), fault.what());
            all = false;
        }
    }
    for (const std::string& picture : missing) std::fprintf(stderr, "nobody made %s\n", picture.c_str());
    return all;
}

}  // namespace qv
