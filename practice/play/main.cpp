// The game with its practice world in one process. Takes the options of the client.
#include <cstdio>
#include <exception>

#include "app/Game.h"
#include "practice/play/Till.h"
#include "practice/server/Sockets.h"

namespace {

int refuse(const char* reason) {
    std::fprintf(stderr, "play: %s\n", reason);
    return 1;
}

}  // namespace

int main(int count, char** arguments) {
    const auto options = qv::GameOptions::read(count, arguments);
    if (!options) return 2;
    try {
        if (!qv::holdAlone(options->home)) return refuse("the game is running already");
        std::string error;
        auto settings = qv::Settings::readOrMake(options->settings, &error);
        if (!settings) return refuse(error.c_str());
        // Its own world, wherever the file leads, and behind other ports while these are taken.
        settings->moveTo(qv::freePort(settings->httpPort), qv::freePort(settings->tcpPort));
        const qv::SystemClock clock;
        const qv::ServerThread server(clock, *settings, options->home + "/practice.json");
        return qv::runGame(*settings, *options, qv::openTill);
    } catch (const std::exception& fault) {
        return refuse(fault.what());
    }
}
