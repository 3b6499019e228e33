#include "engine/Blur.h"

#include <cstdlib>

#include "engine/Texture.h"

namespace qv {

void blurInto(Texture& to, const Texture& from, Painter& painter, Size view, float step) {
    painter.drawInto(to, {0, 0, view.w, view.h}, [&](Painter& inner) {
        for (int row = -1; row <= 1; ++row)
            for (int column = -1; column <= 1; ++column) {
                const int weight = (2 - std::abs(row)) * (2 - std::abs(column));
                const auto share = static_cast<std::uint8_t>(weight * 16 - (weight == 4 ? 1 : 0));
                const Vec2 away{static_cast<float>(column) * step, static_cast<float>(row) * step};
                inner.box(
                    from, {}, {0, 0, view.w, view.h}, {away.x / view.w, away.y / view.h, 1, 1}, {255, 255, 255, share},
                    Program::Normal, Blend::Add);
            }
    });
}

}  // namespace qv
