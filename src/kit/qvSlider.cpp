#include "kit/qvSlider.h"

#include <algorithm>
#include <cmath>

#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/text/Labels.h"

namespace qv {

qvSlider::qvSlider(SliderOptions options) : options_(std::move(options)) {
    Sprite* back = add<Sprite>(options_.back);
    setSize(back->size());
    const Vec2 middle{size().w / 2, size().h / 2};
    back->setPosition(middle);

    progressImg_ = add<Sprite>(options_.fill);
    progressImgSize_ = progressImg_->size();
    progressImg_->setAnchor({0, 0.5f});
    progressImg_->setPosition({middle.x - progressImgSize_.w / 2, middle.y});

    iconImage_ = add<Sprite>(options_.knob);
    iconLableNumber_ = iconImage_->add(qvdisplay::newLabel2("", gameSys::fontSize18, gameSys::yellowColor));
    iconLableNumber_->setPosition({iconImage_->size().w / 2, iconImage_->size().h / 2 - 2});

    iconLableNumber_->setVisible(options_.showsNumber);

    resetData(options_.maxNum, options_.minNum, options_.defaultNum);
    onTouch(
        {.began = [this](const Touch& touch) { return touchBegan(touch); },
         .moved =
             [this](const Touch& touch) {
                 place(x_ + fromScreen(touch.at).x - fromScreen(touch.before).x);
                 update(SliderPhase::Drag);
             },
         .ended =
             [this](const Touch&) {
                 setNumber(numberAt(x_));
                 options_.percentCallback(number_, SliderPhase::End);
             }});
}

void qvSlider::resetData(int maxNum, int minNum, int defaultNum) {
    options_.maxNum = maxNum;
    options_.minNum = std::min(minNum, maxNum);
    setNumber(defaultNum);
}

float qvSlider::travel() const { return progressImgSize_.w; }

double qvSlider::shareOf(int number) const {
    const int all = options_.maxNum - options_.minNum;
    if (all > 0) return static_cast<double>(number - options_.minNum) / all;
    return options_.maxNum > 0 ? 1 : 0;  // nothing to choose: all there is, or nothing
}

int qvSlider::numberAt(double x) const {
    const int all = options_.maxNum - options_.minNum;
    if (all <= 0) return options_.maxNum;
    const double step = double{travel()} / all;
    const double steps = std::ceil((x - step / 2) / step);  // half way counts as the lower one
    return options_.minNum + static_cast<int>(std::clamp<double>(steps, 0, all));
}

void qvSlider::place(double x) {
    x_ = std::clamp<double>(x, 0, travel());
    const auto filled = static_cast<float>(x_);
    iconImage_->setPosition({filled, size().h / 2});
    progressImg_->setVisible(filled > 0);
    progressImg_->setPart({0, 0, filled, progressImgSize_.h});
}

void qvSlider::show(int number) {
    number_ = number;
    constexpr float kBeside = 12;  // a little wider than the knob
    iconLableNumber_->setText(std::to_string(number));
    fit(*iconLableNumber_, iconImage_->size().w + kBeside);
}

void qvSlider::setNumber(int number) {
    number = std::clamp(number, options_.minNum, options_.maxNum);
    place(shareOf(number) * travel());
    show(number);
}

void qvSlider::setPercent(float percent) {
    const float share = std::clamp(percent, 0.0f, 100.0f) / 100;
    place(share * travel());
    show(options_.minNum + static_cast<int>(static_cast<float>(options_.maxNum - options_.minNum) * share + 0.5f));
}

bool qvSlider::touchBegan(const Touch& touch) {
    if (!enable_) return false;
    const Vec2 at = fromScreen(touch.at);
    if (iconImage_->box().contains(at)) return true;
    if (!Rect{0, 0, size().w, size().h}.contains(at)) return false;
    place(at.x);
    update(SliderPhase::Tap);
    return true;
}

void qvSlider::update(SliderPhase phase) {
    const int wanted = numberAt(x_);
    const int allowed = std::clamp(wanted, options_.lowerLimit.value_or(wanted), options_.upperLimit.value_or(wanted));
    if (allowed == wanted)
        show(wanted);
    else
        setNumber(allowed);
    options_.percentCallback(number_, phase);
}

}  // namespace qv
