// The track of a moving army: footprints from start to goal that run along with it, in the colour of whom it belongs
// to. Only what the screen shows of a long way is drawn.
#pragma once

#include "app/world/MapGeometry.h"
#include "base/Value.h"
#include "engine/Node.h"
#include "engine/Sheets.h"

namespace qv {

class QueueLine : public Node {
public:
    QueueLine(const Value& march, const MapGeometry&);

    void setQueue(const Value& march);  // a newer record of it
    const Value& march() const { return march_; }
    bool over() const;

protected:
    void draw(Painter&) override;

private:
    Value march_;
    const MapGeometry& map_;
    FrameRef picture_;
    Vec2 from_;
    float length_ = 0, angle_ = 0;
};

// The part of a way from `from` to `to` that lies in a box, as shares of its length; first > second: none of it.
std::pair<float, float> partInside(Vec2 from, Vec2 to, const Rect& box);

}  // namespace qv
