// Pictures out of focus.
#pragma once

#include "engine/Painter.h"

namespace qv {

// `from` fills the view and is laid over itself nine times, each `step` points beside the last: weights 1 2 1 by 1 2 1.
void blurInto(Texture& to, const Texture& from, Painter&, Size view, float step);

}  // namespace qv
