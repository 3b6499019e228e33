#include "engine/Canvas.h"

#include <cmath>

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
        painter.drawInto(*texture_, {0, 0, texture_->size().w, texture_->size().h},
                         [this](Painter& inner) { paintApart(*content_, inner, {}); });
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
    // Laid over itself nine times, each a little beside the last: weights 1 2 1 by 1 2 1, in sixteenths.
    painter.drawInto(*picture_, {0, 0, view.w, view.h}, [&](Painter& inner) {
        constexpr float kStep = 3.5f;
        for (int row = -1; row <= 1; ++row)
            for (int column = -1; column <= 1; ++column) {
                const int weight = (2 - std::abs(row)) * (2 - std::abs(column));
                const auto share = static_cast<std::uint8_t>(weight * 16 - (weight == 4 ? 1 : 0));
                const Vec2 away{static_cast<float>(column) * kStep, static_cast<float>(row) * kStep};
                inner.box(*sharp, {}, {0, 0, view.w, view.h}, {away.x / view.w, away.y / view.h, 1, 1},
                          {255, 255, 255, share}, Program::Normal, Blend::Add);
            }
    });
}

void Backdrop::draw(Painter& painter) {
    if (!picture_) take(painter);
    const Size view = Stage::get().view();
    painter.box(*picture_, {}, {0, 0, view.w, view.h}, {0, 0, 1, 1}, shownColour());
}

}  // namespace qv
