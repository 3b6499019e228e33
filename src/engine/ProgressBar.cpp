#include "engine/ProgressBar.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Texture.h"

namespace qv {

ProgressBar::ProgressBar(std::string_view picture, Fill fill)
    : picture_(picture), frame_(findPicture(picture)), fill_(fill) {
    setAnchor({0.5f, 0.5f});
    setSize(frame_ ? frame_->full : Size{1, 1});
}

void ProgressBar::setPercent(float percent) { percent_ = percent > 0 ? std::min(percent, 100.0f) : 0; }

void ProgressBar::draw(Painter& painter) {
    if (!frame_ || percent_ <= 0) return;
    if (fill_ == Fill::Clockwise) return drawRound(painter);
    const float share = percent_ / 100;
    const Piece piece =
        cutPiece(*frame_, {0, 0, frame_->full.w * share, frame_->full.h}, {0, 0, size().w * share, size().h});
    painter.box(*frame_->texture, world(), piece.own, piece.spot, shownColour(), program());
}

// A fan of rays from the middle to the border, with one in each corner that it passes.
void ProgressBar::drawRound(Painter& painter) {
    constexpr double kTurn = 2 * std::numbers::pi;
    const Piece all = cutPiece(*frame_, {0, 0, frame_->full.w, frame_->full.h}, {0, 0, size().w, size().h});
    const Vec2 half{all.own.w / 2, all.own.h / 2};
    const auto at = [&](double angle) -> Vertex {  // clockwise from the top
        const float x = static_cast<float>(std::sin(angle)), y = static_cast<float>(std::cos(angle));
        const float reach = 1 / std::max(std::abs(x) / half.x, std::abs(y) / half.y);
        const Vec2 own{half.x + x * reach, half.y + y * reach};
        const Vec2 screen = world().apply({all.own.x + own.x, all.own.y + own.y});
        return {
            screen.x, screen.y, all.spot.x + all.spot.w * own.x / all.own.w,
            all.spot.y + all.spot.h * (1 - own.y / all.own.h), shownColour()};
    };
    const Vec2 centre = world().apply(all.own.middle());
    const Vertex middle{centre.x, centre.y, all.spot.x + all.spot.w / 2, all.spot.y + all.spot.h / 2, shownColour()};
    const double corner = std::atan2(half.x, half.y), end = kTurn * static_cast<double>(percent_) / 100;
    double from = 0;
    for (const double stop : {corner, kTurn / 2 - corner, kTurn / 2 + corner, kTurn - corner, kTurn}) {
        const double to = std::min(stop, end);
        if (to <= from) break;
        const Vertex last = at(to);
        painter.quad(*frame_->texture, {at(from), middle, last, last}, program());
        from = to;
    }
}

Action progressTo(float percent, double seconds) {
    return tween(seconds, [percent, from = -1.0f](Node& node, float progress) mutable {
        auto* bar = dynamic_cast<ProgressBar*>(&node);
        if (!bar) return;
        if (from < 0) from = bar->percent();
        bar->setPercent(from + (percent - from) * progress);
    });
}

}  // namespace qv
