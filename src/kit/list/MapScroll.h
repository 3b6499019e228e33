// A picture larger than its view that players drag about; it remembers its place for the next time.
//     auto* map = add<MapScroll>(Stage::get().view(), MapScrollOptions{.place = "stage_map_3"});
//     map->inner().add<Sprite>("stage/map_3.png")->setAnchor({0, 0});
#pragma once

#include <string>

#include "engine/ScrollView.h"

namespace qv {

struct MapScrollOptions {
    Size contents{};  // of the whole picture
    Way way = Way::Both;
    std::string place{};  // key under which the place is kept; empty: it is not
};

class MapScroll : public ScrollView {
public:
    MapScroll(Size view, MapScrollOptions);

    void centreOn(Vec2 point);  // of the contents; as far as they reach
    void onExit() override;

private:
    std::string place_;
};

}  // namespace qv
