#include "practice/server/Names.h"

#include <algorithm>

#include "base/Utf8.h"

namespace qv {

namespace {

bool isBlank(char32_t code) {
    return code <= U' ' || (code >= 0x7F && code <= 0xA0) || (code >= 0x2000 && code <= 0x200A) ||
           (code >= 0x2028 && code <= 0x202F) || code == 0x205F || code == 0x3000;
}

bool isDrawn(char32_t code) { return !takesNoRoom(code) && !(code >= 0x0590 && code < 0x0E00) && code < 0x1F000; }

}  // namespace

bool isProperName(const std::string& name) {
    if (name.find_first_of("[]{}\"") != std::string::npos || name.find(kHerald) != std::string::npos) return false;
    const Characters letters(name);
    return std::all_of(letters.begin(), letters.end(), [](const auto& letter) {
        return !isBlank(letter.code) && isDrawn(letter.code);
    });
}

std::string lowered(std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char sign) { return std::tolower(sign); });
    return name;
}

std::string withoutBrackets(std::string name) {
    std::erase_if(name, [](char sign) { return sign == '[' || sign == ']'; });
    return name;
}

std::string coloured(const std::string& name, const char* colour) {
    return std::string("[color=") + colour + "]" + withoutBrackets(name) + "[/color]";
}

}  // namespace qv
