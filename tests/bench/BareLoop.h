// What the engine is measured against: the same quads from the same textures in the same order, moved and drawn by
// OpenGL ES 2 alone.
#pragma once

#include <memory>
#include <vector>

#include "engine/Painter.h"

namespace qv {

class Engine;

// The engine's side of the comparison: draws the scene as it stands and waits for the card.
void drawScene(Engine&);

class BareLoop {
public:
    explicit BareLoop(Size view);
    ~BareLoop();
    BareLoop(const BareLoop&) = delete;
    BareLoop& operator=(const BareLoop&) = delete;

    Painter& recorder();  // what is drawn to it is what frame() draws
    void frame(Vec2 moved);

private:
    class Recorder;
    struct Run {
        unsigned texture;
        std::size_t first, count;
    };

    Size view_;
    std::unique_ptr<Recorder> recorder_;
    std::vector<Vertex> home_, now_;
    std::vector<Run> runs_;
    unsigned program_, corners_, indices_;
};

}  // namespace qv
