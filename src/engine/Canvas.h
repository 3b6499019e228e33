// Nodes flattened into one picture.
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

}  // namespace qv
