// The game with its practice world in one process. Takes the options of the client.
#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>
#include <exception>
#include <filesystem>

#include "app/Game.h"
#include "practice/server/Sockets.h"

namespace {

int refuse(const char* reason) {
    std::fprintf(stderr, "play: %s\n", reason);
    return 1;
}

// Two worlds that save to one file would undo each other's days.
bool holdAlone(const std::string& home) {
    std::filesystem::create_directories(home);
    const int lock = open((home + "/.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    return lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0;  // until the program ends
}

}  // namespace

int main(int count, char** arguments) {
    const auto options = qv::GameOptions::read(count, arguments);
    if (!options) return 2;
    try {
        if (!holdAlone(options->home)) return refuse("the game is running already");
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
        return qv::runGame(*settings, *options);
    } catch (const std::exception& fault) {
        return refuse(fault.what());
    }
}
