#include "app/controller/world/GroundLayer.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/Painter.h"
#include "engine/Stage.h"

namespace qv {

GroundLayer::GroundLayer(const WorldLand& land) : land_(land) { setSize(land.map().contentSize()); }

const FrameRef& GroundLayer::picture(int number) {
    FrameRef& frame = pictures_[static_cast<std::size_t>(number)];
    if (!frame) frame = findPicture("world/ground/ground_" + std::to_string(number) + ".png");
    return frame;
}

void GroundLayer::draw(Painter& painter) {
    const MapGeometry& map = land_.map();
    const Size view = Stage::get().view();
    const Rect seen = world().inverse().box({0, 0, view.w, view.h});
    const auto wide = static_cast<float>(map.tw), half = static_cast<float>(map.th) / 2;
    const auto row = [&](float y) { return map.h + 1 - static_cast<int>(std::floor(y / half)); };
    const auto column = [&](float x) { return static_cast<int>(std::floor(x / wide)); };
    shown_.clear();
    for (int y = row(seen.y + seen.h) - 1; y <= row(seen.y) + 1; ++y)
        for (int x = column(seen.x); x <= column(seen.x + seen.w) + 1; ++x)
            if (const FrameRef& frame = picture(land_.ground({x, y})))
                shown_.emplace_back(frame.get(), map.mapXYToGLxy({x, y}) - Vec2{wide / 2, half});
    // Neighbours do not overlap, so pictures of one sheet may come together.
    std::ranges::stable_sort(shown_, {}, [](const auto& cell) { return cell.first->texture.get(); });
    for (const auto& [frame, corner] : shown_) {
        const Piece piece = cutPiece(*frame, {0, 0, wide, 2 * half}, {corner.x, corner.y, wide, 2 * half});
        painter.box(*frame->texture, world(), piece.own, piece.spot, shownColour());
    }
}

}  // namespace qv
