// gallery --res DIR [--shots DIR] [--size 1136x640]
#include <cstdio>
#include <filesystem>
#include <string>

#include "app/Client.h"
#include "app/LoginState.h"
#include "app/navigation/Screens.h"
#include "engine/Engine.h"
#include "engine/MixerSound.h"
#include "engine/RealNet.h"
#include "engine/Store.h"
#include "practice/gallery/Gallery.h"

using namespace qv;

namespace {

// The gallery as the only scene of a game that nobody has logged in to: texts can be entered, dialogs answered.
class Exhibition {
public:
    Exhibition(const Clock& clock, const EngineOptions& options)
        : engine(clock, options), store_(options.writable + "/store.json") {
        addScene(
            "Gallery", [this](const Value&) { return std::make_unique<gallery::Gallery>([this] { engine.quit(); }); });
        onMissingScreen([](std::string_view) { gqvAlertManager().createAlertView1("暂未开放"); });
        gqvSceneManager().replaceSceneWithName("Gallery", {}, {.noNotification = true});
    }
    bool frame() {
        gqvSceneManager().carryOut();
        return engine.frame();
    }
    gallery::Gallery& gallery() { return dynamic_cast<gallery::Gallery&>(*gqvSceneManager().getCurScene()); }

    Engine engine;

private:
    Store store_;
    RealNet net_;
    MixerSound sound_;
    LoginState login_;
};

// One picture of each page, a moment after it was opened.
void takeShots(const EngineOptions& options, const std::string& folder) {
    std::filesystem::create_directories(folder);
    ManualClock clock;
    Exhibition show(clock, options);
    const auto pass = [&](double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            clock.advance(1.0 / 60);
            show.frame();
        }
    };
    pass(0.1);
    const auto pages = gallery::pages();
    for (std::size_t i = 0; i < pages.size(); ++i) {
        show.gallery().turnTo(static_cast<int>(i));
        pass(1.7);
        const std::string file = folder + "/" + (i < 9 ? "0" : "") + std::to_string(i + 1) + ".png";
        show.engine.savePicture(file);
        std::printf("%s %s\n", file.c_str(), pages[i]->name.c_str());
    }
    for (const std::string& name : show.engine.textures.missing())
        std::fprintf(stderr, "nobody made %s\n", name.c_str());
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
    const std::string own = (std::filesystem::temp_directory_path() / "gallery").string();
    std::filesystem::create_directories(own);
    EngineOptions options{
        .title = "Gallery",
        .width = width,
        .height = height,
        .folders = searchFolders(resources, own),
        .writable = own};
    if (!shots.empty()) {
        options.show = Show::OffScreen;
        takeShots(options, shots);
        return 0;
    }
    const SystemClock clock;
    Exhibition show(clock, options);
    if (show.engine.window->offScreen()) {
        std::fprintf(stderr, "There is no display; --shots DIR takes pictures.\n");
        return 3;
    }
    while (show.frame()) {
    }
    return 0;
}
