// The window, or a picture of the same size where there is no display. It shows the view as large as it fits, in its
// middle, and turns what happens to it into touches, keys and text.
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

// What a window of this shape shows, in design units: 1136 wide and 640 to 852 high from 16 : 9 to 4 : 3, and up to
// 1424 wide on wider ones. What is still wider or higher keeps room beside the view.
Size viewFor(int width, int height);

class Display {
public:
    struct Options {
        std::string title{};
        int width = 1136, height = 640;
        bool isMaximised = false;
        bool offScreen = false;
    };
    struct Shape {
        int width, height;
        bool isMaximised;
    };

    explicit Display(const Options&);  // throws std::runtime_error when there is no OpenGL ES 2 at all
    ~Display();
    Display(const Display&) = delete;
    Display& operator=(const Display&) = delete;

    bool offScreen() const { return offScreen_; }  // also when there was no display
    bool hidden() const { return hidden_; }        // minimised: nobody sees what is drawn
    std::string screenSize() const;                // the window's pixels: "1136x640"
    Shape shape() const;                           // that the player has given the window
    Size view() const { return view_; }            // what it shows: the stage's
    void setView(Size view) { view_ = view; }
    GlPainter::Pixels place() const;  // where it lies in the window
    GlPainter::Pixels whole() const;  // the window

    bool read(Stage&, Keyboard&);  // hands on what happened; false once the player closed the window
    void show();                   // the drawn frame; waits for the display's beat
    Picture picture() const;       // of the whole window as it is drawn, before it is shown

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
