// Saves pictures of the screens whose names begin so:
//     shots --res ART --out DIR [--size 1136x640] [--before DIR] [NAME…]
// Or only tells these names: shots --names [NAME…]
#include <cstdio>
#include <string_view>

#include "play/Shots.h"

int main(int count, char** arguments) {
    qv::Player::Options player;
    std::string folder = ".", before;
    std::vector<std::string> names;
    bool onlyNames = false, good = true;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--res" && i + 1 < count)
            player.art = arguments[++i];
        else if (argument == "--out" && i + 1 < count)
            folder = arguments[++i];
        else if (argument == "--before" && i + 1 < count)
            before = arguments[++i];
        else if (argument == "--size" && i + 1 < count)
            good = std::sscanf(arguments[++i], "%dx%d", &player.width, &player.height) == 2;
        else if (argument == "--names")
            onlyNames = true;
        else
            names.emplace_back(argument);
    }
    if (!good) {
        std::fprintf(stderr, "a size is written 1136x640\n");
        return 2;
    }
    if (onlyNames) {
        for (const std::string& name : names)
            if (qv::shotNames({name}).empty()) std::fprintf(stderr, "no journey leads to %s\n", name.c_str());
        for (const std::string& name : qv::shotNames(names)) std::printf("%s\n", name.c_str());
        return 0;
    }
    return qv::takeShots(folder, names, player, before) ? 0 : 1;
}
