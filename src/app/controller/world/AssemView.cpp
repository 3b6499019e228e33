#include "app/controller/world/AssemView.h"

#include <algorithm>

#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{480, 320}, kBox{440, 150};
constexpr std::size_t kMost = 4;

}  // namespace

AssemView::AssemView(Value options, Callback<const Value&> chosen, Callback<> closed)
    : PopCtrl("AssemView", {.size = kWindow, .showCapture = false}), options_(std::move(options)) {
    Node& content = *setBackGroundType(1, {.title = I18N("集结战斗"), .callback = std::move(closed)}).content;
    place(content, qvdisplay::newLabel2(I18N("设置集结时间"), fontSize20, darkColor), {kWindow.w / 2, kWindow.h - 50});
    Node* box = place(content, qvdisplay::createScale9Back2(kBox), {kWindow.w / 2, 86}, kByBottom);
    for (std::size_t i = 0; i < std::min(kMost, options_.size()); ++i) addOption(*box, i);
    if (!marks_.empty()) choose(0);
    content.add<qvButton>(Vec2{kWindow.w / 2, 44}, ButtonOptions{.text = I18N("确定"), .clickCallback = [this, chosen] {
                                                                     const Value time = selctedType_;
                                                                     remove();
                                                                     chosen(time);
                                                                 }});
}

void AssemView::addOption(Node& box, std::size_t number) {
    constexpr Size kOption{200, 50};
    const auto column = static_cast<float>(number % 2), row = static_cast<float>(number / 2);
    auto* option = box.add<qvButton>(
        Vec2{kBox.w * (0.25f + 0.5f * column), kBox.h * (0.73f - 0.46f * row)},
        ButtonOptions{.size = kOption, .isScale = false, .clickCallback = [this, number] { choose(number); }});
    auto* frame = place(*option, qvdisplay::createWindowFrame(1, {40, 40}), {30, kOption.h / 2});
    marks_.push_back(place<Sprite>(*frame, {20, 20}, kByMiddle, "home/checked.png"));
    marks_.back()->setScale(0.7f);
    place(*option, qvdisplay::newLabel2(options_.at(number)["title"], fontSize20), {62, kOption.h / 2}, kByLeft);
}

void AssemView::choose(std::size_t number) {
    selctedType_ = options_.at(number)["id"];
    for (std::size_t i = 0; i < marks_.size(); ++i) marks_[i]->setVisible(i == number);
}

}  // namespace qv
