#include "engine/DrawList.h"

#include <algorithm>

#include "engine/Texture.h"

namespace qv {

namespace {

bool upright(const Vertex (&c)[4]) {
    return c[0].x == c[2].x && c[1].x == c[3].x && c[0].y == c[1].y && c[2].y == c[3].y;
}

// Shortens one side of an upright quad from `a` towards `b`; the texture goes along.
void shorten(float Vertex::*along, float Vertex::*texture, Vertex& a, Vertex& b, float low, float high) {
    const float from = a.*along, length = b.*along - from, start = a.*texture, span = b.*texture - start;
    for (Vertex* end : {&a, &b}) {
        const float place = std::clamp(end->*along, low, high);
        if (place == end->*along) continue;
        end->*texture = start + span * (place - from) / length;
        end->*along = place;
    }
}

// False when this quad cannot be cut by itself.
bool cutTo(const DrawList::Edges& clip, Vertex (&c)[4]) {
    const bool plain = upright(c) && c[0].u == c[2].u && c[1].u == c[3].u && c[0].v == c[1].v && c[2].v == c[3].v &&
                       c[0].colour == c[1].colour && c[0].colour == c[2].colour && c[0].colour == c[3].colour;
    if (!plain) return false;
    shorten(&Vertex::x, &Vertex::u, c[0], c[1], clip.left, clip.right);
    shorten(&Vertex::x, &Vertex::u, c[2], c[3], clip.left, clip.right);
    shorten(&Vertex::y, &Vertex::v, c[0], c[2], clip.low, clip.high);
    shorten(&Vertex::y, &Vertex::v, c[1], c[3], clip.low, clip.high);
    return true;
}

}  // namespace

void DrawList::start(const Rect& part) {
    part_ = part;
    corners_.clear();
    batches_.clear();
    clips_.clear();
    masks_.clear();
    clip_ = {part.x, part.y, part.x + part.w, part.y + part.h};
    stencil_ = Stencil::Obey;
    masked_ = false;
}

void DrawList::quad(const Texture& texture, const Vertex (&given)[4], Program program, Blend blend) {
    const auto [left, right] = std::minmax({given[0].x, given[1].x, given[2].x, given[3].x});
    const auto [low, high] = std::minmax({given[0].y, given[1].y, given[2].y, given[3].y});
    if (!(left < clip_.right && right > clip_.left && low < clip_.high && high > clip_.low)) return;

    State state{
        .texture = &texture,
        .program = program,
        .blend = blend,
        .stencil = stencil_,
        .masks = static_cast<std::uint8_t>(masks_.size())};
    if (stencil_ == Stencil::Raise) --state.masks;  // the mask being drawn counts from useMask() on
    const bool inside = left >= clip_.left && right <= clip_.right && low >= clip_.low && high <= clip_.high;

    // A large picture that hides everything below needs no blending; one that fills the whole part ends what is below.
    if (texture.opaque() && program == Program::Normal && blend == Blend::Over && given[0].colour.a == 255 &&
        given[3].colour.a == 255 && given[1].colour.a == 255 && given[2].colour.a == 255) {
        state.solid = (right - left) * (high - low) * 16 > part_.w * part_.h;
        if (state.solid && masks_.empty() && clips_.empty() && upright(given) && left <= part_.x && low <= part_.y &&
            right >= part_.x + part_.w && high >= part_.y + part_.h) {
            corners_.clear();
            batches_.clear();
        }
    }

    Vertex corners[4] = {given[0], given[1], given[2], given[3]};
    if (!inside && !clips_.empty() && !cutTo(clip_, corners)) {
        state.cut = true;
        state.clip = clip_;
    }
    if (batches_.empty() || !(batches_.back().state == state)) batches_.push_back({state, corners_.size() / 4, 0});
    ++batches_.back().count;
    corners_.insert(corners_.end(), corners, corners + 4);
}

void DrawList::clipTo(const Rect& r) {
    clips_.push_back(clip_);
    clip_ = {
        std::max(clip_.left, r.x), std::max(clip_.low, r.y), std::min(clip_.right, r.x + r.w),
        std::min(clip_.high, r.y + r.h)};
}

void DrawList::endClip() {
    if (clips_.empty()) return;
    clip_ = clips_.back();
    clips_.pop_back();
}

bool DrawList::hides(const Rect& r) const {
    return r.x >= clip_.right || r.x + r.w <= clip_.left || r.y >= clip_.high || r.y + r.h <= clip_.low;
}

void DrawList::startMask() {
    masks_.push_back({batches_.size(), 0});
    stencil_ = Stencil::Raise;
    masked_ = true;
}

void DrawList::useMask() {
    if (masks_.empty()) return;
    masks_.back().end = batches_.size();
    stencil_ = Stencil::Obey;
}

void DrawList::endMask() {
    if (masks_.empty()) return;
    const Mask mask = masks_.back();
    for (std::size_t i = mask.first; i < mask.end; ++i) {  // the same shape again, taken back
        Batch batch = batches_[i];
        batch.state.stencil = Stencil::Lower;
        ++batch.state.masks;
        batches_.push_back(batch);
    }
    masks_.pop_back();
}

}  // namespace qv
