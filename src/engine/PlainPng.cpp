#include "engine/PlainPng.h"

#include <libdeflate.h>

#include <cstdlib>
#include <memory>
#include <string_view>

#include "base/WholeFile.h"

namespace qv {

namespace {

constexpr std::size_t kPixel = 4;  // bytes

std::uint32_t numberAt(std::string_view data, std::size_t at) {
    std::uint32_t number = 0;
    for (const char byte : data.substr(at, 4)) number = number << 8 | static_cast<std::uint8_t>(byte);
    return number;
}

// All that is packed, in one piece.
std::string packedPixels(std::string_view chunks) {
    constexpr std::size_t kAround = 12;  // length, name and checksum
    std::string packed;
    while (chunks.size() >= kAround) {
        const std::size_t length = numberAt(chunks, 0);
        const std::string_view name = chunks.substr(4, 4);
        if (length > chunks.size() - kAround || name == "gAMA") return {};  // cut; colours of another kind
        if (name == "IDAT") packed += chunks.substr(8, length);
        chunks.remove_prefix(length + kAround);
    }
    return packed;
}

bool unpack(const std::string& packed, std::vector<std::uint8_t>& rows) {
    const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> unpacker(
        libdeflate_alloc_decompressor(), &libdeflate_free_decompressor);
    return unpacker &&
           libdeflate_zlib_decompress(
               unpacker.get(), packed.data(), packed.size(), rows.data(), rows.size(), nullptr) == LIBDEFLATE_SUCCESS;
}

// PNG tells each byte as its difference from a guess, made from the same byte of three neighbours: those at the left,
// above, and above left.
template <typename Guess>
void addGuesses(
    const std::uint8_t* told, const std::uint8_t* above, std::uint8_t* row, std::size_t length, Guess guess) {
    for (std::size_t i = 0; i < length; ++i) {
        const bool first = i < kPixel;
        const int left = first ? 0 : row[i - kPixel], corner = first ? 0 : above[i - kPixel];
        row[i] = static_cast<std::uint8_t>(told[i] + guess(left, above[i], corner));
    }
}

// The neighbour that comes nearest to left + up - corner.
int paeth(int left, int up, int corner) {
    const int toLeft = std::abs(up - corner), toUp = std::abs(left - corner);
    const int toCorner = std::abs(left + up - 2 * corner);
    if (toLeft <= toUp && toLeft <= toCorner) return left;
    return toUp <= toCorner ? up : corner;
}

bool readRow(const std::uint8_t* told, const std::uint8_t* above, std::uint8_t* row, std::size_t length) {
    const int filter = *told++;
    if (filter == 0) addGuesses(told, above, row, length, [](int, int, int) { return 0; });
    if (filter == 1) addGuesses(told, above, row, length, [](int left, int, int) { return left; });
    if (filter == 2) addGuesses(told, above, row, length, [](int, int up, int) { return up; });
    if (filter == 3) addGuesses(told, above, row, length, [](int left, int up, int) { return (left + up) / 2; });
    if (filter == 4) addGuesses(told, above, row, length, paeth);
    return filter <= 4;
}

}  // namespace

std::optional<Picture> readPlainPng(const std::string& file) {
    constexpr std::string_view kPlain("\x08\x06\0\0\0", 5);  // eight bits, with alpha, rows in their order
    constexpr std::size_t kKind = 24, kChunks = 33;
    const auto size = pictureSize(file);
    const auto data = size ? readWholeFile(file) : std::nullopt;
    if (!data || data->compare(kKind, kPlain.size(), kPlain) != 0) return {};

    const auto rows = static_cast<std::size_t>(size->height), length = size->width * kPixel;
    Picture picture;
    picture.width = size->width;
    picture.height = size->height;
    picture.pixels.resize(rows * (length + 1));  // the number of its filter stands before each row
    if (!unpack(packedPixels(std::string_view(*data).substr(kChunks)), picture.pixels)) return {};

    // Each row moves to its place, over what has been read.
    const std::vector<std::uint8_t> nothing(length);
    const std::uint8_t *told = picture.pixels.data(), *above = nothing.data();
    for (int y = 0; y < picture.height; ++y, told += length + 1) {
        std::uint8_t* const row = picture.at(0, y);
        if (!readRow(told, above, row, length)) return {};
        above = row;
    }
    picture.pixels.resize(rows * length);
    return picture;
}

}  // namespace qv
