// The window, or a picture of the same size where there is no display. It shows the design's fixed shape, between
// black bars when the player gives the window another one, and turns what happens to it into touches, keys and text.
#pragma once

#include <map>
#include <string>

#include "engine/GlPainter.h"
#include "engine/Picture.h"

struct SDL_Window;
union SDL_Event;

namespace qv {

class Keyboard;
class Stage;

constexpr float kDesignWidth = 1136;

class Display {
public:
    struct Options {
        std::string title{};
        int width = 1136, height = 640;
        bool offScreen = false;
    };

    explicit Display(const Options&);  // throws std::runtime_error when there is no OpenGL ES 2 at all
    ~Display();
    Display(const Display&) = delete;
    Display& operator=(const Display&) = delete;

    bool offScreen() const { return offScreen_; }  // also when there was no display
    bool hidden() const { return hidden_; }        // minimised: nobody sees what is drawn
    Size view() const { return view_; }            // the visible design units; never changes
    GlPainter::Pixels place() const;               // where they lie in the window

    bool read(Stage&, Keyboard&);  // hands on what happened; false once the player closed the window
    void show();                   // the drawn frame; waits for the display's beat
    Picture picture() const;       // of the drawn frame, before it is shown

private:
    void open(const Options&);
    bool handle(const SDL_Event&, Stage&, Keyboard&);
    void setHidden(bool);
    void press(const SDL_Event&, Keyboard&);
    void follow(Keyboard&);
    Vec2 toView(float x, float y) const;  // from shares of the window, its upper left corner first

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    bool offScreen_;
    Size view_;
    std::map<std::int64_t, int> fingers_;  // the device's numbers to ours
    int typing_ = 0;                       // see Keyboard::typing
    bool hidden_ = false;
};

}  // namespace qv
