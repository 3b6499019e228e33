// Pictures by name: a frame of a loaded sheet, else a file on the search paths. A missing picture is an empty sprite
// of 1 × 1 and one line in the log, never an error.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/Painter.h"
#include "engine/Sheets.h"

namespace qv {

// Shows its picture over its whole size, which is the picture's own until somebody sets another.
class Sprite : public Node {
public:
    Sprite();  // shows nothing until it gets a picture
    explicit Sprite(std::string_view picture);
    explicit Sprite(TextureRef);

    void setPicture(std::string_view picture);  // takes the picture's size
    void setFrame(FrameRef);                    // the same; null: empty
    void setTexture(TextureRef);
    bool empty() const { return !frame_; }  // the picture is missing
    const FrameRef& frame() const { return frame_; }

    void setPart(Rect part);       // only this part of the picture, in its points from the lower left; takes its size
    void setFlip(bool x, bool y);  // mirrors the picture, not the box
    void setBlend(Blend blend) { blend_ = blend; }
    bool clearAt(Vec2 own) const;  // nothing to see there: outside the picture or a fully transparent pixel
    std::string_view content() const override { return picture_; }

protected:
    void draw(Painter&) override;

private:
    Rect source() const;  // what is shown of the full frame, from its upper left corner

    std::string picture_;
    FrameRef frame_;
    Rect part_;  // as given to setPart; empty: all
    bool flipX_ = false, flipY_ = false;
    Blend blend_ = Blend::Over;
};

// A picture whose corners keep their size while its middle stretches. Rectangles count from the upper left corner, as
// artists measure; an empty `used` means the whole picture; a middle that reaches past the picture is cut to it.
class Scale9 : public Node {
public:
    Scale9(std::string_view picture, Rect used, Rect middle, Size size);

    void setPicture(std::string_view picture);  // keeps the rectangles
    std::string_view content() const override { return picture_; }

protected:
    void draw(Painter&) override;

private:
    void layOut();

    std::string picture_;
    FrameRef frame_;
    Rect used_, middle_;
    Size laidOut_;
    std::vector<Piece> pieces_;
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
    bool cuts(Vec2 screen) const override { return !screenBox().contains(screen); }

protected:
    void beforeChildren(Painter&) override;
    void afterChildren(Painter&) override;
};

}  // namespace qv
