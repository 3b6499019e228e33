// Puts a part into a panel by any of its points:
//     place(*panel, qvdisplay::newLabel2(hero["name"], 18), {20, 40}, kByLeft);
#pragma once

#include <memory>

#include "engine/Node.h"

namespace qv {

inline constexpr Vec2 kByMiddle{0.5f, 0.5f}, kByLeft{0, 0.5f}, kByRight{1, 0.5f}, kByTop{0.5f, 1}, kByBottom{0.5f, 0};
inline constexpr Vec2 kByTopLeft{0, 1}, kByTopRight{1, 1}, kByBottomLeft{0, 0}, kByBottomRight{1, 0};

void placeNode(Node& parent, std::unique_ptr<Node> part, Vec2 at, Vec2 point);

template <class T>
T* place(Node& parent, std::unique_ptr<T> part, Vec2 at, Vec2 point = kByMiddle) {
    T* const placed = part.get();
    placeNode(parent, std::move(part), at, point);
    return placed;
}

// The same for a part that is made here: place<Sprite>(*panel, {44, 20}, kByLeft, "home/ico_ap.png");
template <class T, class... A>
T* place(Node& parent, Vec2 at, Vec2 point, A&&... arguments) {
    return place(parent, std::make_unique<T>(std::forward<A>(arguments)...), at, point);
}

}  // namespace qv
