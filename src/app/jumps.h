// Ways into features whose screens nobody has built yet, and into those of several features. A way moves to its
// feature's folder together with the screen.
#pragma once

namespace qv {

void registerJumps();

}  // namespace qv
