// A hero comes out of light: it falls on the place where he will stand, he is there as a white shape, and takes on his
// colours. The light has the colour of his quality.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class UnitFigure;

// He stands in his parent already, by the middle of his feet, drawn at this scale.
void comeInLight(UnitFigure& hero, float scale, double after = 0);

// What shines behind those who stand at an altar, without end.
void addStandingLight(Node& ground, Vec2 foot, const Value& hero);

}  // namespace qv
