// Pieces of the interface that other pictures are composed of.
#pragma once

#include <string>

#include "Canvas.h"
#include "Emblem.h"

namespace art {

// Panels
Picture darkBack(int w, int h, double radius = 6, double alpha = 0.80, Colour fill = tone::night[0]);
// `corner` is how far the ornaments reach in: no further than the corners that a stretched picture keeps.
Picture ornateBox(int w, int h, Colour fill = Colour(0x16222D, 0.92), double corner = 36);
Picture fadingPlate(int w, int h, double alpha = 0.78);
Picture emptySlot(int w, int h);

// Faces: back, picture, front, each 94 square unless told otherwise
Picture faceBack(int quality, int size = 94);
Picture faceFront(int quality, int size = 94);

// Signs
struct Medal {
    std::string icon{}, tone = "blue", caption{};
    double share = 0.56;  // of the icon
    Picture sign{};       // instead of the icon
};
Picture medal(const Medal&, int size);
Picture star(int size, bool on = true);
Picture coin(int size);
Picture cutStone(int size, Colour light, Colour middle, Colour dark);
Picture word(const std::string&, int w, int h, const std::string& run = "gold", Face = Face::Kai, double size = 0);
Picture softOval(int w, int h, double alpha = 0.42);
Picture stand(int w, int h, Colour glow = 0x7FD8FF);

}  // namespace art
