// A picture in memory and what can be done to one: cut, scale, turn, lay over another, shade.
// Pixels are red, green, blue, alpha with straight alpha; row 0 is on top.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace art {

struct Picture {
    int w = 0, h = 0;
    std::vector<std::uint8_t> px;

    Picture() = default;
    Picture(int width, int height) : w(width), h(height), px(static_cast<std::size_t>(width) * height * 4) {}
    std::uint8_t* at(int x, int y) { return &px[(static_cast<std::size_t>(y) * w + x) * 4]; }
    const std::uint8_t* at(int x, int y) const { return &px[(static_cast<std::size_t>(y) * w + x) * 4]; }
    explicit operator bool() const { return w > 0; }
};

struct Box {
    int x = 0, y = 0, w = 0, h = 0;
};

// Files. PNG and JPEG are told apart by their first bytes.
std::optional<Picture> readPicture(const std::string& file);
std::string pngData(const Picture&);
bool writeFile(const std::string& file, const std::string& data);  // makes the folders on the way

Picture crop(const Picture&, Box);                // what lies outside is clear
Box inked(const Picture&, int moreThan = 0);      // smallest box around all points with more alpha
Picture fit(const Picture&, double w, double h);  // scales with premultiplied alpha: no dark seams
Picture scaled(const Picture&, double factor);
Picture mirrored(const Picture&);
Picture turned(const Picture&, double clockwise, double cx, double cy);  // degrees; keeps the size
Picture turned(const Picture&, double clockwise);

void over(Picture& under, const Picture& top, double x, double y, double alpha = 1);   // upper left corner
void put(Picture& under, const Picture& top, double cx, double cy, double alpha = 1);  // middle

void fade(Picture&, double alpha);
void sharpen(Picture&, double radius, double strength);
Picture blurred(const Picture&, double radius);
Picture shadowOf(const Picture&, double dx, double dy, double radius, double alpha);
void keepInside(Picture&, const Picture& mask);  // multiplies the alpha by that of a mask of the same size

struct Grade {
    double warm = 0, colour = 1, light = 1;  // warm: towards the evening sun; colour: 0 = grey
};
void grade(Picture&, Grade);
void haze(Picture&, double strength, std::uint32_t colour = 0xC4D4DE);

}  // namespace art
