#include "practice/server/Names.h"

#include <algorithm>

#include "base/Utf8.h"
#include "practice/server/World.h"
#include "practice/server/arena/Rivals.h"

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

std::string nameFault(const World& world, const std::string& name) {
    const std::size_t length = utf8Charlen(name);
    if (length < 2 || length > 8) return "名字长度为2-8个字";
    if (!isProperName(name)) return "名字含有非法字符";
    if (world.lordNamed(name).present() || isRival(name)) return "该名字已被使用";
    return {};
}

std::string lowered(std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char sign) { return std::tolower(sign); });
    return name;
}

}  // namespace qv
