#include <doctest/doctest.h>
#include <png.h>

#include <fstream>

#include "TempFolder.h"
#include "base/WholeFile.h"
#include "engine/Picture.h"

using namespace qv;

namespace {

// Each pixel differs a little from its neighbours, as in paintings.
Picture painting() {
    Picture picture(37, 23);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            std::uint8_t* pixel = picture.at(x, y);
            pixel[0] = static_cast<std::uint8_t>(x * 7 + y * y % 11);
            pixel[1] = static_cast<std::uint8_t>(y * 9 + x * x % 13);
            pixel[2] = static_cast<std::uint8_t>(x * y + x % 5);
            pixel[3] = 255;
        }
    return picture;
}

void write(const std::string& name, Picture picture, int filters, int interlace) {
    std::FILE* const file = std::fopen(name.c_str(), "wb");
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    png_init_io(png, file);
    png_set_filter(png, PNG_FILTER_TYPE_BASE, filters);
    png_set_IHDR(
        png, info, static_cast<png_uint_32>(picture.width), static_cast<png_uint_32>(picture.height), 8,
        PNG_COLOR_TYPE_RGB_ALPHA, interlace, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    std::vector<png_bytep> rows;
    for (int y = 0; y < picture.height; ++y) rows.push_back(picture.at(0, y));
    png_set_rows(png, info, rows.data());
    png_write_png(png, info, PNG_TRANSFORM_IDENTITY, nullptr);
    png_destroy_write_struct(&png, &info);
    std::fclose(file);
}

}  // namespace

TEST_CASE("pictures are read as they were, however they were packed") {
    const TempFolder folder;
    const std::string file = (folder.path() / "painting.png").string();
    for (const int filters :
         {PNG_FILTER_NONE, PNG_FILTER_SUB, PNG_FILTER_UP, PNG_FILTER_AVG, PNG_FILTER_PAETH, PNG_ALL_FILTERS})
        for (const int interlace : {PNG_INTERLACE_NONE, PNG_INTERLACE_ADAM7}) {
            CAPTURE(filters);
            CAPTURE(interlace);
            write(file, painting(), filters, interlace);
            const auto picture = readPicture(file);
            REQUIRE(picture);
            CHECK(picture->width == painting().width);
            CHECK(picture->pixels == painting().pixels);
        }
}

TEST_CASE("a picture with damaged pixels is none") {
    const TempFolder folder;
    const std::string file = (folder.path() / "painting.png").string();
    write(file, painting(), PNG_FILTER_SUB, PNG_INTERLACE_NONE);
    std::string data = readWholeFile(file).value();
    data[data.size() / 2] ^= 1;
    std::ofstream(file, std::ios::binary) << data;
    CHECK(pictureSize(file));
    CHECK_FALSE(readPicture(file));
}
