#include "app/controller/guild/WordsBox.h"

#include "app/constant/gameSys.h"
#include "app/parts/InputView.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

WordsBox::WordsBox(Size size, const std::string& text, WordsBoxOptions options) : options_(std::move(options)) {
    constexpr float kMargin = 14, kPen = 50;
    setSize(size);
    add(qvdisplay::createScale9Back2(size))->setPosition({size.w / 2, size.h / 2});
    const Size room{size.w - 2 * kMargin - (options_.editable ? kPen : 0), size.h - 2 * kMargin};
    auto* clip = place<Clip>(*this, {kMargin, kMargin}, kByBottomLeft, room);
    auto words = qvdisplay::newLabel2(text, gameSys::fontSize18, gameSys::grayColor);
    words->setBox({room.w, 0});
    label_ = place(*clip, std::move(words), {0, room.h}, kByTopLeft);
    if (!options_.editable) return;
    add<qvButton>(Vec2{size.w / 2, size.h / 2}, ButtonOptions{.size = size,
                                                              .swallowTouches = !options_.boxNode,
                                                              .boxNode = options_.boxNode,
                                                              .isScale = false,
                                                              .clickCallback = [this] { edit(); }});
    place<Sprite>(*this, {size.w - kPen / 2 - 6, kPen / 2 + 6}, kByMiddle, "home/btn_sz_5.png")->setScale(0.75f);
}

std::string WordsBox::text() const { return label_->text(); }

void WordsBox::edit() {
    const auto entered = [this](const std::string& text) {
        label_->setText(text);
        if (const auto changed = options_.changed) changed(text);
    };
    InputView::show(scope(), entered, {.placeholder = options_.hint, .text = text()});
}

}  // namespace qv
