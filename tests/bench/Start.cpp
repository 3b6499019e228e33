#include "bench/Start.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <fstream>
#include <string>

#include "bench/Bench.h"
#include "engine/Engine.h"

namespace qv {

namespace {

double privateMegabytes() {
    std::ifstream file("/proc/self/smaps_rollup");
    double kilobytes = 0;
    for (std::string word; file >> word;) {
        double number = 0;
        if (word.starts_with("Private_") && file >> number) kilobytes += number;
    }
    return kilobytes / 1024;
}

void drawBare() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_Window* const window = SDL_CreateWindow("", 0, 0, 1136, 640, SDL_WINDOW_OPENGL);
    SDL_GL_CreateContext(window);
    glClear(GL_COLOR_BUFFER_BIT);
    SDL_GL_SwapWindow(window);
}

struct Start {
    double milliseconds = 0, megabytes = 0;
};

Start startOf(const char* program) {
    char self[4096] = "";
    const auto length = readlink("/proc/self/exe", self, sizeof self - 1);
    const std::string command =
        "'" + std::string(self, static_cast<std::size_t>(std::max<ssize_t>(length, 0))) + "' --start " + program;
    const auto begun = std::chrono::steady_clock::now();
    Start start;
    if (std::FILE* told = popen(command.c_str(), "r")) {
        if (std::fscanf(told, "%lf", &start.megabytes) == 1)  // comes as soon as the frame is drawn
            start.milliseconds =
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begun).count();
        pclose(told);
    }
    return start;
}

Result compareStarts(double Start::*part, std::string unit) {
    std::vector<double> ours, bare;
    for (int i = 0; i < 8; ++i) {
        ours.push_back(startOf("engine").*part);
        bare.push_back(startOf("bare").*part);
    }
    return {lowerQuartile(ours), std::move(unit), lowerQuartile(bare)};
}

const Bench firstFrame("first-frame", [] { return compareStarts(&Start::milliseconds, "ms"); });
const Bench memory("memory-empty", [] { return compareStarts(&Start::megabytes, "MB"); });

}  // namespace

int startUp(std::string_view program) {
    const SystemClock clock;
    std::optional<Engine> engine;
    if (program == "engine")
        engine.emplace(clock, EngineOptions{.show = Show::OffScreen}).frame();
    else
        drawBare();
    glFinish();
    std::printf("%.3f\n", privateMegabytes());
    std::fflush(stdout);
    return 0;
}

}  // namespace qv
