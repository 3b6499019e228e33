/*
 * Moves pictures between files and memory through libpng and libjpeg. readPicture loads the whole
 * file and picks a decoder, and both decoders deliver four bytes per point, as Picture expects.
 * Encoding and saving are separate steps: pngData returns the bytes as a string, which writeFile
 * can put on disk. Failures come back as nullopt, an empty string or false, so callers must test
 * the result.
 */
#include <png.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

// jpeglib.h wants stdio before it
#include <jpeglib.h>

#include "Picture.h"

namespace art {

namespace {

std::optional<Picture> readPng(const std::string& data) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, data.data(), data.size())) return std::nullopt;
    // Must be set between the two read calls: the first fills in the size, the second converts
    // whatever the file holds to this format. The row stride of 0 means rows without padding.
    image.format = PNG_FORMAT_RGBA;
    Picture out(static_cast<int>(image.width), static_cast<int>(image.height));
    if (!png_image_finish_read(&image, nullptr, out.px.data(), 0, nullptr)) return std::nullopt;
    return out;
}

struct JpegTrouble {
    // Has to stay the first member, because error_exit casts a pointer to it back to the whole
    // JpegTrouble.
    jpeg_error_mgr manager;
    std::jmp_buf back;
};

std::optional<Picture> readJpeg(const std::string& data) {
    jpeg_decompress_struct info{};
    JpegTrouble trouble{};
    info.err = jpeg_std_error(&trouble.manager);
    // libjpeg's default handler ends the process, and a replacement must not return, so it jumps
    // to the setjmp below.
    trouble.manager.error_exit = [](j_common_ptr reader) {
        std::longjmp(reinterpret_cast<JpegTrouble*>(reader->err)->back, 1);
    };
    Picture out;
    std::vector<JSAMPLE> row;
    if (setjmp(trouble.back)) {
        jpeg_destroy_decompress(&info);
        return std::nullopt;
    }
    jpeg_create_decompress(&info);
    jpeg_mem_src(&info, reinterpret_cast<const unsigned char*>(data.data()), data.size());
    jpeg_read_header(&info, TRUE);
    // Takes effect only here, after the header has set the defaults and before decompression
    // starts.
    info.out_color_space = JCS_RGB;
    jpeg_start_decompress(&info);
    out = Picture(static_cast<int>(info.output_width), static_cast<int>(info.output_height));
    row.resize(static_cast<std::size_t>(info.output_width) * 3);
    while (info.output_scanline < info.output_height) {
        // Fetched before the read, which advances output_scanline.
        std::uint8_t* o = out.at(0, static_cast<int>(info.output_scanline));
        JSAMPROW rows[] = {row.data()};
        jpeg_read_scanlines(&info, rows, 1);
        for (int x = 0; x < out.w; ++x)
            std::copy_n(&row[static_cast<std::size_t>(x) * 3], 3, o + x * 4), o[x * 4 + 3] = 255;
    }
    jpeg_finish_decompress(&info);
    jpeg_destroy_decompress(&info);
    return out;
}

}  // namespace

std::optional<Picture> readPicture(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) return std::nullopt;
    std::ostringstream all;
    all << in.rdbuf();
    const std::string data = std::move(all).str();
    // Anything else, even an empty file, goes to readPng, which fails with nullopt if it is no
    // PNG.
    if (data.starts_with("\xFF\xD8")) return readJpeg(data);
    return readPng(data);
}

std::string pngData(const Picture& picture) {
    std::string out;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    // Errors in the libpng calls below land here and yield an empty string.
    if (setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        return {};
    }
    png_set_write_fn(
        png, &out,
        [](png_structp writer, png_bytep data, std::size_t size) {
            static_cast<std::string*>(png_get_io_ptr(writer))->append(reinterpret_cast<char*>(data), size);
        },
        nullptr);
    // Quick to write and quick to read: half the players' start is decoding pictures.
    png_set_compression_level(png, 3);
    png_set_filter(png, 0, PNG_FILTER_SUB);
    png_set_IHDR(
        png, info, static_cast<png_uint_32>(picture.w), static_cast<png_uint_32>(picture.h), 8,
        PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);
    for (int y = 0; y < picture.h; ++y) png_write_row(png, picture.at(0, y));
    png_write_end(png, nullptr);
    png_destroy_write_struct(&png, &info);
    return out;
}

bool writeFile(const std::string& file, const std::string& data) {
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), error);
    // A reader never sees half a file.
    const std::string fresh = file + ".new";
    {
        // The inner block closes the stream before the rename. The flush also reports a failed
        // open or write, so a missing folder shows up here although the error from
        // create_directories is not checked.
        std::ofstream out(fresh, std::ios::binary | std::ios::trunc);
        out.write(data.data(), static_cast<std::streamsize>(data.size()));
        if (!out.flush()) return false;
    }
    std::filesystem::rename(fresh, file, error);
    return !error;
}

}  // namespace art
