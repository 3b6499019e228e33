// The practice server as a program: practice_server --settings FILE [--save FILE]
#include <atomic>
#include <csignal>
#include <cstdio>
#include <string_view>

#include "practice/server/Sockets.h"

namespace {
std::atomic<bool> stop = false;
}

int main(int count, char** arguments) {
    std::string settingsFile, saveFile;
    for (int i = 1; i + 1 < count; i += 2) {
        if (std::string_view(arguments[i]) == "--settings") settingsFile = arguments[i + 1];
        if (std::string_view(arguments[i]) == "--save") saveFile = arguments[i + 1];
    }
    std::string error = "--settings FILE is missing";
    const auto settings = settingsFile.empty() ? std::nullopt : qv::Settings::readOrMake(settingsFile, &error);
    if (!settings) {
        std::fprintf(stderr, "practice_server: %s\n", error.c_str());
        return 2;
    }
    std::signal(SIGINT, [](int) { stop = true; });
    std::signal(SIGTERM, [](int) { stop = true; });
    try {
        const qv::SystemClock clock;
        qv::Server server(clock, *settings, saveFile);
        qv::Sockets sockets(server);
        std::printf("requests on port %d, long connection on port %d\n", settings->httpPort, settings->tcpPort);
        std::fflush(stdout);
        sockets.serve(stop);
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "practice_server: %s\n", fault.what());
        return 1;
    }
    return 0;
}
