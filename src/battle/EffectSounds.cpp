// What the great attacks sound like. A skill that is not listed has a sound of its own name.
#include <algorithm>
#include <charconv>

#include "battle/EffectTable.h"

namespace qv::fight {

namespace {

struct Row {
    std::string_view file, keys;
};
constexpr Row kShared[] = {
    {"sound/jian.mp3", "1010 1050 1070 1090 2010 2050 2090 2170 2210"},
    {"sound/jian2.mp3", "1080 1100 2020 2220"},
    {"sound/qiangci.mp3", "1030 1110 2020_1 2030 2100 2110 2140 2150 2180 2190 2230"},
    {"sound/huixing.mp3", "1020 1040 1120 2040 2050_1 2060 2080 2200"},
    {"sound/dianliu.wav", "1060 2240"},
    {"sound/dian.mp3", "3030 3180 3300 3320 4030"},
    {"sound/jiaxue.mp3", "2120 3160 3240"},
};

bool lists(std::string_view keys, std::string_view key) {
    const std::size_t at = keys.find(key);
    return at != std::string_view::npos && (at + key.size() == keys.size() || keys[at + key.size()] == ' ');
}

// "sound/3040.mp3" for every skill, made once.
const std::vector<std::pair<std::string, std::string>>& ownSounds() {
    static const auto all = [] {
        std::vector<std::pair<std::string, std::string>> sounds;
        for (const FxCast& cast : allCasts()) {
            const std::string id = std::to_string(cast.id);
            sounds.emplace_back(id, "sound/" + id + ".mp3");
        }
        return sounds;
    }();
    return all;
}

}  // namespace

std::string_view effectSound(int skill, std::string_view key) {
    char digits[12];
    if (key.empty()) key = {digits, std::to_chars(digits, std::end(digits), skill).ptr};
    for (const Row& row : kShared)
        if (lists(row.keys, key)) return row.file;
    const auto own =
        std::ranges::find(ownSounds(), key, [](const auto& sound) { return std::string_view(sound.first); });
    return own == ownSounds().end() ? std::string_view() : std::string_view(own->second);
}

}  // namespace qv::fight
