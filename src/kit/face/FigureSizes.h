// How large the figures are and when they strike, as the files say that this login found.
#pragma once

#include <memory>
#include <optional>

#include "base/Single.h"
#include "battle/BattleArt.h"
#include "battle/FightRecord.h"

namespace qv {

class FigureSizes : public Single<FigureSizes> {
public:
    const fight::BattleArt& battleArt();
    // The same, with what only the art of this battle's heroes can tell: when they strike, and how many frames their
    // great attacks have.
    std::shared_ptr<const fight::BattleArt> battleArt(const fight::FightRecord&);

private:
    std::optional<fight::BattleArt> art_;
};

}  // namespace qv
