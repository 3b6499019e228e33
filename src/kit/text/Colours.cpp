#include "kit/text/Colours.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <span>

#include "base/TextTools.h"
#include "constant/gameSys.h"

namespace qv::qvdisplay {

namespace {

using namespace gameSys;

constexpr Colour kQualities[] = {whiteColor, greenColor, blueColor, magentaColor, yellowColor, redColor};
constexpr Colour kArena[] = {whiteColor, greenColor, whiteColor, yellowColor, magentaColor, redColor, green1Color};

struct Tone {
    Colour named, shown;
};
constexpr Tone kTones[] = {
    {{255, 0, 0}, redColor},
    {{0, 255, 0}, greenColor},
    {{0, 255, 255}, blueColor},
    {{255, 0, 255}, magentaColor},
    {{255, 255, 0}, yellowColor}};

Colour toned(Colour named) {
    const auto tone = std::ranges::find(kTones, named, &Tone::named);
    return tone == std::end(kTones) ? named : tone->shown;
}

Colour pick(std::span<const Colour> colours, int number) {
    return number >= 0 && number < static_cast<int>(colours.size()) ? colours[static_cast<std::size_t>(number)]
                                                                    : whiteColor;
}

}  // namespace

Colour nickNameColor(int grade) { return pick(kQualities, grade); }
Colour arenaFontColor(int kind) { return pick(kArena, kind); }

Colour hexToRGB(std::string_view text) {
    const std::string digits = replaceAll(std::string(text), "#", "");
    std::uint8_t parts[3] = {};
    for (std::size_t i = 0; i < 3 && i * 2 < digits.size(); ++i) {
        const char* first = digits.data() + i * 2;
        std::from_chars(first, std::min(first + 2, digits.data() + digits.size()), parts[i], 16);
    }
    return toned({parts[0], parts[1], parts[2]});
}

Colour hexToRGB(const Value& colour, Colour otherwise) {
    if (colour["r"].present()) {
        const auto part = [&colour](const char* name) {
            return static_cast<std::uint8_t>(std::clamp(colour[name].num(), 0.0, 255.0));
        };
        return toned({part("r"), part("g"), part("b")});
    }
    const std::string digits = replaceAll(colour.text(), "#", "");
    const bool whole = digits.size() == 6 && std::ranges::all_of(digits, [](char c) {
                           return std::isxdigit(static_cast<unsigned char>(c)) != 0;
                       });
    return whole ? hexToRGB(digits) : otherwise;
}

}  // namespace qv::qvdisplay
