// The engine put together: its services, a window or none, and the frame that keeps everything going. The game's main
// makes one; so do tests, which move the clock themselves and usually draw nothing.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Loop.h"
#include "engine/Beside.h"
#include "engine/Display.h"
#include "engine/FigurePlan.h"
#include "engine/Files.h"
#include "engine/GlyphAtlas.h"
#include "engine/Keyboard.h"
#include "engine/Sheets.h"
#include "engine/Stage.h"
#include "engine/Texture.h"
#include "engine/Workers.h"

namespace qv {

// What the loop tells when the player turns to another window, or the phone sleeps, and when he comes back.
inline constexpr std::string_view kToBackground = "applicationDidEnterBackground";
inline constexpr std::string_view kToForeground = "applicationWillEnterForeground";

enum class Show { Window, OffScreen, Nothing };

struct EngineOptions {
    Show show = Show::Window;
    std::string title{};
    int width = 1136, height = 640;  // pixels; see viewFor
    bool isMaximised = false;
    std::vector<std::string> folders{};  // pictures and data; the first hit wins
    std::string writable{};              // the app's own folder
};

class Engine {
public:
    Engine(const Clock&, EngineOptions);
    ~Engine();

    // Touches and keys, results of workers, timers, actions, drawing, the end of removed nodes. False once the game
    // is over: the window was closed or quit() called.
    bool frame();
    void run(const std::function<void()>& betweenFrames = {});
    void quit() { over_ = true; }

    // Off screen only what changes a scene is drawn. On: each frame, as in a window, so that it can be measured.
    bool drawsAll = false;

    Picture picture();  // what the screen shows now; empty without a window
    bool savePicture(const std::string& file);

    // In the order in which they need each other.
    Loop loop;
    Files files;
    std::unique_ptr<Display> window;   // null when nothing is shown
    std::optional<GlPainter> painter;  // with the window
    Textures textures;
    Sheets sheets;
    FigurePlans figures;
    GlyphAtlas glyphs;
    Keyboard keyboard;
    Workers workers;
    Stage stage;

private:
    void paint(double patience);

    Beside beside_;
    double last_;  // the clock at the frame before
    bool over_ = false;
};

}  // namespace qv
