// The game: client --settings FILE --home DIR --res DIR
#include <cstdio>

#include "app/Game.h"

int main(int count, char** arguments) {
    const auto options = qv::GameOptions::read(count, arguments);
    if (!options) return 2;
    std::string error;
    const auto settings = qv::Settings::readOrMake(options->settings, &error);
    if (settings) return qv::runGame(*settings, *options);
    std::fprintf(stderr, "client: %s\n", error.c_str());
    return 2;
}
