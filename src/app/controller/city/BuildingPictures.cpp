#include "app/controller/city/BuildingPictures.h"

#include <algorithm>

#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"

namespace qv {

namespace {

using namespace gameSys;

// Buildings stand on different layers of the two cities, and their pictures lie with the layers.
int layerOf(int id, bool human) {
    switch (id) {
        case kBUILD_ID_BINGYING:
        case kBUILD_ID_CHENGBAO:
        case kBUILD_ID_KEJITA:
            return human ? 3 : 4;
        case kBUILD_ID_CHENGQIANG:
            return 4;
        case kBUILD_ID_NEIZHENGTING:
            return human ? 3 : 5;
        case kBUILD_ID_YILIAOSUO:
            return 5;
        case kBUILD_ID_CANGKU:
            return 3;
        default:
            return 0;
    }
}

std::string pictureOf(int id) {
    if (isOfFields(id)) return "home/res_icon_" + std::to_string(id) + ".png";
    const int layer = layerOf(id, !USER_DATA["race"].is(kRACE_NODIE));
    return layer == 0 ? "" : "home/background/" + std::to_string(layer) + "/1_" + std::to_string(id) + ".png";
}

}  // namespace

bool isOfFields(int id) { return id >= 13 && id <= 17; }

std::unique_ptr<Sprite> buildingPicture(int id, Size room) {
    const std::string name = pictureOf(id);
    if (name.empty()) return std::make_unique<Sprite>();
    auto picture = std::make_unique<Sprite>(name);
    picture->setScale(std::min({1.0f, room.w / picture->size().w, room.h / picture->size().h}));
    return picture;
}

}  // namespace qv
