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
        // The client remembers where its server was: where it had to move to, it stays.
        const int http = qv::freePort(settings->httpPort), tcp = qv::freePort(settings->tcpPort);
        if (http != settings->httpPort || tcp != settings->tcpPort) {
            settings->moveTo(http, tcp);
            settings->save(options->settings);
        }
        const qv::SystemClock clock;
        const qv::ServerThread server(clock, *settings, options->home + "/practice.json");
        return qv::runGame(*settings, *options, qv::openTill);
    } catch (const std::exception& fault) {
        return refuse(fault.what());
    }
}
