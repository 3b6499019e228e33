// gallery --res DIR [--shots DIR] [--size 1136x640]
#include <cstdio>
#include <filesystem>
#include <string>

#include "engine/Engine.h"
#include "practice/gallery/Gallery.h"

using namespace qv;

namespace {

std::vector<std::string> foldersOf(const std::string& resources) {
    std::vector<std::string> folders;
    for (const char* below :
         {"", "/res", "/res/1", "/res/public", "/res/public/cardRole/cardHero", "/res/public/cardRole/cardSoldier"})
        folders.push_back(resources + below);
    return folders;
}

// One picture of each page, a moment after it was opened.
void takeShots(Engine& engine, ManualClock& clock, const std::string& folder) {
    std::filesystem::create_directories(folder);
    auto* gallery = engine.stage.root().add<gallery::Gallery>();
    const auto pass = [&](double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            clock.advance(1.0 / 60);
            engine.frame();
        }
    };
    pass(0.1);
    const auto pages = gallery::pages();
    for (std::size_t i = 0; i < pages.size(); ++i) {
        gallery->turnTo(static_cast<int>(i));
        pass(1.3);
        const std::string file = folder + "/" + (i < 9 ? "0" : "") + std::to_string(i + 1) + ".png";
        engine.savePicture(file);
        std::printf("%s %s\n", file.c_str(), pages[i]->name.c_str());
    }
    for (const std::string& name : engine.textures.missing()) std::fprintf(stderr, "nobody made %s\n", name.c_str());
}

}  // namespace

int main(int count, char** arguments) {
    std::string resources, shots;
    int width = 1136, height = 640;
    bool good = count % 2 == 1;
    for (int i = 1; good && i + 1 < count; i += 2) {
        const std::string name = arguments[i];
        if (name == "--res")
            resources = arguments[i + 1];
        else if (name == "--shots")
            shots = arguments[i + 1];
        else
            good = name == "--size" && std::sscanf(arguments[i + 1], "%dx%d", &width, &height) == 2;
    }
    if (!good || resources.empty()) {
        std::fprintf(stderr, "%s --res DIR [--shots DIR] [--size 1136x640]\n", arguments[0]);
        return 2;
    }
    EngineOptions options{.title = "Gallery", .width = width, .height = height, .folders = foldersOf(resources)};
    if (!shots.empty()) {
        options.show = Show::OffScreen;
        ManualClock clock;
        Engine engine(clock, options);
        takeShots(engine, clock, shots);
        return 0;
    }
    const SystemClock clock;
    Engine engine(clock, options);
    if (engine.window->offScreen()) {
        std::fprintf(stderr, "There is no display: --shots DIR takes pictures instead.\n");
        return 3;
    }
    engine.stage.root().add<gallery::Gallery>([&engine] { engine.quit(); });
    engine.run();
    return 0;
}
