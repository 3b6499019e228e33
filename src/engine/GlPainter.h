// The painter for OpenGL ES 2. It writes a frame's quads down, joins neighbours that draw alike, and hands everything
// to the card at the frame's end. What a clip hides is left out, what it cuts is cut here, so lists stay in one batch.
#pragma once

#include <array>
#include <chrono>
#include <memory>
#include <vector>

#include "engine/GlProgram.h"
#include "engine/Painter.h"

namespace qv {

class GlPainter : public Painter {
public:
    struct Pixels {
        int x = 0, y = 0, w = 0, h = 0;  // from the lower left
    };

    static constexpr double kUntilAllIsThere = 60;  // seconds: no disk is as slow as that

    GlPainter();  // with a current context
    ~GlPainter() override;

    // A frame of so many screen points, shown in this part of the window. It waits no longer than `patience` seconds
    // for pictures that are still being read; what comes later shows as soon as it is there.
    void begin(Size view, Pixels place, double patience = kUntilAllIsThere);
    void end();

    void quad(const Texture&, const Vertex (&corners)[4], Program, Blend) override;
    void clipTo(const Rect&) override;
    void endClip() override;
    void startMask() override;
    void useMask() override;
    void endMask() override;
    void drawInto(Texture&, const Rect& part, const std::function<void(Painter&)>& draw) override;
    void copyScreen(Texture&) override;

    int batches() const { return lastBatches_; }  // of the last frame

private:
    struct Edges {
        float left, low, right, high;
        friend bool operator==(const Edges&, const Edges&) = default;
    };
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
    struct Mask {
        std::size_t first = 0, end = 0;  // its batches
    };
    // Everything drawn into one picture.
    struct Layer {
        Texture* texture = nullptr;  // null: the window
        Rect part;                   // the screen points that fill it
        Pixels place;
        std::vector<Vertex> corners;
        std::vector<Batch> batches;
        std::vector<Edges> clips;
        std::vector<Mask> masks;
        Edges clip{};  // the innermost
        Stencil stencil = Stencil::Obey;
        bool masked = false;  // needs a stencil at all
    };

    using Moment = std::chrono::steady_clock::time_point;

    void halo(const Texture&, const Vertex (&corners)[4], Blend);
    bool arrived(const Texture&);
    void start(Texture*, const Rect& part, Pixels place);
    void submit();
    void bindTarget();
    void apply(const State&);
    void applyClip(const State&);
    void draw(const Batch&);
    void countFrom(std::size_t quad);
    static bool cutTo(const Edges&, Vertex (&corners)[4]);

    Layer layer_;
    std::vector<Layer> spare_;  // keep their memory
    std::array<std::unique_ptr<GlProgram>, 5> programs_;
    const GlProgram* program_ = nullptr;
    std::size_t base_ = 0;  // the quad that the card counts from
    unsigned corners_ = 0, indices_ = 0, framebuffer_ = 0, stencil_ = 0;
    Size stencilSize_;
    int lastBatches_ = 0;

    double patience_ = kUntilAllIsThere;
    Moment deadline_{};
    int fetched_ = 0;                   // textures that reached the card in this frame
    std::vector<const Texture*> late_;  // left out of this frame
};

}  // namespace qv
