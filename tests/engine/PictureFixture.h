// Pictures for tests of drawing, and an engine that draws them off screen.
#pragma once

#include <string>

#include "TempFolder.h"
#include "engine/Engine.h"

namespace qv {

inline Picture plainPicture(int width, int height, Colour colour) {
    Picture picture(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            std::uint8_t* pixel = picture.at(x, y);
            pixel[0] = static_cast<std::uint8_t>(colour.r * colour.a / 255);
            pixel[1] = static_cast<std::uint8_t>(colour.g * colour.a / 255);
            pixel[2] = static_cast<std::uint8_t>(colour.b * colour.a / 255);
            pixel[3] = colour.a;
        }
    return picture;
}

class Drawing {
public:
    explicit Drawing(Show show = Show::OffScreen, int height = 640)
        : engine(clock, {.show = show, .width = 1136, .height = height, .folders = {folder.path().string()}}) {}

    void keep(const std::string& name, const Picture& picture) {
        writePicture((folder.path() / name).string(), picture);
    }

    // As drawn, counted from the lower left corner as nodes are.
    Colour at(int x, int y) {
        const Picture picture = engine.picture();
        const std::uint8_t* pixel = picture.at(x, picture.height - 1 - y);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }

    TempFolder folder;
    ManualClock clock;
    Engine engine;
};

}  // namespace qv
