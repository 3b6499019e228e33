#include "engine/Canvas.h"

#include <cmath>

namespace qv {

Canvas::Canvas(Size size)
    : content_(std::make_unique<Node>()),
      texture_(std::make_shared<Texture>(static_cast<int>(std::ceil(size.w)), static_cast<int>(std::ceil(size.h)))) {
    setTexture(texture_);
    content_->setSize(size);
}

void Canvas::draw(Painter& painter) {
    if (stale_) {
        stale_ = false;
        painter.drawInto(*texture_, {0, 0, texture_->size().w, texture_->size().h}, [this](Painter& inner) {
            paintApart(*content_, inner, {});
        });
    }
    Sprite::draw(painter);
}

}  // namespace qv
