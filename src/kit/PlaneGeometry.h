// Angles, distances and overlaps of points and boxes. 0 degrees points right, positive angles turn to the left.
#pragma once

#include "engine/Geometry.h"

namespace qv::qvdisplay {

float convertAngleToRadians(float degrees);
float convertRadiansToAngle(float radians);
float calculateRadians(Vec2 from, Vec2 to);
float calculateAngle(Vec2 from, Vec2 to);
float getAngle(Vec2 from, Vec2 to);  // the same from -90 up to 270
float calculateDistance(Vec2 from, Vec2 to);
bool calculateIntersects(const Rect&, const Rect&);  // boxes that only touch count too

}  // namespace qv::qvdisplay
