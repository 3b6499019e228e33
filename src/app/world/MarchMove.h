// Where an army is at a moment: a function of the clock, so that no pause, covered page or slow frame leaves it behind.
// Armies that are to fight halt before their goal; others go on until their last men have gone into it.
#pragma once

#include "app/world/MapGeometry.h"
#include "base/Value.h"

namespace qv {

class MarchMove {
public:
    MarchMove(const Value& march, const MapGeometry&, double now, float length = 0);  // of the army

    Vec2 at(double now) const;  // its front
    Vec2 end() const { return to_; }
    double left(double now) const { return end_ > now ? end_ - now : 0; }
    float gone(double now) const { return (at(now) - start_).length(); }  // points
    float rest(double now) const { return (to_ - at(now)).length(); }
    Vec2 direction() const;                             // of the length 1
    bool flipped() const { return to_.x <= start_.x; }  // goes left, or straight up or down

    void setEnd(double end, double now);  // it was hurried or held up: goes on from where it is
    void startFrom(Vec2, double now);     // it turned round here

private:
    Vec2 start_, from_, to_;
    double begin_, end_;
};

}  // namespace qv
