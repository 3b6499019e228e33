#include "engine/Beside.h"

#include <algorithm>
#include <cmath>

#include "engine/Blur.h"

namespace qv {

// The frame, very small and out of focus: blurred thrice, ever closer.
void Beside::blur(GlPainter& painter, Size view) {
    constexpr int kSmall = 8;  // points to a pixel
    const int width = static_cast<int>(view.w) / kSmall, height = static_cast<int>(view.h) / kSmall;
    for (TextureRef* texture : {&blurred_, &between_})
        if (!*texture) (*texture = std::make_shared<Texture>(width, height))->setOpaque();
    painter.copyFrame(*blurred_);
    for (const int step : {4, 2, 1}) {
        blurInto(*between_, *blurred_, painter, view, static_cast<float>(step * kSmall));
        std::swap(blurred_, between_);
    }
}

// Beside the picture it goes on, mirrored, out of focus and ever darker.
void Beside::paint(GlPainter& painter, const Display& window) {
    const GlPainter::Pixels whole = window.whole(), place = window.place();
    const Size view = window.view();
    blur(painter, view);
    const float scale = view.w / static_cast<float>(place.w);
    const float left = static_cast<float>(place.x) * scale, low = static_cast<float>(place.y) * scale;
    const float right = static_cast<float>(whole.w) * scale - left - view.w;
    const float high = static_cast<float>(whole.h) * scale - low - view.h;
    painter.beginBeside({-left, -low, left + view.w + right, low + view.h + high}, whole);
    const auto corner = [&](Vec2 at) {
        constexpr float kNear = 165, kDark = 0.5f;  // of 255; points until a share is left
        const Vec2 inside{std::clamp(at.x, 0.0f, view.w), std::clamp(at.y, 0.0f, view.h)}, seen = inside * 2 - at;
        const float away = std::hypot(at.x - inside.x, at.y - inside.y);
        const auto light = static_cast<std::uint8_t>(std::max(20.0f, kNear - away * kDark));
        return Vertex{at.x, at.y, seen.x / view.w, 1 - seen.y / view.h, {light, light, light, 255}};
    };
    const auto strip = [&](const Rect& r) {
        if (r.w <= 0 || r.h <= 0) return;
        painter.quad(
            *blurred_,
            {corner({r.x, r.y}), corner({r.x + r.w, r.y}), corner({r.x, r.y + r.h}), corner({r.x + r.w, r.y + r.h})},
            Program::Normal, Blend::Over);
    };
    strip({-left, 0, left, view.h});
    strip({view.w, 0, right, view.h});
    strip({0, -low, view.w, low});
    strip({0, view.h, view.w, high});
    painter.end();
}

}  // namespace qv
