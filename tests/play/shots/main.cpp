// Saves pictures of screens: shots --res ART --out DIR [NAME…]
#include <cstdio>
#include <string_view>

#include "play/Shots.h"

int main(int count, char** arguments) {
    std::string art, folder = ".";
    std::vector<std::string> names;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--res" && i + 1 < count)
            art = arguments[++i];
        else if (argument == "--out" && i + 1 < count)
            folder = arguments[++i];
        else
            names.emplace_back(argument);
    }
    return qv::takeShots(folder, names, art) ? 0 : 1;
}
