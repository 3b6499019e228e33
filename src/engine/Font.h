// A font file: how wide its characters are and what they look like. Needs no window.
// Every font gets the same line height, with Chinese characters in its middle, so that layouts do not depend on the
// font that is installed.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace qv {

class Font {
public:
    struct Glyph {
        const Font* font = nullptr;  // another one where this font lacks the character
        std::uint32_t index = 0;
        float advance = 0;     // whole points, so that neighbours stay crisp
        std::uint32_t at = 0;  // first byte in the text
    };

    // Grey pictures of the character alone and, if asked for, of its outlined form; both have the same size.
    struct Picture {
        int left = 0, top = 0;  // of the upper left pixel from the pen, upwards
        int w = 0, h = 0;
        std::vector<std::uint8_t> face, whole;
    };

    // By the name that data gives it, on the search paths; else a font of the system with Chinese characters.
    // Never fails: without any font the characters have no width. Good until the program ends.
    static const Font& named(std::string_view name);

    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    static float lineHeight(float size);
    static float baseline(float size);  // below the top of the line

    bool draws(char32_t) const;  // itself or by the system's font
    std::vector<Glyph> shape(std::string_view text, float size) const;
    Picture draw(std::uint32_t glyph, float pixels, float outline) const;

private:
    struct Face;
    explicit Font(const std::string& path);
    static const Font& system();

    std::unique_ptr<Face> face_;
};

}  // namespace qv
