#include "app/world/MarchMove.h"

#include <algorithm>

#include "app/world/March.h"

namespace qv {

namespace {
constexpr double kShort = 0.05;  // seconds: as good as over
constexpr float kHalt = 80;      // points before what is attacked
}  // namespace

MarchMove::MarchMove(const Value& march, const MapGeometry& map, double now, float length)
    : begin_(march["begintime"].num(now)), end_(march["time"].num()) {
    const MarchWay way = map.getAngleAndDistance(
        sIdxTocIdx({march["from"].integer()}), sIdxTocIdx({march["to"].integer()}), march["status"].integer());
    start_ = from_ = way.from;
    to_ = way.to;
    const float beyond = queueNeedATK(march) ? -kHalt : length;
    if (way.distance > kHalt) to_ = way.from + (way.to - way.from) * (1 + beyond / way.distance);
}

Vec2 MarchMove::at(double now) const {
    if (end_ - begin_ < kShort) return to_;
    const double share = std::clamp((now - begin_) / (end_ - begin_), 0.0, 1.0);
    return from_ + (to_ - from_) * static_cast<float>(share);
}

Vec2 MarchMove::direction() const {
    const Vec2 way = to_ - start_;
    return way.length() > 0 ? way * (1 / way.length()) : Vec2{1, 0};
}

void MarchMove::setEnd(double end, double now) {
    if (end == end_) return;
    startFrom(at(now), now);
    end_ = end;
}

void MarchMove::startFrom(Vec2 here, double now) {
    from_ = here;
    begin_ = now;
}

}  // namespace qv
