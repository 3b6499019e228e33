#include "engine/GlProgram.h"

#include <GLES2/gl2.h>

#include "base/Log.h"

namespace qv {

namespace {

constexpr const char* kVertex = R"(
attribute vec2 place;
attribute vec2 spot;
attribute vec4 tint;
uniform vec4 view;
varying vec2 at;
varying vec4 colour;
void main() {
    gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
    at = spot;
    colour = vec4(tint.rgb * tint.a, tint.a);
}
)";

constexpr const char* kHead = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D picture;
uniform vec2 pixel;
varying vec2 at;
varying vec4 colour;
)";

unsigned compile(unsigned kind, const char* head, const char* text) {
    const char* parts[] = {head, text};
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    int good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char reason[512] = "";
        glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
        warDebug_errorlog(std::string("a shader does not compile: ") + reason);
    }
    return shader;
}

}  // namespace

GlProgram::GlProgram(const char* fragment) : name_(glCreateProgram()) {
    const unsigned shaders[] = {compile(GL_VERTEX_SHADER, "", kVertex), compile(GL_FRAGMENT_SHADER, kHead, fragment)};
    for (const unsigned shader : shaders) glAttachShader(name_, shader);
    glBindAttribLocation(name_, Place, "place");
    glBindAttribLocation(name_, Spot, "spot");
    glBindAttribLocation(name_, Tint, "tint");
    glLinkProgram(name_);
    for (const unsigned shader : shaders) glDeleteShader(shader);
    view_ = glGetUniformLocation(name_, "view");
    pixel_ = glGetUniformLocation(name_, "pixel");
}

GlProgram::~GlProgram() { glDeleteProgram(name_); }
void GlProgram::use() const { glUseProgram(name_); }
void GlProgram::setView(const float (&scaleAndShift)[4]) const { glUniform4fv(view_, 1, scaleAndShift); }
void GlProgram::setPixel(float width, float height) const {
    if (pixel_ >= 0) glUniform2f(pixel_, width, height);
}

}  // namespace qv
