// The room beside a view that does not fill its window: what the view shows goes on there, out of focus.
#pragma once

#include "engine/Display.h"
#include "engine/GlPainter.h"
#include "engine/Texture.h"

namespace qv {

class Beside {
public:
    void paint(GlPainter&, const Display&);  // after the frame, from which it is made

private:
    void blur(GlPainter&, Size view);

    TextureRef blurred_, between_;
};

}  // namespace qv
