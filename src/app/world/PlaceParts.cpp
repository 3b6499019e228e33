#include "app/world/PlaceParts.h"

#include <algorithm>

#include "app/player/PlayerTables.h"
#include "app/world/tile/TiledBase.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"

namespace qv {

namespace {

constexpr const char* kSheets[] = {"world/city/city_tj_0", "world/city/city_tj_1", "world/city/city_tj_2",
                                   "world/city/city_tj_3", "world/city/city_tj_4", "world/worldres/worldres_tj_0"};

}  // namespace

std::string placeText(const Value& id) {
    const GridXY at = worldSys::get().map.sIdxToSxy({id.integer()});
    return I18N("K:%d X:%d Y:%d", USER_DATA["world_lev"], at.x, at.y);
}

std::string frameName(int a, int b) { return "tile_" + std::to_string(a) + "_" + std::to_string(b); }
FrameRef getSpriteFrame(int a, int b) { return Sheets::get().frame(frameName(a, b)); }

std::unique_ptr<Node> placePicture(const Value& cell, Size box, float mostScale) {
    for (const char* sheet : kSheets) Sheets::get().load(std::string(sheet) + ".plist");  // the map may be closed
    auto made = std::make_unique<Node>();
    made->setSize(box);
    TiledBase* tile = made->add(ItemTiled::create(cell));
    const Rect picture = tile->pictureBox();
    const float scale = std::min({mostScale, box.w / std::max(1.0f, picture.w), box.h / std::max(1.0f, picture.h)});
    const Vec2 middle{tile->size().w / 2, tile->size().h / 2};
    tile->setScale(scale);
    tile->setPosition({box.w / 2 - (picture.middle().x - middle.x) * scale, (middle.y - picture.y) * scale});
    return made;
}

}  // namespace qv
