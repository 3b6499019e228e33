#include "engine/DigitLabel.h"

#include "engine/Painter.h"

namespace qv {

DigitLabel::DigitLabel(std::string_view text, std::string_view picture, Size cell, char first)
    : frame_(Sheets::get().picture(picture)), cell_(cell), first_(first) {
    setAnchor({0.5f, 0.5f});
    setText(text);
}

void DigitLabel::setText(std::string_view text) {
    text_ = text;
    pieces_.clear();
    const int columns = frame_ ? static_cast<int>(frame_->full.w / cell_.w) : 0;
    const int rows = frame_ ? static_cast<int>(frame_->full.h / cell_.h) : 0;
    float x = 0;
    for (const char character : text_) {
        const int number = character - first_;
        if (number < 0 || number >= columns * rows) continue;
        const Rect source{
            static_cast<float>(number % columns) * cell_.w, static_cast<float>(number / columns) * cell_.h, cell_.w,
            cell_.h};
        pieces_.push_back(cutPiece(*frame_, source, {x, 0, cell_.w, cell_.h}));
        x += cell_.w;
    }
    setSize({x, cell_.h});
}

void DigitLabel::draw(Painter& painter) {
    for (const Piece& piece : pieces_)
        painter.box(*frame_->texture, world(), piece.own, piece.spot, shownColour(), program());
}

}  // namespace qv
