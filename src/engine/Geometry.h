// Points, boxes and the transform of a node. Design units, origin at the lower left, y upwards.
#pragma once

#include <cmath>

#include "base/Colour.h"

namespace qv {

struct Vec2 {
    float x = 0, y = 0;
    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
    friend bool operator==(Vec2, Vec2) = default;
    float length() const { return std::sqrt(x * x + y * y); }
};

struct Size {
    float w = 0, h = 0;
    friend bool operator==(Size, Size) = default;
};

struct Rect {
    float x = 0, y = 0, w = 0, h = 0;
    bool contains(Vec2 p) const { return p.x >= x && p.x <= x + w && p.y >= y && p.y <= y + h; }
    Vec2 middle() const { return {x + w / 2, y + h / 2}; }
    friend bool operator==(Rect, Rect) = default;
};

constexpr Colour kWhite{255, 255, 255, 255};
constexpr Colour kBlack{0, 0, 0, 255};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Transform then(const Transform& outer) const;  // this first, then the outer one
    Transform inverse() const;                     // of a flattened transform: everything maps to 0
    Rect box(Rect) const;                          // axis-aligned around the transformed corners
};

}  // namespace qv
