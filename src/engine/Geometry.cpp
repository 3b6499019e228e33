#include "engine/Geometry.h"

#include <algorithm>

namespace qv {

Transform Transform::then(const Transform& o) const {
    return {o.a * a + o.c * b, o.b * a + o.d * b,          o.a * c + o.c * d,
            o.b * c + o.d * d, o.a * tx + o.c * ty + o.tx, o.b * tx + o.d * ty + o.ty};
}

Transform Transform::inverse() const {
    const float area = a * d - b * c;
    if (area == 0) return {0, 0, 0, 0, 0, 0};
    const float k = 1 / area;
    return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}

Rect Transform::box(Rect r) const {
    const Vec2 corners[] = {
        apply({r.x, r.y}), apply({r.x + r.w, r.y}), apply({r.x, r.y + r.h}), apply({r.x + r.w, r.y + r.h})};
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [low, high] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {left, low, right - left, high - low};
}

}  // namespace qv
