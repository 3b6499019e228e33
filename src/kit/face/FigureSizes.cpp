#include "kit/face/FigureSizes.h"

#include <algorithm>

#include "battle/EffectTable.h"
#include "engine/Files.h"
#include "kit/face/UnitFigure.h"

namespace qv {

namespace {

Value readJson(const std::string& file) {
    const Files* files = Files::find();  // tests of single widgets have none
    const auto text = files ? files->read(file) : std::nullopt;
    return text ? Value::parse(*text).value_or(Value()) : Value();
}

void learnBlow(fight::BattleArt& art, const std::string& ico) {
    const Value attack = readJson(getHeroAniBasicPath(ico) + "skeleton.json")["animations"]["attack"];
    fight::FigureRow row = art.heroRow(ico);
    for (const Value& event : attack["events"].rows()) {
        if (event.at(1).sameText("attack_frame")) row.hit = event.at(0).num();
        if (event.at(1).sameText("attack_over")) row.over = event.at(0).num();
    }
    row.over = std::max(row.over, row.hit);
    art.heroes.insert_or_assign(ico, row);
}

void learnFrames(fight::BattleArt& art, std::string_view file) {
    constexpr std::string_view kFolder = "skill/", kSheet = ".plist";
    if (!file.ends_with(kSheet)) return;
    const auto frames = readJson(std::string(file))["frames"].keys().size();
    file = file.substr(kFolder.size(), file.size() - kFolder.size() - kSheet.size());
    if (frames > 0) art.frames.insert_or_assign(std::string(file), static_cast<int>(frames));
}

}  // namespace

const fight::BattleArt& FigureSizes::battleArt() {
    if (!art_) {
        art_ = fight::readBattleArt(readJson("config/figures.json"));
    }
    return *art_;
}

std::shared_ptr<const fight::BattleArt> FigureSizes::battleArt(const fight::FightRecord& record) {
    auto art = std::make_shared<fight::BattleArt>(battleArt());
    for (const auto& team : record.teams)
        for (const fight::Entry& entry : team) {
            learnBlow(*art, entry.hero.ico);
            for (const std::string& file : fight::effectFiles(entry.hero.attack_2.attack)) learnFrames(*art, file);
            if (!entry.army) continue;
            for (const std::string& file : fight::effectFiles(entry.army->attack_2.attack)) learnFrames(*art, file);
        }
    return art;
}

}  // namespace qv
