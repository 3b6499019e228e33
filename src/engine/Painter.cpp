#include "engine/Painter.h"

namespace qv {

void Painter::box(
    const Texture& texture, const Transform& world, const Rect& own, const Rect& spot, Colour colour, Program program,
    Blend blend) {
    const Vec2 corner = world.apply({own.x, own.y});
    const Vec2 right{world.a * own.w, world.b * own.w}, up{world.c * own.h, world.d * own.h};
    const float far = spot.x + spot.w, low = spot.y + spot.h;
    quad(
        texture,
        {{corner.x, corner.y, spot.x, low, colour},
         {corner.x + right.x, corner.y + right.y, far, low, colour},
         {corner.x + up.x, corner.y + up.y, spot.x, spot.y, colour},
         {corner.x + right.x + up.x, corner.y + right.y + up.y, far, spot.y, colour}},
        program, blend);
}

}  // namespace qv
