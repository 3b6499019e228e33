#include "app/world/MapPlates.h"

namespace qv {

std::unique_ptr<Scale9> createMapPlate(Size size) {
    return std::make_unique<Scale9>("home/ico_9bg.png", Rect{}, Rect{23, 14, 4, 4}, size);
}

std::unique_ptr<Scale9> createNameBand(float width) {
    return std::make_unique<Scale9>("home/pa_btframe_1.png", Rect{}, Rect{60, 10, 80, 20}, Size{width, 30});
}

}  // namespace qv
