#include "kit/qvTab.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/qvButton.h"

namespace qv {

qvTab::qvTab(TabOptions options) : options_(std::move(options)) {
    const Sprite picture(options_.normalPath);
    if (options_.textArray.empty() || picture.empty()) return;
    addTabs(picture.size());
    run(call([this] { setSelectTabIndex(options_.defaultIndex, true); }));
}

void qvTab::addTabs(Size tab) {
    const bool column = options_.direction == TabDirection::Column;
    const auto count = static_cast<float>(options_.textArray.size());
    const Size all = column ? Size{tab.w, count * tab.h + (count - 1) * options_.spaceY}
                            : Size{count * tab.w + (count - 1) * options_.spaceX, tab.h};
    setSize(options_.size == Size{} ? all : options_.size);
    if (options_.scroll) addScrolling(all);
    Node& holder = scroll_ ? scroll_->inner() : *this;
    Node* box = scroll_ ? scroll_ : static_cast<Node*>(this);

    for (std::size_t i = 0; i < options_.textArray.size(); ++i) {
        const float before = static_cast<float>(i);
        const Vec2 middle = column ? Vec2{tab.w / 2, all.h - tab.h / 2 - before * (tab.h + options_.spaceY)}
                                   : Vec2{tab.w / 2 + before * (tab.w + options_.spaceX), tab.h / 2};
        qvButton* button = holder.add<qvButton>(
            middle, ButtonOptions{
                        .normalPath = options_.normalPath,
                        .selectPath = options_.selectPath,
                        .scaleX = options_.scaleX,
                        .text = options_.textArray[i],
                        .offset = options_.offset,
                        .swallowTouches = false,
                        .boxNode = box,
                        .clickCallback = [this, i] { click(i); },
                    });
        button->setFlippedX(options_.flippedX);
        button->setBtnTag(static_cast<int>(i) + 1);
        buttonArray_.push_back(button);
        pointArray_.push_back(middle);
    }
}

void qvTab::addScrolling(Size all) {
    const bool column = options_.direction == TabDirection::Column;
    scroll_ = add<ScrollView>(size(), column ? Way::Vertical : Way::Both);
    scroll_->setInnerSize(all, true);

    constexpr float kOutside = 30;
    const auto arrow = [this](Vec2 middle, float turn, int by) {
        qvButton* button = add<qvButton>(
            middle,
            ButtonOptions{.normalPath = "home/btn_nx.png", .scale = 0.65f, .quick = true, .clickCallback = [this, by] {
                              step(by);
                          }});
        button->setRotation(turn);  // the picture points to the right
        return button;
    };
    const Size bar = size();
    btnPrevious_ = column ? arrow({bar.w / 2, bar.h + kOutside}, -90, -1) : arrow({-kOutside, bar.h / 2}, 180, -1);
    btnNext_ = column ? arrow({bar.w / 2, -kOutside}, 90, 1) : arrow({bar.w + kOutside, bar.h / 2}, 0, 1);
    btnPrevious_->setVisible(false);
}

void qvTab::step(int by) { click(std::clamp(selected_ + by, 0, static_cast<int>(buttonArray_.size()) - 1)); }

void qvTab::click(int index) {
    setSelectTabIndex(index + 1);
    showSelected();
}

// Scrolls the selected tab into view; the arrows tell whether there are more.
void qvTab::showSelected() {
    if (!scroll_ || selected_ < 0) return;
    const Size tab = buttonArray_[selected_]->size();
    const Vec2 low = pointArray_[selected_] - Vec2{tab.w / 2, tab.h / 2} + scroll_->offset();
    const auto missing = [](float from, float to, float room) { return from < 0 ? -from : std::min(room - to, 0.0f); };
    scroll_->setOffset(
        scroll_->offset() + Vec2{missing(low.x, low.x + tab.w, size().w), missing(low.y, low.y + tab.h, size().h)});
    btnPrevious_->setVisible(selected_ > 0);
    btnNext_->setVisible(selected_ + 1 < static_cast<int>(buttonArray_.size()));
}

bool qvTab::select(int index) {
    if (index < 0 || index >= static_cast<int>(buttonArray_.size()) || index == selected_) return false;
    if (selected_ >= 0) {
        qvButton& old = *buttonArray_[selected_];
        old.setScale(1);
        old.setTouchEnabled(true);
        old.setPosition(pointArray_[selected_]);
        old.setNormalTexture(options_.normalPath);
        old.setZ(0);
    }
    selected_ = index;
    qvButton& now = *buttonArray_[index];
    now.setNormalTexture(options_.selectPath);
    now.setPosition(pointArray_[index] + Vec2{options_.selOffx, 0});
    now.setTouchEnabled(false);
    now.setZ(1);
    return true;
}

void qvTab::setSelectTabIndexNotCallBack(int index) { select(index - 1); }

void qvTab::setSelectTabIndex(int index, bool first) {
    if (!select(index - 1)) return;
    options_.callback(index, first);
    if (options_.default_labelPositionX == 0 && options_.curSel_labelPositionX == 0) return;
    for (int i = 0; i < static_cast<int>(buttonArray_.size()); ++i) {
        Label& text = buttonArray_[i]->getButtonLabel();
        const float shift = i == selected_ ? options_.curSel_labelPositionX : options_.default_labelPositionX;
        text.setPosition({buttonArray_[i]->size().w / 2 + shift, text.position().y});
    }
}

void qvTab::setEnabled(bool on) {
    for (qvButton* button : buttonArray_) button->setTouchEnabled(on);
}

}  // namespace qv
