#include "engine/GlPainter.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <utility>

#include "engine/Texture.h"

namespace qv {

namespace {

constexpr std::size_t kMostQuads = 16384;  // what 16-bit indices reach

// Colours carry their alpha multiplied in, in textures and from the vertex shader on.
constexpr const char* kNormal = "void main() { gl_FragColor = texture2D(picture, at) * colour; }";
constexpr const char* kGrey = R"(
void main() {
    vec4 c = texture2D(picture, at);
    gl_FragColor = vec4(vec3(min(0.4 * (c.r + c.g + c.b), c.a)), c.a);
})";
constexpr const char* kDarkGrey = R"(
void main() {
    vec4 c = texture2D(picture, at);
    gl_FragColor = vec4(vec3(0.23 * (c.r + c.g + c.b)), c.a);
})";
constexpr const char* kBlur = R"(
void main() {
    vec3 sum = vec3(0.0);
    float weights = 0.0;
    for (int i = -2; i <= 2; ++i) {
        for (int k = -2; k <= 2; ++k) {
            vec2 away = vec2(float(i), float(k)) * 10.0 / 3.0;
            float weight = (10.0 - abs(away.x)) * (10.0 - abs(away.y));
            sum += texture2D(picture, at + away * pixel).rgb * weight;
            weights += weight;
        }
    }
    gl_FragColor = vec4(sum / weights, 1.0) * colour;
})";
constexpr const char* kShape = "void main() { gl_FragColor = texture2D(picture, at).a * colour; }";
constexpr const char* kMask = R"(
void main() {
    if (texture2D(picture, at).a * colour.a < 0.5) discard;
    gl_FragColor = vec4(1.0);
})";
constexpr std::array kFragments{kNormal, kGrey, kDarkGrey, kBlur, kShape, kMask};
constexpr std::size_t kMaskProgram = 5;  // in the place of Light, which is drawn as shapes

}  // namespace

GlPainter::GlPainter() {
    std::vector<std::uint16_t> order;
    order.reserve(kMostQuads * 6);
    for (std::size_t quad = 0; quad < kMostQuads; ++quad)
        for (const int corner : {0, 1, 2, 2, 1, 3}) order.push_back(static_cast<std::uint16_t>(quad * 4 + corner));
    glGenBuffers(1, &corners_);
    glGenBuffers(1, &indices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(
        GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof order[0]), order.data(), GL_STATIC_DRAW);
    for (const auto attribute : {GlProgram::Place, GlProgram::Spot, GlProgram::Tint})
        glEnableVertexAttribArray(attribute);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glDisable(GL_DITHER);
}

GlPainter::~GlPainter() {
    glDeleteBuffers(1, &corners_);
    glDeleteBuffers(1, &indices_);
    glDeleteFramebuffers(1, &framebuffer_);
    glDeleteRenderbuffers(1, &stencil_);
}

void GlPainter::begin(Size view, Pixels place, double patience) {
    patience_ = patience;
    late_.clear();
    adds_ = false;
    start(nullptr, {0, 0, view.w, view.h}, place);
}

void GlPainter::beginBeside(const Rect& part, Pixels place) {
    adds_ = true;
    start(nullptr, part, place);
}

void GlPainter::end() {
    deadline_ = Moment::clock::now() + std::chrono::microseconds(std::llround(patience_ * 1e6));
    fetched_ = 0;
    submit();
    lastBatches_ = static_cast<int>(layer_.list.batches().size());
    if (fetched_ == 0) Textures::get().sendAhead();  // a frame that needed new pictures itself has done enough
}

void GlPainter::flush() { glFlush(); }

void GlPainter::copyFrame(Texture& texture) {
    copies_ = true;
    copyScreen(texture);
    copies_ = false;
}

void GlPainter::start(Texture* texture, const Rect& part, Pixels place) {
    layer_.texture = texture;
    layer_.place = place;
    layer_.list.start(part);
}

void GlPainter::drawInto(Texture& texture, const Rect& part, const std::function<void(Painter&)>& draw) {
    if (part.w <= 0 || part.h <= 0) return;
    Layer inner;
    if (!spare_.empty()) {
        inner = std::move(spare_.back());
        spare_.pop_back();
    }
    std::swap(layer_, inner);
    start(&texture, part, {0, 0, texture.width(), texture.height()});
    draw(*this);
    submit();
    std::swap(layer_, inner);
    spare_.push_back(std::move(inner));
}

void GlPainter::copyScreen(Texture& texture) {
    Texture* const target = std::exchange(layer_.texture, &texture);
    const Pixels place = std::exchange(layer_.place, {0, 0, texture.width(), texture.height()});
    submit();
    layer_.texture = target;
    layer_.place = place;
}

