#include "engine/Engine.h"

#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "engine/Blur.h"

namespace qv {

namespace {

std::unique_ptr<Display> openWindow(const EngineOptions& options) {
    if (options.show == Show::Nothing) return nullptr;
    return std::make_unique<Display>(Display::Options{.title = options.title,
                                                      .width = options.width,
                                                      .height = options.height,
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
    if (window && !window->read(stage, keyboard)) over_ = true;
    // After the machine has slept the player comes back to the game, though its window was there all the time.
    constexpr double kSlept = 30;
    if (window && !window->hidden() && passed > kSlept) loop.events.dispatch(kToForeground);
    loop.runPosted();
    loop.timers.advance(passed);
    stage.advance(passed);
    if (painter && window->offScreen()) {
        // Only picture() is ever seen; but some nodes keep what lay below them at their first sight.
        if (stage.takeNews()) paint(GlPainter::kUntilAllIsThere);
    } else if (painter && !window->hidden()) {
        // Seconds for pictures that are still being read. A scene shall stand there whole at its first sight.
        constexpr double kPatience = 0.008, kForScene = 0.35;
        const bool isScene = stage.takeScene();
        if (isScene) malloc_trim(0);  // what was needed for the last one; it takes a moment, which nobody notices now
        paint(isScene ? kForScene : kPatience);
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
    if (!hasRoom) return;
    blur();
    paintBeside();
}

// The frame, very small and out of focus: blurred thrice, ever closer.
void Engine::blur() {
    constexpr int kSmall = 8;  // points to a pixel
    const Size view = window->view();
    const int width = static_cast<int>(view.w) / kSmall, height = static_cast<int>(view.h) / kSmall;
    for (TextureRef* texture : {&blurred_, &between_})
        if (!*texture) (*texture = std::make_shared<Texture>(width, height))->setOpaque();
    painter->copyFrame(*blurred_);
    for (const int step : {4, 2, 1}) {
        blurInto(*between_, *blurred_, *painter, view, static_cast<float>(step * kSmall));
        std::swap(blurred_, between_);
    }
}

// Beside the picture it goes on, mirrored, out of focus and ever darker.
void Engine::paintBeside() {
    const GlPainter::Pixels whole = window->whole(), place = window->place();
    const Size view = window->view();
    const float scale = view.w / static_cast<float>(place.w);
    const float left = static_cast<float>(place.x) * scale, low = static_cast<float>(place.y) * scale;
    const float right = static_cast<float>(whole.w) * scale - left - view.w;
    const float high = static_cast<float>(whole.h) * scale - low - view.h;
    painter->beginBeside({-left, -low, left + view.w + right, low + view.h + high}, whole);
    const auto corner = [&](Vec2 at) {
        constexpr float kNear = 165, kDark = 0.5f;  // of 255; points until a share is left
        const Vec2 inside{std::clamp(at.x, 0.0f, view.w), std::clamp(at.y, 0.0f, view.h)}, seen = inside * 2 - at;
        const float away = std::hypot(at.x - inside.x, at.y - inside.y);
        const auto light = static_cast<std::uint8_t>(std::max(20.0f, kNear - away * kDark));
        return Vertex{at.x, at.y, seen.x / view.w, 1 - seen.y / view.h, {light, light, light, 255}};
    };
    const auto strip = [&](const Rect& r) {
        if (r.w <= 0 || r.h <= 0) return;
        painter->quad(
            *blurred_,
            {corner({r.x, r.y}), corner({r.x + r.w, r.y}), corner({r.x, r.y + r.h}), corner({r.x + r.w, r.y + r.h})},
            Program::Normal, Blend::Over);
    };
    strip({-left, 0, left, view.h});
    strip({view.w, 0, right, view.h});
    strip({0, -low, view.w, low});
    strip({0, view.h, view.w, high});
    painter->end();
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
