#include "kit/text/Colours.h"

#include <charconv>
#include <span>

#include "base/TextTools.h"

namespace qv::qvdisplay {

namespace {

constexpr Colour kOther{255, 255, 255};

constexpr Colour kQualities[] = {kOther, {0, 255, 0}, {0, 255, 255}, {255, 0, 255}, {255, 255, 0}, {255, 0, 0}};
constexpr Colour kArena[] = {kOther,        {0, 255, 0}, {255, 255, 255}, {255, 255, 0},
                             {255, 0, 255}, {255, 0, 0}, {0, 147, 22}};

Colour pick(std::span<const Colour> colours, int number) {
    return number >= 0 && number < static_cast<int>(colours.size()) ? colours[static_cast<std::size_t>(number)]
                                                                    : kOther;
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
    return {parts[0], parts[1], parts[2]};
}

Colour hexToRGB(const Value& text, Colour otherwise) {
    const std::string digits = replaceAll(text.text(), "#", "");
    const bool readable = digits.size() == 6 && digits.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
    return readable ? hexToRGB(digits) : otherwise;
}

}  // namespace qv::qvdisplay
