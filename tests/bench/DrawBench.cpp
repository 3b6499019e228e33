#include <cmath>

#include "bench/BareLoop.h"
#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"

using namespace qv;

namespace {

Vec2 way(int frame) { return {std::round(8 * std::sin(static_cast<float>(frame) * 0.1f)), 0}; }

void drawFrame(Engine& engine) {
    engine.stage.advance(1.0 / 60);
    drawScene(engine);
}

// Everything moves a little from frame to frame, in the engine and in the bare loop alike.
Result moving(const std::function<void(Node& root, int i)>& build, int count) {
    const ManualClock clock;
    Engine engine(clock, {.show = Show::OffScreen});
    std::vector<Vec2> places;
    for (int i = 0; i < count; ++i) {
        build(engine.stage.root(), i);
        const auto column = static_cast<float>(i * 37 % 1071), row = static_cast<float>(i * 61 % 577);
        places.push_back({32 + column, 32 + row});
        engine.stage.root().children().back()->setPosition(places.back());
    }
    BareLoop bare(engine.window->view());
    engine.stage.paint(bare.recorder());

    int ours = 0, others = 0;
    return compare(
        [&] {
            const Vec2 moved = way(++ours);
            const auto& nodes = engine.stage.root().children();
            for (std::size_t i = 0; i < nodes.size(); ++i) nodes[i]->setPosition(places[i] + moved);
            drawFrame(engine);
        },
        [&] { bare.frame(way(++others)); });
}

// A soft ball: drawn with blending everywhere.
TextureRef ball(int size, int tone) {
    Picture picture(size, size);
    const float half = static_cast<float>(size) / 2;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const float away = std::hypot(static_cast<float>(x) + 0.5f - half, static_cast<float>(y) + 0.5f - half);
            const float alpha = std::clamp(half - away, 0.0f, 1.0f);
            std::uint8_t* pixel = picture.at(x, y);
            pixel[0] = static_cast<std::uint8_t>(alpha * static_cast<float>(tone));
            pixel[1] = pixel[3] = static_cast<std::uint8_t>(alpha * 255);
        }
    return std::make_shared<Texture>(std::move(picture));
}

Result sprites(int count, int size, int textures) {
    std::vector<TextureRef> balls;
    return moving(
        [&](Node& root, int i) {
            if (i < textures) balls.push_back(ball(size, 5 * i));
            root.add<Sprite>(balls[static_cast<std::size_t>(i % textures)]);
            if (i + 1 == count) balls.clear();  // textures end with the engine that drew them
        },
        count);
}

Result labels() {
    constexpr const char* kTexts[] = {"主公威武云中", "校场点兵练将", "粮草先行三军", "攻城略地封侯", "铁骑踏破关山"};
    return moving([&](Node& root, int i) { root.add<Label>(kTexts[i % 5], TextStyle{.size = 18, .outline = 2}); }, 500);
}

// A long list of rows with a back, a picture and texts, dragged up and down. The bare loop draws the rows in view.
Result list() {
    constexpr int kRows = 200;
    constexpr float kHeight = 80;
    const ManualClock clock;
    Engine engine(clock, {.show = Show::OffScreen});
    auto* scroll = engine.stage.root().add<ScrollView>(Size{600, 600});
    scroll->setPosition({268, 20});
    scroll->setInnerSize({600, kRows * kHeight}, true);
    const TextureRef face = ball(64, 200);
    for (int row = 0; row < kRows; ++row) {
        Node* cell = scroll->inner().add<Node>();
        cell->setPosition({0, static_cast<float>(row) * kHeight});
        cell->add<ColourBox>(row % 2 ? Colour{40, 50, 70} : Colour{30, 40, 60}, Size{600, kHeight});
        cell->add<Sprite>(face)->setPosition({50, 40});
        cell->add<Label>("云中守将 第" + std::to_string(row) + "营")->setPosition({200, 50});
        cell->add<Label>("战力 128000")->setPosition({200, 22});
        cell->add<Label>("出征")->setPosition({540, 40});
    }
    BareLoop bare(engine.window->view());
    const Vec2 middle = scroll->offset() + Vec2{0, 1000};
    scroll->setOffset(middle);
    engine.stage.paint(bare.recorder());
    int ours = 0, others = 0;
    return compare(
        [&] {
            scroll->setOffset(middle + Vec2{0, way(++ours).x});
            drawFrame(engine);
        },
        [&] {
            bare.frame({0, way(++others).x});
        });
}

const Bench rows("list-200", list);
const Bench few("sprites-1000", [] { return sprites(1000, 64, 1); });
const Bench many("sprites-10000", [] { return sprites(10000, 64, 1); });
const Bench overhead("overhead-10000", [] { return sprites(10000, 8, 1); });
const Bench mixed("textures-50", [] { return sprites(1000, 64, 50); });
const Bench texts("labels-500", labels);

}  // namespace
