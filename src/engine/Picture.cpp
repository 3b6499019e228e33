#include "engine/Picture.h"

#include <png.h>

#include <cstring>
#include <fstream>

#include "engine/PlainPng.h"

namespace qv {

namespace {

constexpr int kLargest = 16384;  // no graphics card takes more

std::uint8_t share(unsigned colour, unsigned alpha) {
    const unsigned product = colour * alpha + 128;
    return static_cast<std::uint8_t>((product + (product >> 8)) >> 8);
}

void multiplyAlpha(Picture& picture) {
    std::uint8_t* pixel = picture.pixels.data();
    for (std::size_t left = picture.pixels.size() / 4; left > 0; --left, pixel += 4) {
        const unsigned alpha = pixel[3];
        if (alpha == 255) continue;
        for (int i = 0; i < 3; ++i) pixel[i] = share(pixel[i], alpha);
    }
}

std::vector<std::uint8_t> straightAlpha(const Picture& picture) {
    std::vector<std::uint8_t> pixels = picture.pixels;
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        const unsigned alpha = pixels[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        for (std::size_t k = i; k < i + 3; ++k)
            pixels[k] = static_cast<std::uint8_t>(std::min(255u, (pixels[k] * 255u + alpha / 2) / alpha));
    }
    return pixels;
}

// Of any kind.
std::optional<Picture> readPng(const std::string& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, file.c_str())) return {};
    image.format = PNG_FORMAT_RGBA;
    if (image.width > kLargest || image.height > kLargest) {
        png_image_free(&image);
        return {};
    }
    Picture picture(static_cast<int>(image.width), static_cast<int>(image.height));
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) return {};
    return picture;
}

}  // namespace

std::optional<PictureSize> pictureSize(const std::string& name) {
    constexpr unsigned char kStart[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n', 0, 0, 0, 13, 'I', 'H', 'D', 'R'};
    constexpr unsigned char kEnd[] = {0, 0, 0, 0, 'I', 'E', 'N', 'D', 0xae, 0x42, 0x60, 0x82};
    unsigned char head[24], tail[sizeof kEnd];
    std::ifstream file(name, std::ios::binary);
    file.rdbuf()->pubsetbuf(nullptr, 0);
    if (!file.read(reinterpret_cast<char*>(head), sizeof head)) return {};
    file.seekg(-static_cast<std::streamoff>(sizeof tail), std::ios::end);
    if (!file.read(reinterpret_cast<char*>(tail), sizeof tail)) return {};
    if (std::memcmp(head, kStart, sizeof kStart) != 0 || std::memcmp(tail, kEnd, sizeof kEnd) != 0) return {};
    const auto number = [&head](int at) {
        return std::uint32_t{head[at]} << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3];
    };
    const std::uint32_t width = number(16), height = number(20);
    if (width == 0 || height == 0 || width > kLargest || height > kLargest) return {};
    return PictureSize{static_cast<int>(width), static_cast<int>(height)};
}

std::optional<Picture> readPicture(const std::string& file) {
    std::optional<Picture> picture = readPlainPng(file);
    if (!picture) picture = readPng(file);
    if (picture) multiplyAlpha(*picture);
    return picture;
}

bool writePicture(const std::string& file, const Picture& picture) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    return png_image_write_to_file(&image, file.c_str(), 0, straightAlpha(picture).data(), 0, nullptr) != 0;
}

}  // namespace qv
