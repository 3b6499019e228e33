#include "app/mitlib/FigureFolders.h"

#include "app/constant/gameSys.h"

namespace qv::qvdisplay {

std::string getHeroAniBasicPath(const Value& id) { return "card_1_" + id.text() + "/"; }

std::string getSoldierAniBasicPath(int race, const Value& id, bool enemy) {
    const bool coloured = enemy && race != gameSys::kRACE_NEUTRAL;
    return "card_2_" + id.text() + (coloured ? "_1/" : "/");
}

}  // namespace qv::qvdisplay
