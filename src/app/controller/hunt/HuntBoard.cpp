#include "app/controller/hunt/HuntBoard.h"

#include "app/controller/hunt/Prize.h"
#include "app/player/PlayerTables.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr Size kBoard{665, 475};  // 7 by 5 fields
constexpr float kPitch = 95;
constexpr float kMark = 5, kMarker = 10;  // before the prizes

// Rows count from the top.
Vec2 centre(const Value& cell) {
    const float x = static_cast<float>(cell["x"].num()), y = static_cast<float>(cell["y"].num());
    return {47 + (x - 1) * kPitch, kBoard.h - 47 - (y - 1) * kPitch};
}

}  // namespace

HuntBoard::HuntBoard(const Value& cells, const Value& here) {
    setSize(kBoard);
    for (std::size_t i = 0; i < cells.size(); ++i) addCell(cells.at(i), i + 1 == cells.size());
    auto face = std::make_unique<FaceButton>(USER_DATA["face"], FaceOptions{.noTips = true, .touchStatus = false});
    marker_ = add<Node>();
    marker_->setPosition(centre(here));
    marker_->setZ(kMarker);
    marker_->setVisible(cells.size() > 0);
    face->setScale(0.7f);
    place(*marker_, std::move(face), {0, 10});
}

void HuntBoard::addCell(const Value& cell, bool goal) {
    const Vec2 at = centre(cell);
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
