#include "app/Game.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "app/Client.h"
#include "base/CrashNote.h"
#include "base/Log.h"
#include "constant/versionSys.h"
#include "engine/Engine.h"
#include "engine/MixerSound.h"
#include "engine/RealNet.h"
#include "engine/Store.h"

namespace qv {

std::optional<GameOptions> GameOptions::read(int count, char** arguments) {
    GameOptions options;
    const auto take = [&options](std::string_view name, const char* value) {
        if (name == "--settings")
            options.settings = value;
        else if (name == "--home")
            options.home = value;
        else if (name == "--res")
            options.resources = value;
        else
            return name == "--size" && std::sscanf(value, "%dx%d", &options.width, &options.height) == 2 &&
                   options.width >= 320 && options.height >= 180;
        return true;
    };
    bool good = count % 2 == 1;
    for (int i = 1; good && i + 1 < count; i += 2) good = take(arguments[i], arguments[i + 1]);
    if (good && !options.settings.empty() && !options.home.empty()) return options;
    std::fprintf(stderr, "%s --settings FILE --home DIR --res DIR [--size 1136x640]\n", arguments[0]);
    return {};
}

bool holdAlone(const std::string& home) {
    static int held = -1;
    if (held >= 0) return true;
    std::filesystem::create_directories(home);
    held = ::open((home + "/.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (held < 0 || ::flock(held, LOCK_EX | LOCK_NB) == 0) return held >= 0;
    ::close(std::exchange(held, -1));
    return false;
}

namespace {

constexpr std::string_view kWindow = "window";  // in the store

EngineOptions engineOptions(const GameOptions& options, const Value& left) {
    EngineOptions result{
        .title = "War client", .folders = searchFolders(options.resources, options.home), .writable = options.home};
    const bool isGiven = options.width > 0;
    if (!isGiven && !left.present()) return result;
    result.width = isGiven ? options.width : left["width"].integer();
    result.height = isGiven ? options.height : left["height"].integer();
    result.isMaximised = !isGiven && left["maximised"].is(1);
    return result;
}

int play(const Settings& settings, const GameOptions& options, const std::function<void()>& prepared) {
    if (!holdAlone(options.home))
        throw std::runtime_error("its folder is in use by another game, or cannot be written");
    openLogs(options.home);
    warDebug("version " + std::string(versionSys::ClientVersion));
    noteCrashes(std::filesystem::path(options.home) / kErrorLogFile, versionSys::ClientVersion);
    const SystemClock clock;
    Store store(options.home + "/store.json");
    Engine engine(clock, engineOptions(options, store.read(kWindow)));
    if (engine.window->offScreen()) return kNoDisplay;
    RealNet net;
    MixerSound sound;
    Client client(settings);
    if (prepared) prepared();
    client.start();
    engine.run([&] {
        client.betweenFrames();
        if (!client.running()) engine.quit();
    });
    const Display::Shape left = engine.window->shape();
    store.set(kWindow, Value{{"width", left.width}, {"height", left.height}, {"maximised", left.isMaximised ? 1 : 0}});
    store.flush();
    return 0;
}

}  // namespace

int runGame(const Settings& settings, const GameOptions& options, const std::function<void()>& prepared) {
    try {
        return play(settings, options, prepared);
    } catch (const std::exception& fault) {
        warDebug_errorlog(std::string("the game cannot run: ") + fault.what());
        return 1;
    }
}

}  // namespace qv
