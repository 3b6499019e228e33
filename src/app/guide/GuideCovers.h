// What a guide's cover is made of: places that take touches, and a hole at what the player shall press.
#pragma once

#include "app/guide/qvGuideManager.h"
#include "kit/qvButton.h"

namespace qv {

ButtonOptions invisibleStrip(Size);
void addSurroundings(Node* cover, const GuideCover&);
Node* addHole(Node* cover, const GuideCover&);  // with its pointer, which is returned

}  // namespace qv
