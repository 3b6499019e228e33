#include "app/controller/hunt/HuntBoard.h"

#include <algorithm>

#include "app/controller/hunt/Prize.h"
#include "app/player/PlayerTables.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/PlaneGeometry.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr Size kBoard{700, 500};
constexpr float kPitch = 95;
constexpr float kBack = -2, kWay = -1, kMark = 5, kMarker = 10;  // behind the stars, before the prizes

// Where a field lies on the server's plan, whose rows count from the top.
Vec2 onPlan(const Value& cell) {
    return {kPitch * static_cast<float>(cell["x"].num()), -kPitch * static_cast<float>(cell["y"].num())};
}

}  // namespace

HuntBoard::HuntBoard(const Value& cells, const Value& here) {
    setSize(kBoard);
    place(*this, qvdisplay::createScale9Back10(kBoard), {kBoard.w / 2, kBoard.h / 2})->setZ(kBack);
    centrePlan(cells);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (i > 0) addWay(centre(cells.at(i - 1)), centre(cells.at(i)));
        addCell(cells.at(i), i + 1 == cells.size());
    }
    auto face = std::make_unique<FaceButton>(USER_DATA["face"], FaceOptions{.noTips = true, .touchStatus = false});
    marker_ = add<Node>();
    marker_->setPosition(centre(here));
    marker_->setZ(kMarker);
    face->setScale(0.7f);
    place(*marker_, std::move(face), {0, 10});
}

void HuntBoard::centrePlan(const Value& cells) {
    if (cells.size() == 0) return;
    Vec2 least = onPlan(cells.at(0)), most = least;
    for (const Value& cell : cells.rows()) {
        const Vec2 at = onPlan(cell);
        least = {std::min(least.x, at.x), std::min(least.y, at.y)};
        most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    corner_ = {(kBoard.w - least.x - most.x) / 2, (kBoard.h - least.y - most.y) / 2};
}

Vec2 HuntBoard::centre(const Value& cell) const { return corner_ + onPlan(cell); }

void HuntBoard::addWay(Vec2 from, Vec2 to) {
    constexpr float kThick = 10;
    auto* way = place<Sprite>(*this, {(from.x + to.x) / 2, (from.y + to.y) / 2}, kByMiddle, "home/tec_line.png");
    way->setSize({qvdisplay::calculateDistance(from, to), kThick});
    way->setRotation(-qvdisplay::calculateAngle(from, to));
    way->setZ(kWay);
}

void HuntBoard::addCell(const Value& cell, bool goal) {
    const Vec2 at = centre(cell);
    place<Sprite>(*this, at, kByMiddle, goal ? "home/stone_0.png" : "home/stone.png");
    if (goal) light(at);
    const Value award = cell["award"];
    if (!award.present()) return;
    place(*this, createPrize(award), at)->setScale(0.72f);
    if (award["award_status"].is(1)) markTaken(cell);
}

Node* HuntBoard::light(Vec2 at) {
    constexpr double kTurn = 6;
    auto* rays = place<Sprite>(*this, at, kByMiddle, "home/stone_2.png");
    rays->run(forever(rotateBy(360, kTurn)));
    return rays;
}

void HuntBoard::markTaken(const Value& cell) {
    place<Sprite>(*this, centre(cell), kByMiddle, "home/ac_get_1.png")->setZ(kMark);
}

void HuntBoard::walk(const Value& line, std::function<void()> arrived) {
    if (reached_) reached_->remove();
    reached_ = line.size() > 0 ? light(centre(line.at(line.size() - 1))) : nullptr;
    std::vector<Action> steps;
    for (const Value& cell : line.rows())
        steps.push_back(together(moveTo(centre(cell), 0.4), seq(scaleTo(1.2f, 0.2), scaleTo(1, 0.2))));
    steps.push_back(call(std::move(arrived)));
    marker_->run(seq(std::move(steps)));
}

}  // namespace qv
