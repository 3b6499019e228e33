#include "app/controller/world/march/QueueLine.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/world/March.h"
#include "engine/Painter.h"
#include "engine/Stage.h"

namespace qv {

namespace {

constexpr double kPace = 60;   // points a second
constexpr int kComesHere = 4;  // the picture for strangers who march from or to the player's city

int pictureOf(const Value& march) {
    const Value home = USER_DATA["world_loc"];
    const Relation whose = getRel(march);
    const bool here = home.present() && (march["from"].sameText(home) || march["to"].sameText(home));
    return whose == Relation::Other && here ? kComesHere : static_cast<int>(whose);
}

}  // namespace

std::pair<float, float> partInside(Vec2 from, Vec2 to, const Rect& box) {
    float first = 0, last = 1;
    const auto cut = [&](float start, float way, float low, float high) {
        if (way == 0) {
            if (start < low || start > high) first = 2;
            return;
        }
        const float a = (low - start) / way, b = (high - start) / way;
        first = std::max(first, std::min(a, b));
        last = std::min(last, std::max(a, b));
    };
    cut(from.x, to.x - from.x, box.x, box.x + box.w);
    cut(from.y, to.y - from.y, box.y, box.y + box.h);
    return {first, last};
}

QueueLine::QueueLine(const Value& march, const MapGeometry& map) : map_(map) { setQueue(march); }

void QueueLine::setQueue(const Value& march) {
    march_ = march;
    picture_ = findPicture("world/foot_" + std::to_string(pictureOf(march)) + ".png");
    const MarchWay way = map_.getAngleAndDistance(
        sIdxTocIdx({march["from"].integer()}), sIdxTocIdx({march["to"].integer()}), march["status"].integer());
    from_ = way.from;
    length_ = way.distance;
    angle_ = way.angle * std::numbers::pi_v<float> / 180;
}

bool QueueLine::over() const {
    return !isMoving(march_["status"].integer()) || march_["time"].num() <= qvdisplay::serverTime();
}

void QueueLine::draw(Painter& painter) {
    if (!picture_) return;
    const Size view = Stage::get().view(), foot = picture_->full;
    const Vec2 along{std::cos(angle_), std::sin(angle_)};
    const Rect seen = world().inverse().box({-foot.w, -foot.w, view.w + 2 * foot.w, view.h + 2 * foot.w});
    const auto [first, last] = partInside(from_, from_ + along * length_, seen);
    if (first >= last) return;
    const Transform line = Transform{along.x, along.y, -along.y, along.x, from_.x, from_.y}.then(world());
    const auto run = static_cast<float>(
        std::fmod(static_cast<double>(qvdisplay::serverMilliseconds()) / 1000 * kPace, static_cast<double>(foot.w)));
    for (float at = (std::floor(first * length_ / foot.w) - 1) * foot.w + run; at < last * length_; at += foot.w) {
        const float left = std::max(at, 0.0f), width = std::min(at + foot.w, length_) - left;
        if (width <= 0) continue;
        const Piece piece = cutPiece(*picture_, {left - at, 0, width, foot.h}, {left, -foot.h / 2, width, foot.h});
        painter.box(*picture_->texture, line, piece.own, piece.spot, shownColour());
    }
}

}  // namespace qv
