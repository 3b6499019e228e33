#include "engine/Shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Painter.h"
#include "engine/Texture.h"

namespace qv {

Polygon::Polygon(std::vector<Vec2> corners, Colour colour) : corners_(std::move(corners)) {
    setColour(colour);
    for (const Vec2 corner : corners_) middle_ = middle_ + corner * (1 / static_cast<float>(corners_.size()));
}

void Polygon::draw(Painter& painter) {
    if (corners_.size() < 3) return;
    const Texture& white = Textures::get().white();
    const Colour full = shownColour(), none{full.r, full.g, full.b, 0};
    const Vec2 middle = world().apply(middle_);
    // The edge fades over one point, half of it on either side.
    const auto edge = [&](std::size_t i, float outwards, Colour colour) -> Vertex {
        const Vec2 place = world().apply(corners_[i % corners_.size()]), way = place - middle;
        const float length = std::max(way.length(), 0.5f);
        const Vec2 at = place + way * (outwards / length);
        return {at.x, at.y, 0.5f, 0.5f, colour};
    };
    const Vertex centre{middle.x, middle.y, 0.5f, 0.5f, full};
    for (std::size_t i = 0; i < corners_.size(); i += 2) {
        const std::size_t last = std::min(i + 2, corners_.size());
        painter.quad(
            white, {edge(i, -0.5f, full), centre, edge(i + 1, -0.5f, full), edge(last, -0.5f, full)}, program());
    }
    for (std::size_t i = 0; i < corners_.size(); ++i)
        painter.quad(
            white, {edge(i, -0.5f, full), edge(i + 1, -0.5f, full), edge(i, 0.5f, none), edge(i + 1, 0.5f, none)},
            program());
}

std::vector<Vec2> circleCorners(float radius, int corners) {
    std::vector<Vec2> points;
    points.reserve(static_cast<std::size_t>(corners));
    for (int i = 0; i < corners; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(corners);
        points.push_back({radius + radius * std::cos(angle), radius + radius * std::sin(angle)});
    }
    return points;
}

Circle::Circle(float radius, Colour colour) : Polygon(circleCorners(radius), colour) {
    setAnchor({0.5f, 0.5f});
    setSize({2 * radius, 2 * radius});
}

Mask::Mask(Size size, std::unique_ptr<Node> shape) : shape_(std::move(shape)) { setSize(size); }

std::unique_ptr<Mask> Mask::circle(Size size) {
    auto shape = std::make_unique<Circle>(std::min(size.w, size.h) / 2, kWhite);
    shape->setPosition({size.w / 2, size.h / 2});
    return std::make_unique<Mask>(size, std::move(shape));
}

void Mask::beforeChildren(Painter& painter) {
    painter.startMask();
    paintApart(*shape_, painter, world());
    painter.useMask();
}

void Mask::afterChildren(Painter& painter) { painter.endMask(); }

}  // namespace qv
