// The curtain that falls over the old scene and rises over the new one on the way to the world map.
#pragma once

#include <functional>

namespace qv {

class QVScene;

constexpr const char* kCurtain = "curtain";  // its name in the scene

void playEntering(QVScene& old, std::function<void()> done);  // nothing can be touched from now on
void playExiting(QVScene& fresh, std::function<void()> done = {});

}  // namespace qv
