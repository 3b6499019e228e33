// Where an army is at a moment: a function of the clock, so that no pause, covered page or slow frame leaves it behind.
// Armies that are to fight halt before their goal.
#pragma once

#include "app/world/MapGeometry.h"
#include "base/Value.h"

namespace qv {

class MarchMove {
public:
    static constexpr float kHalt = 80;  // points before what is attacked

    MarchMove(const Value& march, const MapGeometry&, double now);

    Vec2 at(double now) const;
    double left(double now) const { return end_ > now ? end_ - now : 0; }
    bool flipped() const { return flipped_; }  // goes left, or straight up or down

    void setEnd(double end, double now);  // it was hurried or held up: goes on from where it is
    void startFrom(Vec2, double now);     // it turned round here

private:
    Vec2 from_, to_;
    double begin_, end_;
    bool flipped_;
};

}  // namespace qv
