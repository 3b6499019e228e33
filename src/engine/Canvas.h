// Pictures drawn off screen: nodes flattened into one, and the blurred page behind a pop-up.
#pragma once

#include "engine/Sprite.h"

namespace qv {

// What is added to content() is drawn once into a picture of the canvas's size, and again after refresh(). The content
// is no part of the scene: it does not move and takes no touches.
class Canvas : public Sprite {
public:
    explicit Canvas(Size);

    Node& content() { return *content_; }
    void refresh() { stale_ = true; }

protected:
    void draw(Painter&) override;

private:
    std::unique_ptr<Node> content_;
    TextureRef texture_;
    bool stale_ = true;
};

// The screen as it was below this node when it first showed, out of focus. What lies below may sleep from then on and
// costs nothing to draw. A page that is just being built is looked at again until it stands.
class Backdrop : public Node {
public:
    Backdrop();
    void refresh() { picture_.reset(); }

protected:
    void draw(Painter&) override;

private:
    void take(Painter&);

    TextureRef picture_;
};

}  // namespace qv
