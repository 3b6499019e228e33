// The game with its practice world in one process. Takes the options of the client.
#include <cstdio>
#include <exception>

#include "app/Game.h"
#include "practice/server/Sockets.h"

int main(int count, char** arguments) {
    const auto options = qv::GameOptions::read(count, arguments);
    if (!options) return 2;
    std::string error;
    const auto settings = qv::Settings::readOrMake(options->settings, &error);
    if (!settings) {
        std::fprintf(stderr, "play: %s\n", error.c_str());
        return 2;
    }
    try {
        const qv::SystemClock clock;
        const qv::ServerThread server(clock, *settings, options->home + "/practice.json");
        return qv::runGame(*settings, *options);
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "play: %s\n", fault.what());
        return 1;
    }
}
