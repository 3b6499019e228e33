// Widgets whose layout depends on their pictures: an engine that draws nothing but knows sizes.
#pragma once

#include <filesystem>

#include "engine/PictureFixture.h"

namespace qv {

struct PictureSizes : Drawing {
    explicit PictureSizes(int height = 640) : Drawing(Show::Nothing, height) {}

    void size(const std::string& name, int width, int height) {
        std::filesystem::create_directories((folder.path() / name).parent_path());
        keep(name, Picture(width, height));
    }
    void pass(double seconds) {
        for (int frame = 0; frame < seconds * 50 + 0.5; ++frame) {
            clock.advance(0.02);
            engine.frame();
        }
    }
    void touch(Vec2 from, Vec2 to) {
        while (!engine.stage.hasSeen(from)) engine.stage.advance(0.05);
        engine.stage.touchBegan(0, from);
        engine.stage.touchMoved(0, to);
        engine.stage.touchEnded(0, to);
    }
    Node& root() { return engine.stage.root(); }
};

}  // namespace qv
