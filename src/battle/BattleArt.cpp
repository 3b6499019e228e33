#include "battle/BattleArt.h"

#include <cmath>

namespace qv::fight {

namespace {

constexpr std::pair<const char*, double FigureRow::*> kFields[] = {
    {"w", &FigureRow::w},      {"h", &FigureRow::h},     {"ow", &FigureRow::ow},   {"oh", &FigureRow::oh},
    {"ox", &FigureRow::ox},    {"oy", &FigureRow::oy},   {"oc", &FigureRow::oc},   {"fx", &FigureRow::fx},
    {"fw", &FigureRow::fw},    {"atx", &FigureRow::atx}, {"aty", &FigureRow::aty}, {"hit", &FigureRow::hit},
    {"over", &FigureRow::over}};

FigureRow readRow(const Value& value, FigureRow row) {
    for (const auto& [name, field] : kFields) {
        const double number = value[name].num(row.*field);
        if (std::abs(number) < 10000) row.*field = number;
    }
    row.shoots = row.shoots || value["atx"].present() || value["aty"].present();
    row.w = std::max(row.w, 0.0);
    row.h = std::max(row.h, 0.0);
    row.hit = std::max(row.hit, 0.0);
    row.over = std::max(row.over, std::max(row.hit, 0.05));
    return row;
}

template <class Map>
auto findOr(const Map& map, std::string_view key, const typename Map::mapped_type& otherwise) {
    const auto found = map.find(key);
    return found == map.end() ? &otherwise : &found->second;
}

}  // namespace

const FigureRow& BattleArt::heroRow(std::string_view ico) const { return *findOr(heroes, ico, hero); }

const FigureRow& BattleArt::soldierRow(std::string_view ico, bool rides) const {
    return *findOr(soldiers, ico, rides ? rider : soldier);
}

int BattleArt::frameCount(std::string_view sheet) const {
    static constexpr int usual = 8;
    return *findOr(frames, sheet, usual);
}

BattleArt readBattleArt(const Value& value) {
    BattleArt art;
    art.hero = readRow(value["hero"], art.hero);
    art.soldier = readRow(value["soldier"], art.soldier);
    art.rider = readRow(value["rider"], art.rider);
    const Value heroes = value["heroes"], soldiers = value["soldiers"], frames = value["frames"];
    for (const std::string& ico : heroes.keys()) art.heroes[ico] = readRow(heroes[ico], {});
    for (const std::string& ico : soldiers.keys()) art.soldiers[ico] = readRow(soldiers[ico], {});
    for (const std::string& sheet : frames.keys()) {
        const double count = frames[sheet].num();
        if (count >= 1 && count <= 200) art.frames[sheet] = static_cast<int>(count);
    }
    return art;
}

}  // namespace qv::fight
