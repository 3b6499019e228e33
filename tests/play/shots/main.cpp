// Saves pictures of the screens whose names begin so: shots --res ART --out DIR [NAME…]
// Or only tells these names: shots --names [NAME…]
#include <cstdio>
#include <string_view>

#include "play/Shots.h"

int main(int count, char** arguments) {
    std::string art, folder = ".";
    std::vector<std::string> names;
    bool onlyNames = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "--res" && i + 1 < count)
            art = arguments[++i];
        else if (argument == "--out" && i + 1 < count)
            folder = arguments[++i];
        else if (argument == "--names")
            onlyNames = true;
        else
            names.emplace_back(argument);
    }
    if (onlyNames) {
        for (const std::string& name : names)
            if (qv::shotNames({name}).empty()) std::fprintf(stderr, "no journey leads to %s\n", name.c_str());
        for (const std::string& name : qv::shotNames(names)) std::printf("%s\n", name.c_str());
        return 0;
    }
    return qv::takeShots(folder, names, art) ? 0 : 1;
}
