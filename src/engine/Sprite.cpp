#include "engine/Sprite.h"

namespace qv {

Sprite::Sprite() {
    setAnchor({0.5f, 0.5f});
    setSize({1, 1});
}

Sprite::Sprite(std::string_view picture) : Sprite() { setPicture(picture); }
void Sprite::setPicture(std::string_view picture) { picture_ = picture; }
void Sprite::setPart(Rect part) { part_ = part; }

void Sprite::setFlip(bool x, bool y) {
    flipX_ = x;
    flipY_ = y;
}

void Sprite::draw(Painter&) {}

Scale9::Scale9(std::string_view picture, Rect used, Rect middle, Size size)
    : picture_(picture), used_(used), middle_(middle) {
    setAnchor({0.5f, 0.5f});
    setSize(size);
}

void Scale9::draw(Painter&) {}

ColourBox::ColourBox(Colour colour, Size size) {
    setColour(colour);
    setSize(size);
}

void ColourBox::draw(Painter&) {}

Clip::Clip(Size size) { setSize(size); }
void Clip::beforeChildren(Painter& painter) { painter.clipTo(screenBox()); }
void Clip::afterChildren(Painter& painter) { painter.endClip(); }

}  // namespace qv
