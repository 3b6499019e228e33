#include "app/controller/world/PlaceTexts.h"

#include "app/constant/I18N.h"
#include "app/player/PlayerTables.h"
#include "app/world/worldSys.h"

namespace qv {

std::string placeText(const Value& id) {
    const GridXY at = worldSys::get().map.sIdxToSxy({id.integer()});
    return I18N("K:%d X:%d Y:%d", USER_DATA["world_lev"], at.x, at.y);
}

}  // namespace qv
