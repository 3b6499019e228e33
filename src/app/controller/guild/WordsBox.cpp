#include "app/controller/guild/WordsBox.h"

#include <algorithm>

#include "app/parts/InputView.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

WordsBox::WordsBox(Size size, std::string text, WordsBoxOptions options)
    : text_(std::move(text)), options_(std::move(options)) {
    constexpr float kMargin = 14, kPen = 50;
    setSize(size);
    place(*this, qvdisplay::createScale9Back2(size), {size.w / 2, size.h / 2});
    const float width = size.w - 2 * kMargin - (options_.editable ? kPen : 0), height = size.h - 2 * kMargin;
    const auto words = [this, width] {
        auto label = qvdisplay::newLabel2(text_, gameSys::fontSize18, gameSys::grayColor);
        label->setBox({width, 0});
        return label;
    };
    Rows row{
        .fill =
            [words](Node& cell, std::size_t) {
                place(cell, words(), {kMargin, cell.size().h}, kByTopLeft);
            },
        .heightOf = [words, height](std::size_t) { return std::max(height, words()->size().h); }};
    if (options_.editable) {
        row.tapped = [this](std::size_t) { edit(); };
        place<Sprite>(*this, {size.w - kPen / 2 - 6, kPen / 2 + 6}, kByMiddle, "home/btn_sz_5.png")->setScale(0.75f);
    }
    view_ = place<List>(*this, {0, kMargin}, kByBottomLeft, Size{size.w, height}, std::move(row));
    view_->show(1);
}

void WordsBox::edit() {
    const auto entered = [box = Weak(this), changed = options_.changed](const std::string& text) {
        if (box) {
            box.get()->text_ = text;
            box.get()->view_->show(1);
        }
        if (changed) changed(text);
    };
    InputView::show(
        options_.owner ? *options_.owner : *this, entered,
        {.placeholder = options_.hint, .text = text_, .severalLines = true, .sender = options_.sender});
}

}  // namespace qv
