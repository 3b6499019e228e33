// How large the figures are and when they strike, as the files say that this login found.
#pragma once

#include <optional>

#include "base/Single.h"
#include "battle/BattleArt.h"

namespace qv {

class FigureSizes : public Single<FigureSizes> {
public:
    const fight::BattleArt& battleArt();

private:
    std::optional<fight::BattleArt> art_;
};

}  // namespace qv
