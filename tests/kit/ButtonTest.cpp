#include <doctest/doctest.h>

#include "engine/Stage.h"
#include "kit/qvButton.h"

using namespace qv;

namespace {

// A button of 100 × 40 around (200, 100) that writes down what it calls.
struct Press {
    Stage stage{{1136, 640}};
    Node* page = stage.root().add<Node>();
    std::string log;
    qvButton* button = nullptr;

    explicit Press(ButtonOptions options = {}) {
        options.size = Size{100, 40};
        options.touchBeginCallback = [this] { log += "begin "; };
        options.touchEndCallback = [this](qvButton&, Vec2, bool inside) { log += inside ? "inside " : "outside "; };
        options.clickCallback = [this] { log += "click "; };
        button = page->add<qvButton>(Vec2{200, 100}, std::move(options));
    }
    std::string touch(Vec2 from, Vec2 to) {
        log.clear();
        stage.touchBegan(0, from);
        stage.touchMoved(0, to);
        stage.touchEnded(0, to);
        const std::string heard = log;
        pass(0.8);  // no second tap of a double one
        return heard;
    }
    void pass(double seconds) {
        for (int frame = 0; frame < seconds * 50 + 0.5; ++frame) stage.advance(0.02);
    }
};

}  // namespace

TEST_CASE("a touch clicks when it ends inside and near where it began") {
    Press press;
    CHECK(press.touch({160, 100}, {185, 100}) == "begin inside click ");
    CHECK(press.touch({160, 100}, {186, 100}) == "begin inside ");
    CHECK(press.touch({240, 100}, {255, 100}) == "begin outside ");
    CHECK(press.touch({255, 100}, {240, 100}) == "");
}

TEST_CASE("the second tap of a double one reaches nobody, unless the button is a quick one") {
    const auto tapTwice = [](ButtonOptions options, double between, Vec2 second, const char* words = "") {
        int clicks = 0;
        Stage stage({1136, 640});
        options.size = Size{200, 40};
        options.clickCallback = [&] {
            ++clicks;
            stage.root().add<qvButton>(  // has come to its place meanwhile
                Vec2{300, 100},
                ButtonOptions{.size = Size{100, 40}, .text = words, .clickCallback = [&] { clicks += 10; }});
        };
        stage.root().add<qvButton>(Vec2{200, 100}, options);
        for (const Vec2 at : {Vec2{260, 100}, second}) {
            stage.touchBegan(0, at);
            stage.touchEnded(0, at);
            for (double passed = 0; passed < between; passed += 0.02) stage.advance(0.02);
        }
        return clicks;
    };
    CHECK(tapTwice({}, 0.2, {265, 100}) == 1);
    CHECK(tapTwice({}, 0.5, {265, 100}) == 11);
    CHECK(tapTwice({}, 0.7, {265, 100}, "购买") == 1);  // what has come there is not yet read
    CHECK(tapTwice({}, 0.8, {265, 100}, "购买") == 11);
    CHECK(tapTwice({}, 0.2, {150, 100}) == 2);
    CHECK(tapTwice({.quick = true}, 0.2, {240, 100}) == 2);
}

TEST_CASE("of two fingers the first one presses") {
    Press press;
    press.stage.touchBegan(0, {200, 100});
    press.stage.touchBegan(1, {210, 100});
    press.stage.touchEnded(1, {210, 100});
    CHECK(press.log == "begin ");
    press.stage.touchEnded(0, {200, 100});
    CHECK(press.log == "begin inside click ");
}

TEST_CASE("a button that is hidden, disabled or cut off cannot be pressed") {
    Press press;
    press.page->setVisible(false);
    CHECK(press.touch({200, 100}, {200, 100}) == "");
    press.page->setVisible(true);

    int below = 0;
    Node* under = press.page->add<Node>();
    under->setZ(-1);
    under->onTouch({.began = [&](const Touch&) { return ++below > 0; }});
    press.button->setTouchEnabled(false);
    CHECK(press.touch({200, 100}, {200, 100}) == "");
    CHECK(below == 0);  // still taken

    Node* view = press.page->add<Node>();
    view->setSize({200, 640});
    press.page->add<qvButton>(
        Vec2{200, 300},
        ButtonOptions{.size = Size{100, 40}, .boxNode = view, .clickCallback = [&] { press.log += "cut "; }});
    CHECK(press.touch({190, 300}, {190, 300}) == "cut ");
    CHECK(press.touch({210, 300}, {210, 300}) == "");
}

TEST_CASE("a rectangle of its own takes touches beside the button") {
    Press press({.forceTouchRect = Rect{-50, 0, 40, 40}});
    CHECK(press.touch({110, 100}, {110, 100}) == "begin inside click ");
    CHECK(press.touch({145, 100}, {145, 100}) == "");
}

TEST_CASE("a held button clicks ten times a second until it is let go, even when disabled meanwhile") {
    Press press({.longpress = true});
    press.stage.touchBegan(0, {200, 100});
    press.pass(1.05);
    CHECK(press.log == "begin click click click click click ");
    press.button->setTouchEnabled(false);
    press.stage.touchEnded(0, {200, 100});
    press.log.clear();
    press.pass(1);
    CHECK(press.log == "");
}

TEST_CASE("a pressed button grows, and is itself again when it comes back to the screen") {
    Press press;
    press.stage.touchBegan(0, {200, 100});
    press.pass(0.2);
    CHECK(press.button->scaleX() == doctest::Approx(1.1));
    press.page->setAsleep(true);
    press.page->setAsleep(false);
    CHECK(press.button->scaleX() == 1);
}

TEST_CASE("a red dot is seen when there is something to count") {
    Press press;
    CHECK(press.button->gerRedDotNum() == 0);
    press.button->showRedDot(0);
    CHECK_FALSE(press.button->children().back()->visible());
    press.button->updateRedDot(3);
    CHECK(press.button->children().back()->visible());
    CHECK(press.button->gerRedDotNum() == 3);
}
