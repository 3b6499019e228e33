#include "engine/Canvas.h"

#include <cmath>

#include "engine/Blur.h"
#include "engine/Stage.h"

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

Backdrop::Backdrop() {
    const auto again = call([this] { refresh(); });
    run(seq(wait(0.3), again, wait(0.7), again, wait(2), again));
}

void Backdrop::take(Painter& painter) {
    const Size view = Stage::get().view();
    const int width = static_cast<int>(view.w / 2), height = static_cast<int>(view.h / 2);
    const auto sharp = std::make_shared<Texture>(width, height);
    picture_ = std::make_shared<Texture>(width, height);
    picture_->setOpaque();
    painter.copyScreen(*sharp);
    blurInto(*picture_, *sharp, painter, view, 3.5f);
}

void Backdrop::draw(Painter& painter) {
    if (!picture_) take(painter);
    const Size view = Stage::get().view();
    painter.box(*picture_, {}, {0, 0, view.w, view.h}, {0, 0, 1, 1}, shownColour());
}

}  // namespace qv
