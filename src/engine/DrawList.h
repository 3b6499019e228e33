// What is to be drawn into one picture: quads, of which neighbours that draw alike are joined into batches. What a clip
// or a solid picture above hides is left out and what they cut is cut here, so that lists stay in one batch and a
// window costs no more than what it covers. Knows nothing of the graphics card.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Painter.h"

namespace qv {

class DrawList {
public:
    struct Edges {
        float left = 0, low = 0, right = 0, high = 0;
        friend bool operator==(const Edges&, const Edges&) = default;
    };
    // How quads meet the stencil: they show only where all masks let them, or make a mask, or take it back.
    enum class Stencil : std::uint8_t { Obey, Raise, Lower };
    struct State {
        const Texture* texture = nullptr;
        Program program = Program::Normal;
        Blend blend = Blend::Over;
        Stencil stencil = Stencil::Obey;
        std::uint8_t masks = 0;  // how many masks cover this
        bool solid = false;      // nothing shines through: needs no blending
        bool cut = false;        // by `clip`
        Edges clip{};
        friend bool operator==(const State&, const State&) = default;
    };
    struct Batch {
        State state;
        std::size_t first = 0, count = 0;  // quads
    };

    void start(const Rect& part);  // empties it; this part of the screen fills the picture

    // As a painter has them
    void quad(const Texture&, const Vertex (&corners)[4], Program, Blend);
    void clipTo(const Rect&);
    void endClip();
    bool hides(const Rect&) const;
    void startMask();
    void useMask();
    void endMask();

    const Rect& part() const { return part_; }
    const std::vector<Vertex>& corners() const { return corners_; }  // four a quad
    const std::vector<Batch>& batches() const { return batches_; }
    bool masked() const { return masked_; }  // needs a stencil at all

private:
    struct Mask {
        std::size_t first = 0, end = 0;  // its batches
    };

    void hide(const Edges&);

    Rect part_;
    std::vector<Vertex> corners_, whole_;  // `whole_`: while some are being cut
    std::vector<Batch> batches_;
    std::vector<Edges> clips_;  // those around the innermost
    std::vector<Mask> masks_;
    Edges clip_;
    Stencil stencil_ = Stencil::Obey;
    bool masked_ = false;
};

}  // namespace qv
