#include "bench/Allocations.h"
#include "bench/BareLoop.h"
#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Shapes.h"
#include "engine/Sprite.h"

using namespace qv;

namespace {

// A busy screen on which everything moves and nothing is new.
const Bench steady("allocations", [] {
    ManualClock clock;
    Engine engine(clock, {.show = Show::OffScreen});
    Node& root = engine.stage.root();
    auto* scroll = root.add<ScrollView>(Size{600, 400});
    for (int i = 0; i < 200; ++i) {
        const auto at = static_cast<float>(i);
        auto* sprite = scroll->inner().add<Sprite>(std::make_shared<Texture>(Picture(8, 8)));
        sprite->setPosition({at, at});
        sprite->run(forever(seq(moveBy({30, 0}, 0.5), together(moveBy({-30, 0}, 0.5), fadeTo(100, 0.3)), fadeIn(0.2))));
        auto* label = scroll->inner().add<Label>("主公威武");
        label->run(forever(rotateBy(360, 2)));
    }
    root.add(Mask::circle({100, 100}))->add<ColourBox>(kWhite, Size{100, 100})->run(forever(scaleTo(2, 1)));
    const auto frame = [&] {
        clock.advance(1.0 / 60);
        engine.frame();
        drawScene(engine);
    };
    for (int i = 0; i < 200; ++i) frame();
    const long before = allocations();
    for (int i = 0; i < 100; ++i) frame();
    return Result{.value = static_cast<double>(allocations() - before) / 100, .unit = "per frame"};
});

}  // namespace
