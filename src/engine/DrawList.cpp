#include "engine/DrawList.h"

#include <algorithm>

#include "engine/Texture.h"

namespace qv {

namespace {

using Edges = DrawList::Edges;

Edges around(const Vertex* c) {
    const auto [left, right] = std::minmax({c[0].x, c[1].x, c[2].x, c[3].x});
    const auto [low, high] = std::minmax({c[0].y, c[1].y, c[2].y, c[3].y});
    return {left, low, right, high};
}

bool meet(const Edges& a, const Edges& b) {
    return a.left < b.right && a.right > b.left && a.low < b.high && a.high > b.low;
}

Edges common(const Edges& a, const Edges& b) {
    return {std::max(a.left, b.left), std::max(a.low, b.low), std::min(a.right, b.right), std::min(a.high, b.high)};
}

// Upright and in one colour: such a quad can be cut by itself.
bool plain(const Vertex* c) {
    return c[0].x == c[2].x && c[1].x == c[3].x && c[0].y == c[1].y && c[2].y == c[3].y && c[0].u == c[2].u &&
           c[1].u == c[3].u && c[0].v == c[1].v && c[2].v == c[3].v && c[0].colour == c[1].colour &&
           c[0].colour == c[2].colour && c[0].colour == c[3].colour;
}

// Shortens one side of a plain quad from `a` towards `b`; `with` goes along.
void shorten(float Vertex::*along, float Vertex::*with, Vertex& a, Vertex& b, float low, float high) {
    const float from = a.*along, length = b.*along - from, start = a.*with, span = b.*with - start;
    for (Vertex* end : {&a, &b}) {
        const float place = std::clamp(end->*along, low, high);
        if (place == end->*along) continue;
        end->*with = start + span * (place - from) / length;
        end->*along = place;
    }
}

void cutTo(const Edges& clip, Vertex* c) {
    shorten(&Vertex::x, &Vertex::u, c[0], c[1], clip.left, clip.right);
    shorten(&Vertex::x, &Vertex::u, c[2], c[3], clip.left, clip.right);
    shorten(&Vertex::y, &Vertex::v, c[0], c[2], clip.low, clip.high);
    shorten(&Vertex::y, &Vertex::v, c[1], c[3], clip.low, clip.high);
}

// Where a plain quad shows this share of its texture.
Edges placeOf(const Rect& share, const Vertex* quad) {
    Vertex corner = quad[0], beside = quad[1], above = quad[2];
    shorten(&Vertex::u, &Vertex::x, corner, beside, share.x, share.x + share.w);
    shorten(&Vertex::v, &Vertex::y, corner, above, share.y, share.y + share.h);
    const auto [left, right] = std::minmax(corner.x, beside.x);
    const auto [low, high] = std::minmax(corner.y, above.y);
    return {left, low, right, high};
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
    const Edges place = around(given), seen = common(place, clip_);
    if (!meet(place, clip_)) return;

    State state{
        .texture = &texture,
        .program = program,
        .blend = blend,
        .stencil = stencil_,
        .masks = static_cast<std::uint8_t>(masks_.size())};
    if (stencil_ == Stencil::Raise) --state.masks;  // the mask being drawn counts from useMask() on

    // Where nothing shines through a large picture, nothing below it is drawn; a wholly solid one needs no blending.
    const bool isPlain = plain(given);
    if (isPlain && program == Program::Normal && blend == Blend::Over && given[0].colour.a == 255) {
        const Edges solid = common(placeOf(texture.opaque(), given), clip_);
        const float width = solid.right - solid.left, height = solid.high - solid.low;
        if (width > 0 && height > 0 && width * height * 16 > part_.w * part_.h) {
            state.solid = solid == seen;
            if (masks_.empty()) hide(solid);
        }
    }

    Vertex corners[4] = {given[0], given[1], given[2], given[3]};
    if (!clips_.empty() && isPlain) {
        cutTo(clip_, corners);
    } else if (!clips_.empty() && seen != place) {
        state.cut = true;
        state.clip = clip_;
    }
    if (batches_.empty() || !(batches_.back().state == state)) batches_.push_back({state, corners_.size() / 4, 0});
    ++batches_.back().count;
    corners_.insert(corners_.end(), corners, corners + 4);
}

// Leaves of all that is drawn so far what lies around this part.
void DrawList::hide(const Edges& part) {
    constexpr float kFar = 1e6f;
    const Edges sides[] = {
        {-kFar, -kFar, kFar, part.low},
        {-kFar, part.high, kFar, kFar},
        {-kFar, part.low, part.left, part.high},
        {part.right, part.low, kFar, part.high}};
    std::swap(corners_, whole_);
    corners_.clear();
    for (Batch& batch : batches_) {
        const Vertex* quad = &whole_[batch.first * 4];
        batch.first = corners_.size() / 4;
        for (; batch.count > 0; --batch.count, quad += 4) {
            const Edges place = around(quad);
            const bool isCut = plain(quad) && meet(place, part);
            for (const Edges& side : sides) {
                if (!meet(place, side)) continue;
                corners_.insert(corners_.end(), quad, quad + 4);
                if (!isCut) break;
                cutTo(side, &corners_.back() - 3);
            }
        }
        batch.count = corners_.size() / 4 - batch.first;
    }
    std::erase_if(batches_, [](const Batch& batch) { return batch.count == 0; });
}

void DrawList::clipTo(const Rect& r) {
    clips_.push_back(clip_);
    clip_ = common(clip_, {r.x, r.y, r.x + r.w, r.y + r.h});
}

void DrawList::endClip() {
    if (clips_.empty()) return;
    clip_ = clips_.back();
    clips_.pop_back();
}

bool DrawList::hides(const Rect& r) const { return !meet({r.x, r.y, r.x + r.w, r.y + r.h}, clip_); }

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
