// The painter for OpenGL ES 2. It writes a frame down and hands everything to the card at its end, batch by batch.
#pragma once

#include <array>
#include <chrono>
#include <memory>
#include <vector>

#include "engine/DrawList.h"
#include "engine/GlProgram.h"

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
    void flush();              // where no show() follows: else the driver keeps every frame, and all that lies in it
    void copyFrame(Texture&);  // what end() has drawn, without the pictures that came too late for it
    void beginBeside(const Rect& part, Pixels place);  // more of the same frame, around what end() has drawn

    void quad(const Texture& texture, const Vertex (&corners)[4], Program program, Blend blend) override {
        layer_.list.quad(texture, corners, program, blend);
    }
    void clipTo(const Rect& screen) override { layer_.list.clipTo(screen); }
    void endClip() override { layer_.list.endClip(); }
    bool hides(const Rect& screen) const override { return layer_.list.hides(screen); }
    void startMask() override { layer_.list.startMask(); }
    void useMask() override { layer_.list.useMask(); }
    void endMask() override { layer_.list.endMask(); }
    void drawInto(Texture&, const Rect& part, const std::function<void(Painter&)>& draw) override;
    void copyScreen(Texture&) override;

    int batches() const { return lastBatches_; }  // of the last frame

private:
    // A list, and where it is drawn.
    struct Layer {
        Texture* texture = nullptr;  // null: the window
        Pixels place;
        DrawList list;
    };

    using Moment = std::chrono::steady_clock::time_point;

    bool arrived(const Texture&);
    void start(Texture*, const Rect& part, Pixels place);
    void submit();
    void bindTarget();
    void apply(const DrawList::State&);
    void applyClip(const DrawList::State&);
    void draw(const DrawList::Batch&);
    void countFrom(std::size_t quad);

    Layer layer_;
    std::vector<Layer> spare_;  // keep their memory
    std::array<std::unique_ptr<GlProgram>, 6> programs_;
    const GlProgram* program_ = nullptr;
    std::size_t base_ = 0;  // the quad that the card counts from
    unsigned corners_ = 0, indices_ = 0, framebuffer_ = 0, stencil_ = 0;
    Size stencilSize_;
    int lastBatches_ = 0;
    bool adds_ = false;    // to what the window shows
    bool copies_ = false;  // a frame that was drawn already

    double patience_ = kUntilAllIsThere;
    Moment deadline_{};
    int fetched_ = 0;                   // textures that reached the card in this frame
    std::vector<const Texture*> late_;  // left out of this frame
};

}  // namespace qv
