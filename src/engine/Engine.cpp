#include "engine/Engine.h"

#include <malloc.h>
#include <sys/mman.h>

#include <chrono>
#include <cstdlib>
#include <thread>

namespace qv {

namespace {

// For all the pictures that will be decoded, before the first worker starts.
void prepareMemory() {
    // What a scene has used is kept for the next one: memory that is taken anew costs more than the pictures in it.
    constexpr int kKept = 256 << 20, kWanted = 192 << 20;
    mallopt(M_TRIM_THRESHOLD, kKept);
    mallopt(M_MMAP_THRESHOLD, kKept);
    mallopt(M_ARENA_MAX, 1);  // else each thread that decodes pictures keeps some for itself
    // And what is taken first comes in pages of 2 MB, not in thousands of small ones.
    constexpr std::size_t kSmallPage = 4096;
    void* const first = std::aligned_alloc(kSmallPage, kWanted);
    if (first) madvise(first, kWanted, MADV_HUGEPAGE);
    std::free(first);
}

std::unique_ptr<Display> openWindow(const EngineOptions& options) {
    if (options.show == Show::Nothing) return nullptr;
    prepareMemory();
    return std::make_unique<Display>(Display::Options{
        .title = options.title,
        .width = options.width,
        .height = options.height,
        .isMaximised = options.isMaximised,
        .offScreen = options.show == Show::OffScreen});
}

}  // namespace

Engine::Engine(const Clock& clock, EngineOptions options)
    : loop(clock),
      files(std::move(options.folders), std::move(options.writable)),
      window(openWindow(options)),
      textures(window != nullptr),
      stage(viewFor(options.width, options.height)),
      last_(clock.steady()) {
    if (window) painter.emplace();
}

Engine::~Engine() = default;

bool Engine::frame() {
    const double now = loop.clock.steady(), passed = now - last_;
    last_ = now;
    if (window) {
        window->setView(stage.view());
        if (!window->read(stage, keyboard)) over_ = true;
        const Display::Shape now = window->shape();
        stage.offer(viewFor(now.width, now.height));
    }
    // After the machine has slept the player comes back to the game, though its window was there all the time.
    constexpr double kSlept = 30;
    if (window && !window->hidden() && passed > kSlept) loop.events.dispatch(kToForeground);
    loop.runPosted();
    loop.timers.advance(passed);
    stage.advance(passed);
    if (painter && window->offScreen()) {
        // Only picture() is ever seen; but some nodes keep what lay below them at their first sight.
        if (stage.takeNews() || drawsAll) {
            paint(GlPainter::kUntilAllIsThere);
            painter->flush();
        }
    } else if (painter && !window->hidden()) {
        // Seconds for pictures that are still being read. Scenes, pages and windows shall stand there whole at their
        // first sight.
        constexpr double kPatience = 0.008, kForScene = 1;
        paint(stage.takeScene() ? kForScene : kPatience);
        window->show();
    }
    stage.bury();
    return !over_;
}

void Engine::run(const std::function<void()>& betweenFrames) {
    constexpr double kShortest = 1.0 / 75;  // for displays that do not set the beat
    while (frame()) {
        if (betweenFrames) betweenFrames();
        const double left = kShortest - (loop.clock.steady() - last_);
        if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
}

void Engine::paint(double patience) {
    const auto place = window->place(), whole = window->whole();
    const bool hasRoom = whole.w > place.w || whole.h > place.h;
    glyphs.setDensity(static_cast<float>(place.w) / window->view().w);
    painter->begin(window->view(), place, patience);
    stage.paint(*painter);
    painter->end();
    glyphs.frameDrawn();
    if (hasRoom) beside_.paint(*painter, *window);
}

Picture Engine::picture() {
    if (!painter) return {};
    paint(GlPainter::kUntilAllIsThere);
    return window->picture();
}

bool Engine::savePicture(const std::string& file) {
    const Picture now = picture();
    return now.width > 0 && writePicture(file, now);
}

}  // namespace qv
