#include <doctest/doctest.h>

#include <string>

#include "engine/Stage.h"

using namespace qv;

namespace {

// Writes down what happens to it.
class Witness : public Node {
public:
    Witness(std::string& log, std::string word) : log_(log), word_(std::move(word)) { setSize({100, 100}); }
    void onEnter() override { log_ += word_ + "+ "; }
    void onExit() override { log_ += word_ + "- "; }
    void onRemoved() override { log_ += word_ + "x "; }

private:
    std::string& log_;
    std::string word_;
};

TouchHandler click(std::function<void()> ended, bool swallow = true) {
    return {
        .swallow = swallow, .began = [](const Touch&) { return true; }, .ended = [ended](const Touch&) { ended(); }};
}

void tap(Stage& stage) {
    stage.touchBegan(0, {10, 10});
    stage.touchEnded(0, {10, 10});
}

}  // namespace

TEST_CASE("entry, sleep and removal reach the whole subtree, once and in order") {
    std::string log;
    Stage stage({1136, 640});
    auto page = std::make_unique<Witness>(log, "page");
    page->add<Witness>(log, "child");
    Node* shown = page.get();
    stage.root().adopt(std::move(page));
    shown->setAsleep(true);
    shown->setAsleep(false);
    const Weak<Node> weak(shown);
    shown->remove();
    CHECK_FALSE(weak);
    CHECK(log == "page+ child+ child- page- page+ child+ child- page- pagex childx ");
}

TEST_CASE("a sequence hands on left-over time and stands still while its node sleeps") {
    Stage stage({1136, 640});
    Node* node = stage.root().add<Node>();
    int calls = 0;
    node->run(seq(
        wait(0.05), moveBy({10, 0}, 0.1), call([&] { ++calls; }), forever(seq(wait(0.02), call([&] { ++calls; })))));
    stage.advance(0);
    stage.advance(0.1);
    CHECK(node->position().x == doctest::Approx(5));
    node->setAsleep(true);
    stage.advance(0.1);
    CHECK(node->position().x == doctest::Approx(5));
    node->setAsleep(false);
    stage.advance(0.1);
    CHECK(node->position().x == doctest::Approx(10));
    CHECK(calls == 3);
}

TEST_CASE("what ran before a pause stands still until the end of it, also if its node slept meanwhile") {
    Stage stage({1136, 640});
    Node *battle = stage.root().add<Node>(), *alert = stage.root().add<Node>();
    const auto walk = moveBy({10, 0}, 0.1);
    battle->run(walk);
    stage.advance(0);
    stage.pauseAll();
    alert->run(walk);
    battle->setAsleep(true);
    for (int frame = 0; frame < 3; ++frame) stage.advance(0.1);
    CHECK(alert->position().x == doctest::Approx(10));
    stage.resumeAll();
    battle->setAsleep(false);
    CHECK(battle->position().x == 0);
    stage.advance(0.1);
    CHECK(battle->position().x == doctest::Approx(10));
}

TEST_CASE("a pace counts for all below, from one frame to the next") {
    Stage stage({1136, 640});
    Node* field = stage.root().add<Node>();
    Node *arrow = field->add<Node>(), *clock = stage.root().add<Node>();
    for (Node* node : {field, arrow, clock}) node->run(moveBy({100, 0}, 1));
    stage.advance(0);
    field->setPace(3);
    arrow->setPace(2);
    stage.advance(0.1);
    CHECK(field->position().x == doctest::Approx(30));
    CHECK(arrow->position().x == doctest::Approx(60));
    field->setPace(1);
    stage.advance(0.1);
    CHECK(field->position().x == doctest::Approx(40));
    CHECK(arrow->position().x == doctest::Approx(80));
    CHECK(clock->position().x == doctest::Approx(20));
}

TEST_CASE("curves, short turns and blinking end where they should") {
    Stage stage({1136, 640});
    Node* node = stage.root().add<Node>();
    node->setPosition({10, 10});
    node->setRotation(350);
    node->run(together(curveBy({0, 40}, {100, 40}, {100, 0}, 0.2), turnTo(20, 0.2)));
    node->run(blink(2, 0.2));
    stage.advance(0);
    CHECK_FALSE(node->visible());
    stage.advance(0.1);
    CHECK(node->position().x == doctest::Approx(60));
    CHECK(node->position().y == doctest::Approx(40));
    CHECK(node->rotation() == doctest::Approx(365));
    stage.advance(0.1);
    CHECK(node->position().x == doctest::Approx(110));
    CHECK(node->position().y == doctest::Approx(10));
    CHECK(node->visible());
}

TEST_CASE("a button may remove its own window") {
    Stage stage({1136, 640});
    Node* window = stage.root().add<Node>();
    Node* button = window->add<Node>();
    int clicks = 0;
    button->onTouch(click([&] {
        window->remove();
        button->setVisible(false);  // its memory stays until the frame is over
        ++clicks;
    }));
    tap(stage);
    stage.bury();
    tap(stage);
    CHECK(clicks == 1);
}

TEST_CASE("touches go from the top down until one swallows them") {
    Stage stage({1136, 640});
    std::string log;
    Node* below = stage.root().add<Node>();
    below->onTouch(click([&] { log += "below "; }));
    Node* hole = stage.root().add<Node>();
    hole->onTouch(click(
        [&] {
            log += "hole ";
            hole->remove();
        },
        false));
    tap(stage);
    CHECK(log == "hole below ");

    below->setZ(5);
    Node* cover = stage.root().add<Node>();
    cover->onTouch(click([&] { log += "cover "; }));
    tap(stage);
    CHECK(log == "hole below below ");
}

TEST_CASE("points turn between nodes and screen through scale, turn and mirror") {
    Stage stage({1136, 640});
    Node* outer = stage.root().add<Node>();
    outer->setPosition({100, 50});
    outer->setScale(-2, 2);
    Node* inner = outer->add<Node>();
    inner->setSize({10, 10});
    inner->setAnchor({0.5f, 0.5f});
    inner->setRotation(90);
    const Vec2 screen = inner->toScreen({5, 10});  // the top points right, mirrored to the left
    CHECK(screen.x == doctest::Approx(90));
    CHECK(screen.y == doctest::Approx(50));
    CHECK(inner->fromScreen(screen).y == doctest::Approx(10));
}

TEST_CASE("a node that leaves may remove itself, or what it lies in, and ends once") {
    struct Leaving : Witness {
        using Witness::Witness;
        void onExit() override {
            Witness::onExit();
            ends->remove();
        }
        Node* ends = nullptr;
    };
    for (const bool itself : {true, false}) {
        std::string log;
        Stage stage({1136, 640});
        auto* bar = stage.root().add<Witness>(log, "bar");
        auto* field = bar->add<Leaving>(log, "field");
        field->ends = itself ? static_cast<Node*>(field) : bar;
        (itself ? static_cast<Node*>(field) : bar)->remove();
        stage.bury();
        CHECK(log == (itself ? "bar+ field+ field- fieldx " : "bar+ field+ field- bar- barx fieldx "));
        field = nullptr;
    }
}

TEST_CASE("what is added to a node that goes to sleep sleeps with it") {
    struct Adding : Node {
        void onExit() override { added = parent()->add<Node>(); }
        Node* added = nullptr;
    };
    Stage stage({1136, 640});
    Node* page = stage.root().add<Node>();
    auto* child = page->add<Adding>();
    page->setAsleep(true);
    CHECK_FALSE(child->added->running());
    page->setAsleep(false);
    CHECK(child->added->running());
}
