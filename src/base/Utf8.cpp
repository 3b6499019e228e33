#include "base/Utf8.h"

#include <algorithm>

namespace qv {

namespace {

bool isAscii(char byte) { return static_cast<unsigned char>(byte) < 0x80; }

// Length of the sequence that a byte starts; 0 for bytes that start none.
std::size_t sequenceLength(unsigned char lead) {
    if (lead < 0x80) return 1;
    if (lead >= 0xC2 && lead < 0xE0) return 2;
    if (lead >= 0xE0 && lead < 0xF0) return 3;
    if (lead >= 0xF0 && lead < 0xF5) return 4;
    return 0;
}

// Too long a form, half a surrogate pair, or beyond the last character.
bool isForbidden(char32_t code, std::size_t length) {
    constexpr char32_t kSmallest[] = {0, 0, 0x80, 0x800, 0x10000};
    return code < kSmallest[length] || (code >= 0xD800 && code < 0xE000) || code > 0x10FFFF;
}

}  // namespace

void Characters::Iterator::read() {
    now_ = {U'?', rest_.substr(0, 1)};
    if (rest_.empty()) return;

    const auto lead = static_cast<unsigned char>(rest_.front());
    const std::size_t length = sequenceLength(lead);
    if (length == 0 || length > rest_.size()) return;
    char32_t code = length == 1 ? lead : lead & (0x7F >> length);
    for (std::size_t i = 1; i < length; ++i) {
        const auto byte = static_cast<unsigned char>(rest_[i]);
        if ((byte & 0xC0) != 0x80) return;
        code = code << 6 | (byte & 0x3F);
    }
    if (!isForbidden(code, length)) now_ = {code, rest_.substr(0, length)};
}

std::string repairUtf8(std::string text) {
    if (std::ranges::all_of(text, isAscii)) return text;
    for (auto [code, bytes] : Characters(text))
        if (code == U'?') text[static_cast<std::size_t>(bytes.data() - text.data())] = '?';
    return text;
}

std::size_t utf8Charlen(std::string_view text) {
    const Characters characters(text);
    return static_cast<std::size_t>(std::distance(characters.begin(), characters.end()));
}

std::string utf8Sub(std::string_view text, int first, int last) {
    first = std::max(first, 1);
    last = std::max(last, 1);
    std::size_t begin = 0, end = 0;
    int number = 0;
    for (auto [code, bytes] : Characters(text)) {
        ++number;
        const auto at = static_cast<std::size_t>(bytes.data() - text.data());
        if (number == first) begin = at;
        if (number == last) end = at + bytes.size();
    }
    return begin < end ? std::string(text.substr(begin, end - begin)) : std::string();
}

std::string getSubUtf8Str(std::string_view text, std::size_t characters) {
    std::size_t size = 0;
    for (auto [code, bytes] : Characters(text)) {
        if (characters-- == 0) break;
        size += bytes.size();
    }
    return std::string(text.substr(0, size));
}

bool takesNoRoom(char32_t code) {
    struct Range {
        char32_t first, last;
    };
    constexpr Range kRanges[] = {{0x0300, 0x036F}, {0x0591, 0x05BD}, {0x064B, 0x065F}, {0x1AB0, 0x1AFF},
                                 {0x1DC0, 0x1DFF}, {0x200B, 0x200F}, {0x202A, 0x202E}, {0x2060, 0x2064},
                                 {0x20D0, 0x20FF}, {0xFE00, 0xFE0F}, {0xFE20, 0xFE2F}, {0xFEFF, 0xFEFF}};
    return std::ranges::any_of(kRanges, [code](const Range& r) { return code >= r.first && code <= r.last; });
}

}  // namespace qv
