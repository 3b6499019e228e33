#include <doctest/doctest.h>

#include "engine/Stage.h"
#include "kit/Windows.h"
#include "kit/qvButton.h"
#include "kit/text/QVRichText.h"

using namespace qv;

TEST_CASE("windows grow around the content that was asked for") {
    Stage stage({1136, 640});
    const Window first = createWindow1(stage.root(), {600, 400}, {.title = "背 包", .callback = [] {}});
    CHECK(first.window->size() == Size{600, 423});
    CHECK(first.content->size() == Size{600, 400});
    CHECK(first.close->position() == Vec2{590, 390});

    const Window second = createWindow2(stage.root(), {800, 500}, {.title = "背 包", .callback = [] {}});
    CHECK(second.window->size() == Size{826, 560});
    CHECK(second.content->size() == Size{800, 500});
    CHECK(second.content->box() == Rect{13, 13, 800, 500});
    CHECK(second.close->position() == Vec2{796, 540});
    CHECK(second.window->scaleX() == 1);

    const Window high = createWindow2(stage.root(), {800, 650});
    CHECK(high.window->box().h == doctest::Approx(590));
}

TEST_CASE("a shorter title stands in the middle, as the longer one did before it") {
    Stage stage({1136, 640});
    const Window window = createWindow2(stage.root(), {800, 500}, {.title = "全部"});
    const float wide = window.title->size().w;
    window.updateTitle("骑兵招募");
    CHECK(window.title->size().w > wide);
    window.updateTitle("全部");
    CHECK(window.title->size().w == wide);
}

TEST_CASE("a window of the first kind is gone when its close callback runs, one of the second stays") {
    Stage stage({1136, 640});
    const auto press = [&](const Window& window) {
        const Vec2 middle = window.close->toScreen({0, 0});
        while (!stage.hasSeen(middle)) stage.advance(0.05);
        stage.touchBegan(0, middle);
        stage.touchEnded(0, middle);
    };
    int closed = 0;
    const Window second = createWindow2(stage.root(), {300, 200}, {.callback = [&] { ++closed; }});
    press(second);
    CHECK(closed == 1);
    CHECK_FALSE(second.window->removed());

    Window first;
    first = createWindow1(stage.root(), {300, 200}, {.callback = [&] {
                              CHECK(first.window->removed());
                              ++closed;
                          }});
    press(first);
    CHECK(closed == 2);
}
