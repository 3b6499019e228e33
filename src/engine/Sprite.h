// Pictures by name: a frame of a loaded sheet, else a file on the search paths. A missing picture is an empty sprite
// of 1 × 1 and one line in the log, never an error.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"
#include "engine/Painter.h"

namespace qv {

struct Frame;

class Sprite : public Node {
public:
    Sprite();  // shows nothing until it gets a picture
    explicit Sprite(std::string_view picture);

    void setPicture(std::string_view picture);  // takes the picture's size
    bool empty() const { return !frame_; }      // the picture is missing
    void setPart(Rect part);                    // only this part of the picture, in its points from the lower left
    void setFlip(bool x, bool y);               // mirrors the picture, not the box
    void setBlend(Blend blend) { blend_ = blend; }
    std::string_view content() const override { return picture_; }

protected:
    void draw(Painter&) override;

private:
    std::string picture_;
    std::shared_ptr<const Frame> frame_;
    Rect part_;
    bool flipX_ = false, flipY_ = false;
    Blend blend_ = Blend::Over;
};

// A picture whose corners keep their size while its middle stretches. Rectangles count from the lower left corner;
// an empty `used` means the whole picture; a middle that reaches past the picture is cut to it.
class Scale9 : public Node {
public:
    Scale9(std::string_view picture, Rect used, Rect middle, Size size);
    std::string_view content() const override { return picture_; }

protected:
    void draw(Painter&) override;

private:
    std::string picture_;
    std::shared_ptr<const Frame> frame_;
    Rect used_, middle_;
};

// An even colour over the node's size.
class ColourBox : public Node {
public:
    ColourBox(Colour, Size);

protected:
    void draw(Painter&) override;
};

// Cuts its children to its own area.
class Clip : public Node {
public:
    explicit Clip(Size);

protected:
    void beforeChildren(Painter&) override;
    void afterChildren(Painter&) override;
};

}  // namespace qv
