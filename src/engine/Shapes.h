// Shapes in one colour, and masks that cut their children to a shape.
#pragma once

#include <vector>

#include "engine/Node.h"

namespace qv {

// Filled, with soft edges. Corners in own coordinates, one after the other around a shape without dents.
class Polygon : public Node {
public:
    Polygon(std::vector<Vec2> corners, Colour);

protected:
    void draw(Painter&) override;

private:
    std::vector<Vec2> corners_;
    Vec2 middle_;
};

std::vector<Vec2> circleCorners(float radius, int corners = 100);  // around (radius, radius)

// A circle as large as its node; stands on its middle.
class Circle : public Polygon {
public:
    Circle(float radius, Colour);
};

// Shows of its children only what lies in the shape; the shape itself is not seen. Any node will do as one: of
// pictures, what is at least half opaque lets through. For upright rectangles Clip is cheaper.
class Mask : public Node {
public:
    Mask(Size, std::unique_ptr<Node> shape);
    static std::unique_ptr<Mask> circle(Size);  // the largest one in the middle
    bool cuts(Vec2 screen) const override { return !screenBox().contains(screen); }

protected:
    void beforeChildren(Painter&) override;
    void afterChildren(Painter&) override;

private:
    std::unique_ptr<Node> shape_;
};

}  // namespace qv
