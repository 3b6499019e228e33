// A picture of which only a share shows.
#pragma once

#include "engine/Sprite.h"

namespace qv {

enum class Fill : std::uint8_t { FromLeft, Clockwise };  // the latter from the top around the middle

class ProgressBar : public Node {
public:
    explicit ProgressBar(std::string_view picture, Fill = Fill::FromLeft);

    void setPercent(float);  // held to 0 … 100; what is no number counts as 0
    float percent() const { return percent_; }
    std::string_view content() const override { return picture_; }

protected:
    void draw(Painter&) override;

private:
    void drawRound(Painter&);

    std::string picture_;
    FrameRef frame_;
    Fill fill_;
    float percent_ = 0;
};

Action progressTo(float percent, double seconds);  // for a ProgressBar

}  // namespace qv
