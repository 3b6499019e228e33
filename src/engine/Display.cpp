#include "engine/Display.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <utility>

#include "base/Log.h"
#include "base/Loop.h"
#include "engine/Engine.h"
#include "engine/Keyboard.h"
#include "engine/Stage.h"

namespace qv {

namespace {

constexpr int kMouse = 0;
constexpr float kWidth = 1136, kWidest = 1424;  // 20 : 9
constexpr float kLowest = 640, kHighest = 852;
constexpr int kLeastWidth = 320, kLeastHeight = 180;  // pixels, of a window that the player makes smaller

bool startVideo(bool offScreen) {
    // Without the folder in which Wayland keeps its connections, the question for one only prints a complaint.
    if (!std::getenv("XDG_RUNTIME_DIR")) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,kmsdrm");
    if (offScreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

}  // namespace

Size viewFor(int width, int height) {
    const float shape = static_cast<float>(width) / static_cast<float>(height);
    return {std::clamp(kLowest * shape, kWidth, kWidest), std::clamp(kWidth / shape, kLowest, kHighest)};
}

Display::Display(const Options& options)
    : offScreen_(options.offScreen), view_(viewFor(options.width, options.height)) {
    SDL_SetMainReady();
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // a window among others, open all evening:
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");             // the desktop keeps its look and its rest
    if (!startVideo(offScreen_)) {
        if (offScreen_ || !startVideo(true)) throw std::runtime_error(std::string("no picture: ") + SDL_GetError());
        printLine("no display: drawing off screen");
        offScreen_ = true;
    }
    if (const char* driver = SDL_GetCurrentVideoDriver(); driver && std::strcmp(driver, "offscreen") == 0)
        offScreen_ = true;
    try {
        open(options);
    } catch (...) {
        if (window_) SDL_DestroyWindow(window_);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw;
    }
}

void Display::open(const Options& options) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (options.isMaximised ? SDL_WINDOW_MAXIMIZED : 0);
    window_ = SDL_CreateWindow(
        options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width, options.height, flags);
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    if (!context_) throw std::runtime_error(std::string("no OpenGL ES 2: ") + SDL_GetError());
    SDL_SetWindowMinimumSize(window_, kLeastWidth, kLeastHeight);
    SDL_GL_SetSwapInterval(offScreen_ ? 0 : 1);
    SDL_StopTextInput();
}

Display::~Display() {
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Display::Shape Display::shape() const {
    Shape shape{};
    SDL_GetWindowSize(window_, &shape.width, &shape.height);
    shape.isMaximised = SDL_GetWindowFlags(window_) & SDL_WINDOW_MAXIMIZED;
    return shape;
}

std::string Display::screenSize() const {
    const GlPainter::Pixels window = whole();
    return std::to_string(window.w) + "x" + std::to_string(window.h);
}

GlPainter::Pixels Display::whole() const {
    GlPainter::Pixels window;
    SDL_GL_GetDrawableSize(window_, &window.w, &window.h);
    return window;
}

GlPainter::Pixels Display::place() const {
    const GlPainter::Pixels window = whole();
    const float scale = std::min(static_cast<float>(window.w) / view_.w, static_cast<float>(window.h) / view_.h);
    const int w = static_cast<int>(std::lround(view_.w * scale)), h = static_cast<int>(std::lround(view_.h * scale));
    return {(window.w - w) / 2, (window.h - h) / 2, w, h};
}

Vec2 Display::toView(float x, float y) const {
    const GlPainter::Pixels window = whole(), at = place();
    return {
        (x * static_cast<float>(window.w) - static_cast<float>(at.x)) * view_.w / static_cast<float>(at.w),
        ((1 - y) * static_cast<float>(window.h) - static_cast<float>(at.y)) * view_.h / static_cast<float>(at.h)};
}

bool Display::read(Stage& stage, Keyboard& keyboard) {
    bool open = true;
    for (SDL_Event event; SDL_PollEvent(&event);) open = handle(event, stage, keyboard) && open;
    follow(keyboard);
    return open;
}

bool Display::handle(const SDL_Event& event, Stage& stage, Keyboard& keyboard) {
    const auto mouse = [this](int x, int y) {
        int width = 1, height = 1;
        SDL_GetWindowSize(window_, &width, &height);
        return toView(
            static_cast<float>(x) / static_cast<float>(width), static_cast<float>(y) / static_cast<float>(height));
    };
    const auto finger = [this, &event] {
        const auto known = fingers_.find(event.tfinger.fingerId);
        if (known != fingers_.end()) return known->second;
        int number = 0;
        while (std::any_of(fingers_.begin(), fingers_.end(), [number](auto& f) { return f.second == number; }))
            ++number;
        return fingers_[event.tfinger.fingerId] = number;
    };
    // Beside the view nothing can be touched; what began within may leave it.
    const auto begin = [&](int number, Vec2 at) {
        if (Rect{0, 0, view_.w, view_.h}.contains(at)) stage.touchBegan(number, at);
    };
    switch (event.type) {
        case SDL_QUIT:
            return false;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) begin(kMouse, mouse(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK) stage.touchMoved(kMouse, mouse(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) stage.touchEnded(kMouse, mouse(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL:
            stage.wheelTurned(mouse(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
            break;
        case SDL_FINGERDOWN:
            begin(finger(), toView(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_FINGERMOTION:
            stage.touchMoved(finger(), toView(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_FINGERUP:
            stage.touchEnded(finger(), toView(event.tfinger.x, event.tfinger.y));
            fingers_.erase(event.tfinger.fingerId);
            break;
        case SDL_TEXTINPUT:
            keyboard.type(event.text.text);
            break;
        case SDL_TEXTEDITING:
            keyboard.compose(event.edit.text);
            break;
        case SDL_TEXTEDITING_EXT:  // more than ten Chinese characters
            keyboard.compose(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        case SDL_KEYDOWN:
            press(event, keyboard);
            break;
        case SDL_KEYUP:
            if (event.key.keysym.sym == SDLK_AC_BACK || event.key.keysym.sym == SDLK_ESCAPE) keyboard.back();
            break;
        case SDL_APP_WILLENTERFOREGROUND:
            setHidden(false);
            break;
        case SDL_APP_DIDENTERBACKGROUND:
            setHidden(true);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) setHidden(true);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) setHidden(false);
            break;
        default:
            break;
    }
    return true;
}

void Display::setHidden(bool hidden) {
    if (std::exchange(hidden_, hidden) == hidden) return;
    Loop::get().events.dispatch(hidden ? kToBackground : kToForeground);
}

void Display::press(const SDL_Event& event, Keyboard& keyboard) {
    if (!keyboard.isOpen()) return;
    const auto modifiers = event.key.keysym.mod;
    const bool extends = modifiers & KMOD_SHIFT, command = modifiers & (KMOD_CTRL | KMOD_GUI);
    switch (event.key.keysym.sym) {
        case SDLK_BACKSPACE:
            return keyboard.press(EditKey::Erase);
        case SDLK_DELETE:
            return keyboard.press(EditKey::EraseNext);
        case SDLK_LEFT:
            return keyboard.press(EditKey::Left, extends);
        case SDLK_RIGHT:
            return keyboard.press(EditKey::Right, extends);
        case SDLK_HOME:
            return keyboard.press(EditKey::Home, extends);
        case SDLK_END:
            return keyboard.press(EditKey::End, extends);
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return keyboard.press(EditKey::Return);
        case SDLK_TAB:
            return keyboard.press(EditKey::Next);
        default:
            break;
    }
    if (!command) return;
    switch (event.key.keysym.sym) {
        case SDLK_a:
            return keyboard.press(EditKey::SelectAll);
        case SDLK_c:
            return keyboard.press(EditKey::Copy);
        case SDLK_x:
            return keyboard.press(EditKey::Cut);
        case SDLK_v:
            if (char* text = SDL_GetClipboardText()) {
                keyboard.type(text);
                SDL_free(text);
            }
            break;
        default:
            break;
    }
}

// What the game asked of the keyboard meanwhile.
void Display::follow(Keyboard& keyboard) {
    if (const std::string copied = keyboard.takeCopied(); !copied.empty()) SDL_SetClipboardText(copied.c_str());
    if (keyboard.typing() == typing_) return;
    typing_ = keyboard.typing();
    SDL_StopTextInput();  // also between two fields: what is still being composed belongs to the first
    if (!keyboard.isOpen()) return;
    int width = 1, height = 1;
    SDL_GetWindowSize(window_, &width, &height);
    const GlPainter::Pixels at = place();
    const float ratio = static_cast<float>(width) / static_cast<float>(whole().w);
    const float scale = static_cast<float>(at.w) / view_.w * ratio;
    const Rect& field = keyboard.place();
    const SDL_Rect beside{
        static_cast<int>(static_cast<float>(at.x) * ratio + field.x * scale),
        static_cast<int>(static_cast<float>(at.y) * ratio + (view_.h - field.y - field.h) * scale),
        static_cast<int>(field.w * scale), static_cast<int>(field.h * scale)};
    SDL_SetTextInputRect(&beside);
    SDL_StartTextInput();
}

void Display::show() { SDL_GL_SwapWindow(window_); }

Picture Display::picture() const {
    const GlPainter::Pixels at = whole();
    Picture upsideDown(at.w, at.h), picture(at.w, at.h);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(at.x, at.y, at.w, at.h, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.pixels.data());
    for (int y = 0; y < at.h; ++y)
        std::memcpy(picture.at(0, y), upsideDown.at(0, at.h - 1 - y), static_cast<std::size_t>(at.w) * 4);
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
    return picture;
}

}  // namespace qv
