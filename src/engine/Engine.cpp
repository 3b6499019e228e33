#include "engine/Engine.h"

#include <chrono>
#include <cmath>
#include <thread>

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
      beside_(std::move(options.beside)),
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
    if (window && !window->hidden() && passed > kSlept) loop.events.dispatch("applicationWillEnterForeground");
    loop.runPosted();
    loop.timers.advance(passed);
    stage.advance(passed);
    if (painter && window->offScreen()) {
        // Only picture() is ever seen; but some nodes keep what lay below them at their first sight.
        if (stage.takeNews()) paint(GlPainter::kUntilAllIsThere);
    } else if (painter && !window->hidden()) {
        // Seconds for pictures that are still being read. A scene shall stand there whole at its first sight.
        constexpr double kPatience = 0.008, kForScene = 0.35;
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
    const auto place = window->place();
    glyphs.setDensity(static_cast<float>(place.w) / window->view().w);
    painter->begin(window->view(), place, patience);
    stage.paint(*painter);
    painter->end();
    glyphs.frameDrawn();
    paintBeside();
}

// The picture keeps its size; its outer edge goes on where there is more room. Above and below it lies turned.
void Engine::paintBeside() {
    const GlPainter::Pixels whole = window->whole(), place = window->place();
    if ((whole.w == place.w && whole.h == place.h) || beside_.empty()) return;
    const TextureRef picture = textures.load(beside_);
    if (!picture) return;
    const Size view = window->view(), size = picture->size();
    const float scale = view.w / static_cast<float>(place.w);
    const float left = static_cast<float>(place.x) * scale, low = static_cast<float>(place.y) * scale;
    const float right = static_cast<float>(whole.w) * scale - left - view.w;
    const float high = static_cast<float>(whole.h) * scale - low - view.h;
    painter->beginBeside({-left, -low, left + view.w + right, low + view.h + high}, whole);
    // A strip from `near` away by `far`, along the edge of the view by `along`.
    const auto strip = [&](Vec2 near, Vec2 far, Vec2 along) {
        const float u = 1 - std::hypot(far.x, far.y) / size.w, v = std::hypot(along.x, along.y) / size.h / 2;
        const auto corner = [](Vec2 at, float across, float down) { return Vertex{at.x, at.y, across, down, kWhite}; };
        painter->quad(*picture,
                      {corner(near + far, u, 0.5f + v), corner(near, 1, 0.5f + v),
                       corner(near + far + along, u, 0.5f - v), corner(near + along, 1, 0.5f - v)},
                      Program::Normal, Blend::Over);
    };
    if (left > 0) strip({0, 0}, {-left, 0}, {0, view.h});
    if (right > 0) strip({view.w, 0}, {right, 0}, {0, view.h});
    if (low > 0) strip({0, 0}, {0, -low}, {view.w, 0});
    if (high > 0) strip({0, view.h}, {0, high}, {view.w, 0});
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
