// Pixels in memory and PNG files. Files are judged by their content, never by the ending of their name.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace qv {

// Red, green, blue, alpha, a byte each, rows from the top; colours are already multiplied by alpha.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    Picture() = default;
    Picture(int w, int h) : width(w), height(h), pixels(static_cast<std::size_t>(w) * h * 4) {}
    std::uint8_t* at(int x, int y) { return &pixels[(static_cast<std::size_t>(y) * width + x) * 4]; }
    const std::uint8_t* at(int x, int y) const { return &pixels[(static_cast<std::size_t>(y) * width + x) * 4]; }
};

struct PictureSize {
    int width = 0, height = 0;
};

std::optional<PictureSize> pictureSize(const std::string& file);  // without decoding; none for cut or foreign files
std::optional<Picture> readPicture(const std::string& file);
bool writePicture(const std::string& file, const Picture&);

}  // namespace qv
