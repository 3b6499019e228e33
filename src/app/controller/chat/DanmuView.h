// Comments that fly across the screen, each in the next of twelve rows. They cannot be touched.
#pragma once

#include <array>

#include "base/Random.h"
#include "base/Value.h"
#include "engine/Sprite.h"

namespace qv {

class DanmuView : public Clip {
public:
    explicit DanmuView(Size);

    void showMsgWithText(const Value& message);
    bool cuts(Vec2) const override { return true; }  // whatever links a comment holds

private:
    std::array<double, 12> rowTimes_{};  // seconds until the comments already given to a row have flown
    std::size_t row_ = 0;                // of the next one
    Random dice_;
};

}  // namespace qv
