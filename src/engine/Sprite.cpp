#include "engine/Sprite.h"

#include "engine/Texture.h"

namespace qv {

Sprite::Sprite() {
    setAnchor({0.5f, 0.5f});
    setSize({1, 1});
}

Sprite::Sprite(std::string_view picture) : Sprite() { setPicture(picture); }
Sprite::Sprite(TextureRef texture) : Sprite() { setTexture(std::move(texture)); }

void Sprite::setPicture(std::string_view picture) {
    picture_ = picture;
    setFrame(findPicture(picture));
}

void Sprite::setTexture(TextureRef texture) {
    if (!texture) return setFrame(nullptr);
    const Size size = texture->size();
    setFrame(std::make_shared<Frame>(
        Frame{.texture = std::move(texture), .part = {0, 0, size.w, size.h}, .full = size, .whole = true}));
}

void Sprite::setFrame(FrameRef frame) {
    frame_ = std::move(frame);
    part_ = {};
    setSize(frame_ ? frame_->full : Size{1, 1});
}

void Sprite::setPart(Rect part) {
    if (!frame_) return;
    part_ = part;
    setSize({part.w, part.h});
}

void Sprite::setFlip(bool x, bool y) {
    flipX_ = x;
    flipY_ = y;
}

Rect Sprite::source() const {
    if (part_ == Rect{}) return {0, 0, frame_->full.w, frame_->full.h};
    return {part_.x, frame_->full.h - part_.y - part_.h, part_.w, part_.h};
}

bool Sprite::clearAt(Vec2 own) const {
    if (!frame_ || !Rect{0, 0, size().w, size().h}.contains(own)) return true;
    const Rect shown = source();
    const float x = flipX_ ? size().w - own.x : own.x, y = flipY_ ? own.y : size().h - own.y;
    const Vec2 spot = Vec2{shown.x + x * shown.w / size().w, shown.y + y * shown.h / size().h} - frame_->offset;
    const Rect& part = frame_->part;
    if (spot.x < 0 || spot.y < 0 || spot.x >= part.w || spot.y >= part.h) return true;
    return frame_->texture->clearAt(static_cast<int>(part.x + spot.x), static_cast<int>(part.y + spot.y));
}

void Sprite::draw(Painter& painter) {
    if (!frame_) return;
    constexpr float kMuchSmaller = 0.55f;
    if (frame_->whole && std::hypot(world().a, world().b) < kMuchSmaller) frame_->texture->shrinks();
    Piece piece = cutPiece(*frame_, source(), {0, 0, size().w, size().h});
    if (flipX_) {
        piece.own.x = size().w - piece.own.x - piece.own.w;
        piece.spot = {piece.spot.x + piece.spot.w, piece.spot.y, -piece.spot.w, piece.spot.h};
    }
    if (flipY_) {
        piece.own.y = size().h - piece.own.y - piece.own.h;
        piece.spot = {piece.spot.x, piece.spot.y + piece.spot.h, piece.spot.w, -piece.spot.h};
    }
    painter.box(*frame_->texture, world(), piece.own, piece.spot, shownColour(), program(), blend_);
}

ColourBox::ColourBox(Colour colour, Size size) {
    setColour(colour);
    setSize(size);
}

void ColourBox::draw(Painter& painter) {
    painter.box(Textures::get().white(), world(), {0, 0, size().w, size().h}, {0, 0, 1, 1}, shownColour(), program());
}

Clip::Clip(Size size) { setSize(size); }
void Clip::beforeChildren(Painter& painter) { painter.clipTo(screenBox()); }
void Clip::afterChildren(Painter& painter) { painter.endClip(); }

}  // namespace qv
