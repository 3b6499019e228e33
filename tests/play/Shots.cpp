#include "play/Shots.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <set>

#include "engine/Picture.h"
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

// Some points, most of them on the world map, come out a little lighter or darker each time.
bool looksEqual(int before, int now) { return std::abs(before - now) <= 20; }

// Puts the earlier picture at the left of the new one, or removes this if both look equal. Tells how many points
// differ; of a new screen all do.
int layBeside(const std::string& before, const std::string& now) {
    const Picture fresh = readPicture(now).value();
    const int w = fresh.width, h = fresh.height;
    Picture old = readPicture(before).value_or(Picture(w, h)), both(2 * w, h);
    if (old.width != w || old.height != h) old = Picture(w, h);
    int different = 0;
    for (int y = 0; y < h; ++y) {
        for (int x = 0; x < w; ++x)
            different += !std::equal(old.at(x, y), old.at(x, y) + 4, fresh.at(x, y), looksEqual);
        std::copy_n(old.at(0, y), w * 4, both.at(0, y));
        std::copy_n(fresh.at(0, y), w * 4, both.at(w, y));
    }
    if (different)
        writePicture(now, both);
    else
        std::filesystem::remove(now);
    return different;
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

bool takeShots(
    const std::string& folder, const std::vector<std::string>& names, Player::Options options,
    const std::string& before) {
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
            if (before.empty())
                std::printf("%s\n", file.c_str());
            else if (const int different = layBeside(before + "/" + name + ".png", file))
                std::printf("%8d points differ: %s\n", different, file.c_str());
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "%s: %s\n", name.c_str(), fault.what());
            all = false;
        }
    }
    for (const std::string& picture : missing) std::fprintf(stderr, "nobody made %s\n", picture.c_str());
    return all;
}

}  // namespace qv
