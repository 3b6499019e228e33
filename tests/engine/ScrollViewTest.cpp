#include <doctest/doctest.h>

#include "engine/ScrollView.h"
#include "engine/Stage.h"

using namespace qv;

namespace {

void frames(Stage& stage, int count) {
    for (int i = 0; i < count; ++i) stage.advance(1.0 / 60);
}

// A finger that moves in steps, a frame each, and rests before it leaves unless it flicks.
void drag(Stage& stage, Vec2 from, Vec2 way, bool flicks = false, int finger = 0) {
    constexpr int kSteps = 10;
    stage.touchBegan(finger, from);
    for (int i = 1; i <= kSteps; ++i) {
        stage.touchMoved(finger, from + way * (static_cast<float>(i) / kSteps));
        frames(stage, 1);
    }
    if (!flicks) frames(stage, 30);
    stage.touchEnded(finger, from + way);
}

}  // namespace

TEST_CASE("a scroll view follows the finger, glides on and springs back at its edges") {
    Stage stage({1136, 640});
    auto* view = stage.root().add<ScrollView>(Size{200, 400});
    view->setInnerSize({200, 1000});
    CHECK(view->offset().y == -600);  // the top

    drag(stage, {100, 100}, {0, 110});
    CHECK(view->offset().y == doctest::Approx(-500));  // 10 were needed to see what is meant
    frames(stage, 30);
    CHECK(view->offset().y == doctest::Approx(-500));

    drag(stage, {100, 100}, {0, 110}, true);
    const float released = view->offset().y;
    frames(stage, 60);
    CHECK(view->offset().y > released + 50);

    drag(stage, {100, 10}, {0, 380});
    drag(stage, {100, 10}, {0, 380});
    CHECK(view->offset().y > 0);
    frames(stage, 90);
    CHECK(view->offset().y == 0);

    view->setBounces(false);
    drag(stage, {100, 10}, {0, 380});
    CHECK(view->offset().y == 0);

    view->jumpToPercent({0, 25});
    CHECK(view->offset().y == -450);
    view->setInnerSize({200, 1100});  // grew at its end
    CHECK(view->offset().y == -550);
    view->setInnerSize({200, 300});
    CHECK(view->offset().y == 100);  // stands at the view's top

    view->setInnerSize({200, 1000});
    view->setDragging(false);
    drag(stage, {100, 100}, {0, 110});
    CHECK(view->offset().y == -600);
}

TEST_CASE("of a strip in a list, the first clear movement decides which one moves") {
    Stage stage({1136, 640});
    auto* list = stage.root().add<ScrollView>(Size{200, 400});
    list->setInnerSize({200, 1000});
    auto* strip = list->inner().add<ScrollView>(Size{200, 100}, Way::Horizontal);
    strip->setInnerSize({500, 100});
    strip->setPosition({0, 900});
    int clicks = 0;
    Node* button = strip->inner().add<Node>();
    button->onTouch({.swallow = false, .ended = [&](const Touch&) { ++clicks; }});

    struct Case {
        Vec2 way;
        float strip, list;
    };
    for (const Case& one : {Case{{-110, 30}, -100, -600}, Case{{-30, 110}, 0, -500}, Case{{-5, 5}, 0, -600}}) {
        drag(stage, {150, 310}, one.way);
        CHECK(strip->offset().x == doctest::Approx(one.strip));
        CHECK(list->offset().y == doctest::Approx(one.list));
        strip->jumpToTop();
        list->jumpToTop();
    }
    CHECK(clicks == 3);  // a button that does not swallow hears of the touch and lets the view move

    list->jumpToEnd();  // the strip is out of sight and out of reach
    stage.touchBegan(0, {150, 500});
    stage.touchEnded(0, {150, 500});
    CHECK(clicks == 3);
}

TEST_CASE("two fingers zoom around the spot between them, within limits") {
    Stage stage({1136, 640});
    auto* view = stage.root().add<ScrollView>(Size{400, 400}, Way::Both);
    view->setInnerSize({1000, 1000});
    view->setOffset({-300, -300});
    view->setZoomRange(1, 1.2f);
    stage.touchBegan(1, {150, 200});
    stage.touchBegan(2, {250, 200});
    stage.touchBegan(3, {10, 10});
    stage.touchMoved(3, {390, 390});
    CHECK(view->offset() == Vec2{-300, -300});

    const Vec2 spot = view->inner().fromScreen({200, 200});
    stage.touchMoved(1, {145, 200});
    stage.touchMoved(2, {255, 200});
    CHECK(view->zoom() == doctest::Approx(110 / 105.0));
    CHECK(view->inner().toScreen(spot).x == doctest::Approx(200));
    stage.touchMoved(1, {0, 200});
    stage.touchMoved(2, {400, 200});
    CHECK(view->zoom() == 1.2f);

    stage.touchEnded(2, {400, 200});
    const Vec2 before = view->offset();
    stage.touchMoved(1, {20, 200});
    CHECK(view->offset().x == doctest::Approx(before.x + 20));
}

TEST_CASE("the wheel scrolls the list or zooms the map under the mouse, but nothing under a pop-up") {
    Stage stage({1136, 640});
    auto* map = stage.root().add<ScrollView>(Size{1136, 640}, Way::Both);
    map->setInnerSize({4000, 4000});
    map->setOffset({-300, -300});
    map->setZoomRange(0.5f, 2);
    auto* list = stage.root().add<ScrollView>(Size{200, 400});
    list->setInnerSize({200, 1000}, true);
    Node* button = list->inner().add<Node>();  // takes the touch, but has no use for the wheel
    button->setSize({200, 1000});
    button->onTouch({});

    stage.wheelTurned({100, 100}, -1);
    frames(stage, 60);
    CHECK(list->offset().y > -600 + 50);
    CHECK(list->offset().y < -600 + 100);
    CHECK(map->zoom() == 1);

    const Vec2 spot = map->inner().fromScreen({600, 300});
    stage.wheelTurned({600, 300}, 2);
    CHECK(map->zoom() == doctest::Approx(1.21));
    CHECK(map->inner().toScreen(spot).x == doctest::Approx(600));

    Node* cover = stage.root().add<Node>();
    cover->setSize({1136, 640});
    cover->onTouch({});
    stage.wheelTurned({600, 300}, 2);
    CHECK(map->zoom() == doctest::Approx(1.21));
}
