#include "kit/PlaneGeometry.h"

#include <numbers>

namespace qv::qvdisplay {

float convertAngleToRadians(float degrees) { return degrees / 180 * std::numbers::pi_v<float>; }
float convertRadiansToAngle(float radians) { return radians / std::numbers::pi_v<float> * 180; }
float calculateRadians(Vec2 from, Vec2 to) { return std::atan2(to.y - from.y, to.x - from.x); }
float calculateAngle(Vec2 from, Vec2 to) { return convertRadiansToAngle(calculateRadians(from, to)); }
float getAngle(Vec2 from, Vec2 to) {
    const float angle = calculateAngle(from, to);
    return angle < -90 ? angle + 360 : angle;
}
float calculateDistance(Vec2 from, Vec2 to) { return (to - from).length(); }

bool calculateIntersects(const Rect& a, const Rect& b) {
    return a.x <= b.x + b.w && b.x <= a.x + a.w && a.y <= b.y + b.h && b.y <= a.y + a.h;
}

}  // namespace qv::qvdisplay
