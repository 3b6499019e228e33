#include "app/controller/hero/AptitudeRow.h"

#include <algorithm>
#include <cmath>

#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kRow{460, 60};
constexpr float kName = 22, kBar = 50, kPoints = 262, kPending = 306, kPlus = 386, kMinus = 434;

}  // namespace

std::vector<BarPart> aptitudeBar(double points, double step) {
    constexpr double kColours = 7;
    std::vector<BarPart> parts;
    if (points <= 0 || step <= 0) return parts;
    const double last = std::ceil(points / step);
    for (double number = std::max(1.0, last - 1); number <= last; ++number) {
        const double filled = std::min(step, points - (number - 1) * step);
        parts.push_back({static_cast<int>(std::fmod(number - 1, kColours)) + 1, static_cast<float>(filled / step)});
    }
    return parts;
}

AptitudeRow::AptitudeRow(const Value& aptitude, bool canGrow, std::function<bool(AptitudeRow&, int)> add)
    : aptitude_(aptitude), add_(std::move(add)) {
    constexpr float middle = kRow.h / 2;
    setSize(kRow);
    addMark();
    fit(*place(*this, qvdisplay::newLabel2(aptitude["name"], fontSize22, darkColor), {kName, middle}), 2 * kName);
    auto* back = place<Sprite>(*this, {kBar, middle}, kByLeft, "home/load_exp_0.png");
    bar_ = back->add<Node>();
    fit(*place(*this, qvdisplay::newLabel2(aptitude["value"].text("0"), fontSize20), {kPoints, middle}, kByLeft),
        kPending - kPoints - 2);
    pending_ = place(*this, qvdisplay::newLabel2("", fontSize20, greenColor), {kPending, middle}, kByLeft);
    const auto button = [this](float x, const char* picture, int points) {
        return this->add<qvButton>(
            Vec2{x, middle}, ButtonOptions{.normalPath = picture, .longpress = true, .clickCallback = [this, points] {
                                               press(points);
                                           }});
    };
    if (canGrow) button(kPlus, "home/btn_info_jia.png", 1);
    minus_ = button(kMinus, "home/btn_info_jian.png", -1);
    showPoints();
}

// A flash for what has just grown, a frame with a badge for what the server recommends.
void AptitudeRow::addMark() {
    if (aptitude_["mark"].is(1)) {
        for (const float edge : {0.f, kRow.h}) {
            auto* flash = place<Sprite>(*this, {kBar, edge}, kByLeft, "");
            flash->setZ(-1);
            flash->setScale(1.1f, edge == 0 ? -1.f : 1.f);
            flash->run(seq(playFrames("animation/home/ani_qty_jd.plist"), removeSelf()));
        }
    } else if (aptitude_["mark"].is(2)) {
        place(
            *this, qvdisplay::create9Png("home/tj_1.png", {10, 10}, {kRow.w + 10, kRow.h + 10}),
            {kRow.w / 2, kRow.h / 2});
        Node* badge = place<Sprite>(*this, {-14, kRow.h + 16}, kByTopLeft, "home/tj_0.png");  // clear of the name
        badge->setScale(0.75f);
        badge->setZ(1);
    }
}

void AptitudeRow::press(int points) {
    if (added_ + points < 0 || !add_(*this, points)) return;
    added_ += points;
    showPoints();
}

void AptitudeRow::clear() {
    while (added_ > 0) press(-1);
}

void AptitudeRow::showPoints() {
    pending_->setText(added_ > 0 ? "+" + std::to_string(added_) : "");
    minus_->setVisible(added_ > 0);
    bar_->removeChildren();
    for (const BarPart& part : aptitudeBar(aptitude_["value"].num() + added_, aptitude_["step"].num())) {
        auto* piece =
            place<Sprite>(*bar_, {0, 0}, kByBottomLeft, "home/load_exp_" + std::to_string(part.colour) + ".png");
        piece->setPart({0, 0, piece->size().w * part.share, piece->size().h});
    }
}

}  // namespace qv
