// One-colour icons as raised metal signs.
#pragma once

#include <string>

#include "Canvas.h"
#include "Picture.h"

namespace art {

struct EmblemStyle {
    Run run = {0xFFF4CF, 0xF0C25A, 0xB97724};
    Colour edge = 0x2A1508;
    double edgeWidth = 1.6;
    bool drop = true;  // a soft shadow below
};

// The icon list of the icon package; without it simple signs drawn by code stand in.
void useIcons(const std::string& file);
bool hasIcon(const std::string& name);

// `size` is that of the icon; the picture has 4 points of air around it.
Picture emblem(const std::string& name, int size, const EmblemStyle& = {});
// Leaves the icon as a path on the canvas, its middle at (cx, cy).
void iconPath(Canvas&, const std::string& name, double cx, double cy, double size);

}  // namespace art
