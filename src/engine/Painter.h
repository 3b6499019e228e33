// Draws quads in as few batches as their order allows. Nodes call it from draw(); positions are screen points.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/Geometry.h"

namespace qv {

class Texture;

// Grey: each channel is 0.4 × (red + green + blue), DarkGrey: 0.23 ×; tint and opacity do not show. Blur: opaque and
// soft. Shape: the colour alone where the picture is. Light, for nodes: the picture within its Outline.
enum class Program : std::uint8_t { Normal, Grey, DarkGrey, Blur, Shape, Light };

enum class Blend : std::uint8_t { Over, Add };

struct Vertex {
    float x = 0, y = 0;  // screen points
    float u = 0, v = 0;  // share of the texture, from its upper left corner
    Colour colour;       // multiplies the picture; alpha not yet multiplied in
};

class Painter {
public:
    virtual ~Painter() = default;

    // A rectangle of a node: `own` in the node's points, `spot` the share of the texture, from its upper left corner.
    void box(
        const Texture&, const Transform& world, const Rect& own, const Rect& spot, Colour, Program = Program::Normal,
        Blend = Blend::Over);

    // Corners: lower left, lower right, upper left, upper right.
    virtual void quad(const Texture&, const Vertex (&corners)[4], Program = Program::Normal, Blend = Blend::Over) = 0;
    virtual void clipTo(const Rect& screen) = 0;  // inside what is clipped already
    virtual void endClip() = 0;
    virtual bool hides(const Rect&) const { return false; }  // nothing of this part of the screen would show

    // Clips of any shape: what is drawn between startMask() and useMask() shows nothing itself but lets through
    // what follows until endMask(). Masks may lie in masks.
    virtual void startMask() {}
    virtual void useMask() {}
    virtual void endMask() {}

    // Draws into a texture instead of the screen: `part` of the screen points fills it.
    virtual void drawInto(Texture&, const Rect& part, const std::function<void(Painter&)>& draw) = 0;
    virtual void copyScreen(Texture&) = 0;  // what this frame has drawn so far
};

}  // namespace qv
