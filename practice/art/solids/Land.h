// Open land: strips of ground for the city layers, the battlefield and the map.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Picture.h"
#include "Space.h"

namespace masonry {

struct Road {  // in picture points
    float x0, y0, x1, y1, half;
};

struct Hill {  // lifts the upper outline
    float x, half, high;
};

struct Land {
    int w = 800, h = 400, seed = 1;
    int from = 0;      // the picture's left edge: two that join show one land
    float scale = 15;  // points per unit, as for the buildings on it
    Vec3 low = rgb(0x3C5528), mid = rgb(0x5E7A3C), high = rgb(0x8C9A52), dry = rgb(0x9A8052), stone = rgb(0xA0957F),
         joint = rgb(0x55533A), haze = rgb(0xBFD0DA);
    float hazeTop = 0, hazeBottom = 0, dryness = 0.30f;
    float cool = 0;                    // moonlight instead of sunlight
    std::function<float(float)> edge;  // upper outline: y by x; none = fills the picture
    std::vector<Hill> hills;
    std::vector<Road> roads;

    art::Picture draw() const;

private:
    float outline(float x) const;
    float height(float u, float v) const;
    Vec3 meadow(float u, float v, float wear, float blade) const;
    float toRoad(int x, int y, float wear) const;
    Vec3 pavement(float u, float v, float blade) const;
    void point(int x, int y, std::uint8_t* pixel) const;
};

}  // namespace masonry

namespace art {

std::map<std::string, masonry::Land> lands();  // by the names that recipes call them

}  // namespace art
