#include "app/controller/hunt/HuntBoard.h"

#include <algorithm>
#include <cmath>

#include "app/controller/hunt/Prize.h"
#include "app/player/PlayerTables.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr Size kBoard{665, 475};
constexpr float kPitch = 95, kFirst = 47;
constexpr float kMark = 5, kMarker = 10;  // in front of the prizes

// Columns and rows count from 1, rows from the top.
Vec2 centre(const Value& cell) {
    return {kFirst + kPitch * static_cast<float>(cell["x"].num() - 1),
            kBoard.h - kFirst - kPitch * static_cast<float>(cell["y"].num() - 1)};
}

}  // namespace

HuntBoard::HuntBoard(const Value& cells, const Value& here) {
    setSize(kBoard);
    for (std::size_t i = 0; i + 1 < cells.size(); ++i) {  // the way from field to field
        const Vec2 a = centre(cells.at(i)), b = centre(cells.at(i + 1));
        const float length = std::hypot(b.x - a.x, b.y - a.y);
        auto* way = place<Sprite>(*this, {(a.x + b.x) / 2, (a.y + b.y) / 2}, kByMiddle, "home/tec_line.png");
        way->setSize({length, 10});
        way->setRotation(-std::atan2(b.y - a.y, b.x - a.x) * 57.2958f);
    }
    for (std::size_t i = 0; i < cells.size(); ++i) addCell(cells.at(i), i + 1 == cells.size());
    auto face = std::make_unique<FaceButton>(USER_DATA["face"], FaceOptions{.noTips = true, .touchStatus = false});
    marker_ = add<Node>();
    marker_->setPosition(centre(here));
    marker_->setZ(kMarker);
    face->setScale(0.7f);
    place(*marker_, std::move(face), {0, 10});
}

float HuntBoard::middleOfWay() const { return (lowest_ + highest_) / 2; }

void HuntBoard::addCell(const Value& cell, bool goal) {
    const Vec2 at = centre(cell);
    lowest_ = std::min(lowest_, at.y);
    highest_ = std::max(highest_, at.y);
    place<Sprite>(*this, at, kByMiddle, goal ? "home/stone_0.png" : "home/stone.png");
    if (goal) place<Sprite>(*this, at, kByMiddle, "home/stone_2.png")->run(forever(rotateBy(360, 1)));
    const Value award = cell["award"];
    if (!award.present()) return;
    place(*this, createPrize(award), at)->setScale(0.72f);
    if (award["award_status"].is(1)) markTaken(cell);
}

void HuntBoard::markTaken(const Value& cell) {
    place<Sprite>(*this, centre(cell), kByMiddle, "home/ac_get_1.png")->setZ(kMark);
}

void HuntBoard::walk(const Value& line, std::function<void()> arrived) {
    std::vector<Action> steps;
    for (const Value& cell : line.rows())
        steps.push_back(together(moveTo(centre(cell), 0.4), seq(scaleTo(1.2f, 0.2), scaleTo(1, 0.2))));
    steps.push_back(call(std::move(arrived)));
    marker_->run(seq(std::move(steps)));
}

}  // namespace qv
