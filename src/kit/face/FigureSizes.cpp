#include "kit/face/FigureSizes.h"

#include "engine/Files.h"

namespace qv {

const fight::BattleArt& FigureSizes::battleArt() {
    if (!art_) {
        const Files* files = Files::find();  // tests of single widgets have none
        const auto text = files ? files->read("config/figures.json") : std::nullopt;
        art_ = fight::readBattleArt(text ? Value::parse(*text).value_or(Value()) : Value());
    }
    return *art_;
}

}  // namespace qv
