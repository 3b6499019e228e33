#include "bench/BareLoop.h"

#include <GLES2/gl2.h>

#include <cstddef>

#include "engine/Engine.h"

namespace qv {

namespace {

constexpr std::size_t kMostQuads = 16384;

constexpr const char* kVertexShader = R"(
attribute vec2 place; attribute vec2 spot; attribute vec4 tint;
uniform vec2 view;
varying vec2 at; varying vec4 colour;
void main() {
    gl_Position = vec4(place / view * 2.0 - 1.0, 0.0, 1.0);
    at = spot;
    colour = vec4(tint.rgb * tint.a, tint.a);
})";
constexpr const char* kFragmentShader = R"(
precision mediump float;
uniform sampler2D picture;
varying vec2 at; varying vec4 colour;
void main() { gl_FragColor = texture2D(picture, at) * colour; })";

unsigned makeProgram() {
    const unsigned program = glCreateProgram();
    const std::pair<unsigned, const char*> parts[] = {
        {GL_VERTEX_SHADER, kVertexShader}, {GL_FRAGMENT_SHADER, kFragmentShader}};
    for (const auto& [kind, text] : parts) {
        const unsigned shader = glCreateShader(kind);
        glShaderSource(shader, 1, &text, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glBindAttribLocation(program, 0, "place");
    glBindAttribLocation(program, 1, "spot");
    glBindAttribLocation(program, 2, "tint");
    glLinkProgram(program);
    return program;
}

}  // namespace

void drawScene(Engine& engine) {
    engine.painter->begin(engine.window->view(), engine.window->place());
    engine.stage.paint(*engine.painter);
    engine.painter->end();
    glFinish();
}

class BareLoop::Recorder : public Painter {
public:
    explicit Recorder(BareLoop& loop) : loop_(loop) {}

    void quad(const Texture& texture, const Vertex (&corners)[4], Program, Blend) override {
        const Rect& view = clips_.empty() ? kEverywhere : clips_.back();
        if (corners[3].x < view.x || corners[3].y < view.y) return;
        if (corners[0].x > view.x + view.w || corners[0].y > view.y + view.h) return;
        const unsigned name = texture.onCard();
        if (loop_.runs_.empty() || loop_.runs_.back().texture != name)
            loop_.runs_.push_back({name, loop_.home_.size() / 4, 0});
        ++loop_.runs_.back().count;
        loop_.home_.insert(loop_.home_.end(), corners, corners + 4);
    }
    void clipTo(const Rect& clip) override { clips_.push_back(clip); }
    void endClip() override { clips_.pop_back(); }
    void drawInto(Texture&, const Rect&, const std::function<void(Painter&)>&) override {}
    void copyScreen(Texture&) override {}

private:
    static constexpr Rect kEverywhere{-1e6f, -1e6f, 2e6f, 2e6f};
    BareLoop& loop_;
    std::vector<Rect> clips_;
};

BareLoop::BareLoop(Size view) : view_(view), recorder_(std::make_unique<Recorder>(*this)), program_(makeProgram()) {
    std::vector<std::uint16_t> order;
    for (std::size_t quad = 0; quad < kMostQuads; ++quad)
        for (const int corner : {0, 1, 2, 2, 1, 3}) order.push_back(static_cast<std::uint16_t>(quad * 4 + corner));
    glGenBuffers(1, &corners_);
    glGenBuffers(1, &indices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * 2), order.data(), GL_STATIC_DRAW);
}

BareLoop::~BareLoop() {
    glDeleteProgram(program_);
    glDeleteBuffers(1, &corners_);
    glDeleteBuffers(1, &indices_);
}

Painter& BareLoop::recorder() { return *recorder_; }

void BareLoop::frame(Vec2 moved) {
    now_.resize(home_.size());
    for (std::size_t i = 0; i < home_.size(); ++i) {
        now_[i] = home_[i];
        now_[i].x += moved.x;
        now_[i].y += moved.y;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glUseProgram(program_);
    glUniform2f(glGetUniformLocation(program_, "view"), view_.w, view_.h);
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(now_.size() * sizeof(Vertex)), now_.data(), GL_STREAM_DRAW);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, colour)));
    for (const Run& run : runs_) {
        glBindTexture(GL_TEXTURE_2D, run.texture);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(run.count * 6), GL_UNSIGNED_SHORT, at(run.first * 12));
    }
    glFinish();
}

}  // namespace qv