void GlPainter::bindTarget() {
    if (!layer_.texture) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        return;
    }
    const unsigned texture = layer_.texture->onCard();
    if (framebuffer_ == 0) glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (layer_.list.masked() && !(stencilSize_ == layer_.texture->size())) {
        if (stencil_ == 0) glGenRenderbuffers(1, &stencil_);
        stencilSize_ = layer_.texture->size();
        glBindRenderbuffer(GL_RENDERBUFFER, stencil_);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, layer_.place.w, layer_.place.h);
    }
    const unsigned stencil = layer_.list.masked() ? stencil_ : 0;
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, stencil);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
}

void GlPainter::submit() {
    bindTarget();
    const Pixels& place = layer_.place;
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glStencilMask(0xff);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, layer_.texture ? 0 : 1);
    if (layer_.texture || !adds_) glClear(GL_COLOR_BUFFER_BIT | (layer_.list.masked() ? GL_STENCIL_BUFFER_BIT : 0));
    glViewport(place.x, place.y, place.w, place.h);
    if (layer_.list.batches().empty()) return;

    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    glBufferData(
        GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(layer_.list.corners().size() * sizeof(Vertex)),
        layer_.list.corners().data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glActiveTexture(GL_TEXTURE0);
    program_ = nullptr;
    countFrom(0);
    for (const DrawList::Batch& batch : layer_.list.batches()) {
        if (!arrived(*batch.state.texture)) continue;
        apply(batch.state);
        draw(batch);
    }
}

bool GlPainter::arrived(const Texture& texture) {
    if (texture.isOnCard() || copies_) return texture.isOnCard();
    if (layer_.texture) return true;  // what is drawn only once must be whole
    if (std::find(late_.begin(), late_.end(), &texture) != late_.end()) return false;
    const bool inTime = fetched_ == 0 || Moment::clock::now() < deadline_;  // at least one a frame
    if (inTime && texture.decodedBy(deadline_)) {
        ++fetched_;
        return true;
    }
    late_.push_back(&texture);
    return false;
}

void GlPainter::countFrom(std::size_t quad) {
    base_ = quad;
    const auto at = [quad](std::size_t field) {
        return reinterpret_cast<const void*>(quad * 4 * sizeof(Vertex) + field);
    };
    glVertexAttribPointer(GlProgram::Place, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
    glVertexAttribPointer(GlProgram::Spot, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, u)));
    glVertexAttribPointer(GlProgram::Tint, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, colour)));
}

void GlPainter::draw(const DrawList::Batch& batch) {
    for (std::size_t done = 0; done < batch.count;) {
        const std::size_t first = batch.first + done;
        if (first < base_ || first >= base_ + kMostQuads) countFrom(first / kMostQuads * kMostQuads);
        const std::size_t count = std::min(batch.count - done, base_ + kMostQuads - first);
        glDrawElements(
            GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_SHORT,
            reinterpret_cast<const void*>((first - base_) * 6 * sizeof(std::uint16_t)));
        done += count;
    }
}

void GlPainter::apply(const DrawList::State& state) {
    const bool shows = state.stencil == DrawList::Stencil::Obey;
    auto& program = programs_[shows ? static_cast<std::size_t>(state.program) : kMaskProgram];
    if (!program) program = std::make_unique<GlProgram>(kFragments[&program - programs_.data()]);
    if (program_ != program.get()) {
        program_ = program.get();
        program_->use();
        const Rect& part = layer_.list.part();
        const float up = layer_.texture ? -1.0f : 1.0f;  // textures have their first row on top
        program_->setView({2 / part.w, up * 2 / part.h, -1 - part.x * 2 / part.w, up * (-1 - part.y * 2 / part.h)});
    }
    program_->setPixel(1 / state.texture->size().w, 1 / state.texture->size().h);
    glBindTexture(GL_TEXTURE_2D, state.texture->onCard());

    if (state.solid || !shows) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, state.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    }
    applyClip(state);
}

void GlPainter::applyClip(const DrawList::State& state) {
    if (state.cut) {
        const Pixels& place = layer_.place;
        const Rect& part = layer_.list.part();
        const auto column = [&](float x) { return static_cast<int>(std::lround((x - part.x) * place.w / part.w)); };
        const auto row = [&](float y) { return static_cast<int>(std::lround((y - part.y) * place.h / part.h)); };
        const int left = column(state.clip.left), width = column(state.clip.right) - left;
        const int low = row(state.clip.low), height = row(state.clip.high) - low;
        glEnable(GL_SCISSOR_TEST);
        glScissor(
            place.x + left, place.y + (layer_.texture ? place.h - low - height : low), std::max(width, 0),
            std::max(height, 0));
    } else {
        glDisable(GL_SCISSOR_TEST);
    }

    const bool shows = state.stencil == DrawList::Stencil::Obey;
    glColorMask(shows, shows, shows, shows);
    if (shows && state.masks == 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, state.masks, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, shows ? GL_KEEP : state.stencil == DrawList::Stencil::Raise ? GL_INCR : GL_DECR);
}

}  // namespace qv
