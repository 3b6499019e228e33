// Draws quads in as few batches as their order allows. Nodes call it from draw(); positions are screen points.
#pragma once

#include <cstdint>

#include "engine/Geometry.h"

namespace qv {

class Texture;

enum class Program : std::uint8_t { Normal, Grey, Light, Blur };
enum class Blend : std::uint8_t { Over, Add, Replace };

struct Vertex {
    float x = 0, y = 0;  // screen points
    float u = 0, v = 0;  // share of the texture, from its upper left corner
    Colour colour;       // multiplies the picture; alpha not yet multiplied in
};

class Painter {
public:
    virtual ~Painter() = default;

    // Corners: lower left, lower right, upper left, upper right.
    virtual void quad(const Texture&, const Vertex (&corners)[4], Program = Program::Normal, Blend = Blend::Over) = 0;
    virtual void clipTo(const Rect& screen) = 0;  // inside what is clipped already
    virtual void endClip() = 0;
};

}  // namespace qv
