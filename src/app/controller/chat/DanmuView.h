// Comments that fly across the screen, each in the next of up to twelve rows. They cannot be touched. When more is said
// than can fly by, what would come too late is left out.
#pragma once

#include <array>

#include "base/Random.h"
#include "base/Value.h"
#include "engine/Sprite.h"

namespace qv {

class DanmuView : public Clip {
public:
    explicit DanmuView(Size);

    void setRightEdge(float x) { setSize({x, size().h}); }         // they come out from behind what lies there
    void showMsgWithText(const Value& message, double after = 0);  // seconds
    bool cuts(Vec2) const override { return true; }                // whatever links a comment holds

private:
    void fly(const Value& message, std::size_t row, double seconds);

    static constexpr std::size_t kRows = 12;
    std::array<double, kRows> free_{};  // when the comments already given to a row have flown
    std::size_t rows_, next_ = 0;       // as many as there is room for
    Random dice_;
};

}  // namespace qv
