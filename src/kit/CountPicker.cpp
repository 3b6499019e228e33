#include "kit/CountPicker.h"

#include <algorithm>

#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr float kGap = 24;  // the knob reaches half its width over the slider's ends

}  // namespace

CountPicker::CountPicker(CountPickerOptions options)
    : changed_(std::move(options.changed)), maxNum_(options.maxNum), minNum_(options.minNum) {
    const auto button = [&](const char* picture, int by) {
        return add<qvButton>(
            Vec2{},
            ButtonOptions{
                .normalPath = picture, .boxNode = options.boxNode, .longpress = true, .clickCallback = [this, by] {
                    step(by);
                }});
    };
    minus_ = button("home/btn_jian.png", -1);
    slider_ = add<qvSlider>(SliderOptions{
        .maxNum = options.maxNum,
        .minNum = options.minNum,
        .defaultNum = options.defaultNum,
        .percentCallback = [this](int count) { changed_(count); }});
    plus_ = button("home/btn_jia.png", 1);
    passOpacity(true);

    float x = 0, height = 0;
    for (const Node* part : {static_cast<Node*>(minus_), static_cast<Node*>(slider_)})
        height = std::max(height, part->size().h);
    for (Node* part : {static_cast<Node*>(minus_), static_cast<Node*>(slider_), static_cast<Node*>(plus_)}) {
        part->setAnchor({0.5f, 0.5f});
        part->setPosition({x + part->size().w / 2, height / 2});
        x += part->size().w + kGap;
    }
    setSize({x - kGap, height});
    update();
    changed_(count());
}

void CountPicker::setCount(int count) { slider_->setNumber(count); }

void CountPicker::reset(int maxNum, int minNum, int count) {
    maxNum_ = maxNum;
    minNum_ = minNum;
    slider_->resetData(maxNum, minNum, count);
    update();
}

void CountPicker::step(int by) {
    const int before = count();
    slider_->setNumber(before + by);
    if (count() != before) changed_(count());
}

void CountPicker::update() {
    const bool choice = maxNum_ > minNum_;
    slider_->setEnabled(choice);
    for (qvButton* button : {minus_, plus_}) button->setDarkEnabled(!choice);
}

}  // namespace qv
