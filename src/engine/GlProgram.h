// A compiled pair of shaders for textured quads.
#pragma once

namespace qv {

class GlProgram {
public:
    enum Attribute { Place, Spot, Tint };  // where on the screen, where in the texture, which colour

    explicit GlProgram(const char* fragment);
    ~GlProgram();
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;

    void use() const;
    void setView(const float (&scaleAndShift)[4]) const;  // screen points to the card's -1 to 1
    void setPixel(float width, float height) const;       // a pixel's share of the texture

private:
    unsigned name_ = 0;
    int view_ = -1, pixel_ = -1;
};

}  // namespace qv
