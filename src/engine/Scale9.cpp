#include <algorithm>
#include <array>

#include "engine/Sprite.h"

namespace qv {

namespace {

// One of the three parts along an axis: where it lies in the picture and in the node.
struct Span {
    float from = 0, length = 0, ownFrom = 0, ownLength = 0;
};

std::array<Span, 3> cut(float length, float start, float middle, float wanted) {
    const float first = std::clamp(start, 0.0f, length), second = std::clamp(start + middle, first, length);
    const float caps = first + length - second;
    const float shrink = caps > wanted ? wanted / caps : 1;  // too small for its corners: they shrink
    const float from = first * shrink, to = wanted - (length - second) * shrink;
    std::array<Span, 3> spans{
        {{0, first, 0, from}, {first, second - first, from, to - from}, {second, length - second, to, wanted - to}}};
    if (spans[1].length <= 0) {  // nothing between the caps: the line where they meet stretches
        spans[1].from = std::clamp(first - 0.5f, 0.0f, std::max(length - 1, 0.0f));
        spans[1].length = std::min(1.0f, length);
    }
    return spans;
}

}  // namespace

Scale9::Scale9(std::string_view picture, Rect used, Rect middle, Size size) : used_(used), middle_(middle) {
    setAnchor({0.5f, 0.5f});
    setSize(size);
    setPicture(picture);
}

void Scale9::setPicture(std::string_view picture) {
    picture_ = picture;
    frame_ = findPicture(picture);
    laidOut_ = {-1, -1};
}

void Scale9::layOut() {
    laidOut_ = size();
    pieces_.clear();
    const float width = used_.w > 0 ? std::min(used_.w, frame_->full.w - used_.x) : frame_->full.w;
    const float height = used_.h > 0 ? std::min(used_.h, frame_->full.h - used_.y) : frame_->full.h;
    const auto columns = cut(width, middle_.x, middle_.w, size().w), rows = cut(height, middle_.y, middle_.h, size().h);
    for (const Span& y : rows) {
        for (const Span& x : columns) {
            if (x.ownLength <= 0 || y.ownLength <= 0) continue;
            const Piece piece = cutPiece(
                *frame_, {used_.x + x.from, used_.y + y.from, x.length, y.length},
                {x.ownFrom, size().h - y.ownFrom - y.ownLength, x.ownLength, y.ownLength});
            if (piece.own.w > 0 && piece.own.h > 0) pieces_.push_back(piece);
        }
    }
}

void Scale9::draw(Painter& painter) {
    if (!frame_) return;
    if (!(laidOut_ == size())) layOut();
    for (const Piece& piece : pieces_)
        painter.box(*frame_->texture, world(), piece.own, piece.spot, shownColour(), program());
}

}  // namespace qv
