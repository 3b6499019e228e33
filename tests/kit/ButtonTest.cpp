#include <doctest/doctest.h>

#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

using namespace qv;

namespace {

// A button of 100 × 40 around (200, 100) that writes down what it calls.
struct Press {
    Stage stage{{1136, 640}};
    Node* page = stage.root().add<Node>()->add<Node>();
    std::string log;
    qvButton* button = nullptr;
    bool switches = false, isOn = false;  // whether each click turns its words

    explicit Press(ButtonOptions options = {}) { build(std::move(options)); }
    void build(ButtonOptions options) {
        if (button) button->remove();
        options.size = Size{100, 40};
        options.touchBeginCallback = [this] { log += "begin "; };
        options.touchEndCallback = [this](qvButton&, Vec2, bool inside) { log += inside ? "inside " : "outside "; };
        options.clickCallback = [this] {
            log += "click ";
            if (switches) button->setButtonText(std::exchange(isOn, !isOn) ? "关" : "开");
        };
        button = page->add<qvButton>(Vec2{200, 100}, std::move(options));
    }
    std::string touch(Vec2 from, Vec2 to) {  // by somebody who has seen what lies there
        while (!stage.hasSeen(from)) pass(0.02);
        return touchAtOnce(from, to);
    }
    std::string touchAtOnce(Vec2 from, Vec2 to) {
        log.clear();
        stage.touchBegan(0, from);
        stage.touchMoved(0, to);
        stage.touchEnded(0, to);
        return log;
    }
    void pass(double seconds) {
        for (; seconds > 0.001; seconds -= 0.02) stage.advance(0.02);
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

TEST_CASE("a tap means what the player has seen") {
    constexpr Vec2 kThere{210, 105};
    const ButtonOptions free{.normalPath = "home/btn_y_1.png", .text = "免费 0:05"};
    struct Case {
        std::string what;
        bool counts;  // a tap soon after it
        std::function<void(Press&)> happens;
    };
    const Case cases[] = {
        {"it stands there", true, [](Press&) {}},
        {"its number runs on", true, [](Press& press) { press.button->setButtonText("免费 0:04"); }},
        {"it is built anew", true, [&](Press& press) { press.build(free); }},
        {"another one comes beside it", true,
         [](Press& press) {
             press.page->add<qvButton>(Vec2{400, 100});
         }},
        {"a list ends before the row that has come there", true,
         [](Press& press) {
             press.page->add<Clip>(Size{400, 50})->add<qvButton>(Vec2{200, 100}, ButtonOptions{.size = Size{100, 40}});
         }},
        {"it gets other words", false, [](Press& press) { press.button->setButtonText("升级"); }},
        {"it gets another picture", false, [](Press& press) { press.button->setNormalTexture("home/btn_y_4.png"); }},
        {"it comes from elsewhere", false,
         [](Press& press) {
             press.button->setPosition({500, 100});
             press.pass(0.5);
             press.button->setPosition({200, 100});
         }},
        {"it stands in another window", false,
         [&](Press& press) {
             press.page = press.page->parent()->add<Node>();
             press.build(free);
         }},
        {"another one has lain over it", false, [](Press& press) {
             auto* above = press.page->add<qvButton>(Vec2{200, 100}, ButtonOptions{.size = Size{100, 40}});
             press.pass(0.5);
             above->remove();
         }}};
    for (const auto& [what, counts, happens] : cases) {
        CAPTURE(what);
        Press press(free);
        press.pass(0.5);
        happens(press);
        press.pass(0.2);
        CHECK(press.touchAtOnce(kThere, kThere) == (counts ? "begin inside click " : ""));
        press.pass(0.32);
        CHECK(press.touchAtOnce(kThere, kThere) == "begin inside click ");
    }
}

TEST_CASE("where he has just pressed a player is slower to see what has come") {
    constexpr Vec2 kThere{200, 100}, kBeside{230, 100};
    Press press;
    press.touch(kThere, kThere);
    const auto countsAfter = [&press](Vec2 at) {
        double seconds = 0;
        for (; !press.stage.hasSeen(at); seconds += 0.02) press.pass(0.02);
        return doctest::Approx(seconds).epsilon(0.1);
    };
    SUBCASE("another button, which he may mean beside the spot") {
        press.button->setButtonText("升级");
        CHECK(0.3 == countsAfter(kBeside));
        CHECK(0.3 == countsAfter(kThere));
    }
    SUBCASE("another page, which takes more than a glance") {
        Node* scene = press.page->parent();
        press.page->remove();
        press.page = scene->add<Node>();
        press.build({});
        CHECK(0.9 == countsAfter(kThere));
    }
    SUBCASE("the next row's button, unless he goes on from row to row") {
        press.button->setName("2");
        CHECK(0.65 == countsAfter(kThere));
        press.touch(kThere, kThere);
        press.pass(0.4);
        press.button->setName("3");
        CHECK(press.stage.hasSeen(kThere));
    }
    SUBCASE("what lay below something that he has closed, also a talk that he has tapped through") {
        for (const bool quick : {false, true}) {
            Node* over = press.page->add<Node>();
            const auto close = [over] { over->remove(); };
            over->add<qvButton>(kThere, ButtonOptions{.size = Size{400, 400}, .quick = quick, .clickCallback = close});
            press.touch(kThere, kThere);
            CHECK(0.65 == countsAfter(kThere));
        }
    }
    SUBCASE("bare ground, as long as he waits for an answer") {
        press.button->remove();
        press.stage.setWaiting(true);
        press.pass(2);
        CHECK_FALSE(press.stage.hasSeen(kThere));
        CHECK(press.stage.hasSeen(kBeside));
        press.stage.setWaiting(false);
        CHECK(0.9 == countsAfter(kThere));
    }
    SUBCASE("but nothing that loads by itself") {
        press.pass(1);
        press.stage.setWaiting(true);
        press.pass(0.5);
        CHECK(press.touchAtOnce(kThere, kThere) == "begin inside click ");
        press.pass(0.5);
        press.stage.setWaiting(false);
        CHECK(press.stage.hasSeen(kThere));
    }
    SUBCASE("but no switch that he turns to and fro before its answer") {
        press.switches = true;
        press.pass(0.5);
        for (int i = 0; i < 2; ++i) {
            CHECK(press.touchAtOnce(kThere, kThere) == "begin inside click ");
            press.stage.setWaiting(true);
            press.pass(0.5);
        }
        press.stage.setWaiting(false);
        CHECK(press.stage.hasSeen(kThere));
    }
    SUBCASE("an answer for which he has pressed again") {
        press.stage.setWaiting(true);
        press.pass(0.5);
        CHECK(press.touchAtOnce(kThere, kThere) == "begin inside click ");  // it does not seem dead
        press.pass(0.4);
        press.log.clear();
        press.stage.touchBegan(0, kThere);
        press.stage.setWaiting(false);
        press.stage.touchEnded(0, kThere);
        CHECK(press.log == "begin inside ");
        CHECK(0.9 == countsAfter(kThere));
        press.touch(kThere, kThere);
        press.pass(0.4);
        CHECK(press.stage.hasSeen(kThere));
    }
}

TEST_CASE("a double tap is one click, patient taps all count, also when each of them changes what he sees") {
    enum class Tap : std::uint8_t { Plain, DrawsAnew, Switches };
    const auto clicks = [](double every, bool quick, Tap tap) {
        constexpr double kPressed = 0.08;
        int clicks = 0;
        Press press;
        press.switches = tap == Tap::Switches;
        press.build({.quick = quick});
        for (int i = 0; i < 6; ++i) {
            press.stage.touchBegan(0, {200, 100});
            press.pass(kPressed);
            press.log.clear();
            press.stage.touchEnded(0, {200, 100});
            clicks += press.log.ends_with("click ");
            press.pass(0.1);
            if (tap == Tap::DrawsAnew) press.build({.quick = quick});
            press.pass(every - kPressed - 0.1);
        }
        return clicks;
    };
    for (const Tap tap : {Tap::Plain, Tap::DrawsAnew, Tap::Switches}) {
        CHECK(clicks(0.2, false, tap) == 3);
        CHECK(clicks(0.35, false, tap) == 6);
        CHECK(clicks(0.2, true, tap) == 6);
    }
}

TEST_CASE("a double tap is one click also where a list shows only the edge of the button") {
    Press press;
    press.page = press.page->add<Clip>(Size{170, 400});
    press.build({});
    press.pass(0.5);
    CHECK(press.touchAtOnce({160, 100}, {160, 100}) == "begin inside click ");
    press.pass(0.2);
    CHECK(press.touchAtOnce({160, 100}, {160, 100}) == "");
}

TEST_CASE("a double tap is one click also in a game that runs slowly, and what has just come waits there, too") {
    constexpr double kFrame = 0.4;
    constexpr Vec2 kThere{200, 100};
    Press press;
    const auto nextTap = [&] {  // at any moment of the frame
        press.stage.advance(kFrame);
        return press.touchAtOnce(kThere, kThere);
    };
    CHECK(nextTap() == "begin inside click ");
    CHECK(nextTap() == "");
    CHECK(nextTap() == "begin inside click ");
    press.stage.advance(kFrame);
    press.button->setButtonText("升级");
    press.stage.advance(kFrame);
    CHECK(nextTap() == "");
    press.stage.advance(kFrame);
    CHECK(nextTap() == "begin inside click ");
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
    press.pass(1);
    press.stage.touchBegan(0, {200, 100});
    press.button->setTouchEnabled(true);
    press.stage.touchEnded(0, {200, 100});
    CHECK(press.log == "");  // he has pressed what could do nothing

    Node* view = press.page->add<Node>();
    view->setSize({200, 640});
    press.page->add<qvButton>(
        Vec2{200, 300},
        ButtonOptions{.size = Size{100, 40}, .boxNode = view, .clickCallback = [&] { press.log += "cut "; }});
    CHECK(press.touch({190, 300}, {190, 300}) == "cut ");
    CHECK(press.touch({210, 300}, {210, 300}) == "");
}

TEST_CASE("a button that is built anew under his finger is still pressed, but none that says something else") {
    constexpr Vec2 kThere{200, 100};
    const ButtonOptions old{.text = "招募"}, other{.text = "召回"};
    const auto pressWhile = [&](const std::function<void(Press&)>& happens) {
        Press press(old);
        press.pass(0.5);
        press.stage.touchBegan(0, kThere);
        happens(press);
        press.pass(0.1);
        press.log.clear();
        press.stage.touchEnded(0, kThere);
        return press.log;
    };
    CHECK(pressWhile([&](Press& press) { press.build(old); }) == "begin inside click ");
    CHECK(pressWhile([&](Press& press) {
              press.build({.text = "招募", .swallowTouches = false});
              press.page
                  ->add<qvButton>(
                      Vec2{200, 100},
                      ButtonOptions{.size = Size{100, 40}, .clickCallback = [&press] { press.log += "row "; }})
                  ->setZ(-1);
          }) == "begin inside click row ");
    CHECK(pressWhile([&](Press& press) { press.build(other); }) == "");
    CHECK(pressWhile([&](Press& press) {
              press.build(old);
              press.button->setName("the next row");
          }) == "");
    CHECK(pressWhile([&](Press& press) {
              press.build(old);
              Node* cover = press.stage.root().add<Node>();
              cover->setSize({1136, 640});
              cover->onTouch({.began = [](const Touch&) { return true; }});
          }) == "");

    Press below(old);  // a window over it closes while he presses there
    auto* window = below.stage.root().children()[0]->add<Node>();
    window->add<qvButton>(Vec2{200, 100}, ButtonOptions{.size = Size{100, 40}, .text = "取消"});
    below.pass(0.5);
    below.stage.touchBegan(0, kThere);
    window->remove();
    below.pass(0.1);
    below.stage.touchEnded(0, kThere);
    CHECK(below.log == "");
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
