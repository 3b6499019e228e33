#include <doctest/doctest.h>

#include <string>

#include "engine/Stage.h"
#include "kit/list/List.h"
#include "kit/list/PagedList.h"
#include "kit/qvButton.h"

using namespace qv;

namespace {

struct Fixture {
    Stage stage{{1136, 640}};
    std::string filled;
    int asked = 0;
    int tapped = -1;
    List* list = stage.root().add<List>(
        Size{300, 400}, Rows{
                            .height = 100,
                            .fill =
                                [this](Node& cell, std::size_t row) {
                                    cell.setName(std::to_string(row));
                                    filled += cell.nodeName() + " ";
                                },
                            .tapped = [this](std::size_t row) { tapped = static_cast<int>(row); },
                            .lastShown = [this] { ++asked; }});

    std::string taken() { return std::exchange(filled, {}); }
    float top(std::size_t row) { return list->cell(row)->screenBox().y + 100; }
    void tap(Vec2 at) {
        stage.touchBegan(0, at);
        stage.touchEnded(0, at);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "a list builds the rows in view only and keeps its place over changes") {
    list->show(10);
    CHECK(taken() == "0 1 2 3 ");
    CHECK(list->cell(4) == nullptr);
    CHECK(top(0) == 400);

    list->scrollTo(3);
    CHECK(taken() == "4 5 6 ");
    CHECK(top(3) == 400);
    list->setOffset(list->offset() + Vec2{0, 50});
    CHECK(taken() == "7 ");
    list->refresh(20);
    CHECK(taken() == "3 4 5 6 7 ");
    CHECK(top(3) == 450);
    list->scrollTo(18);
    CHECK(top(16) == 400);  // stops at the end
    list->scrollTo(2);
    list->reveal(4, 1);  // in view already
    CHECK(top(2) == 400);
    list->reveal(5, 2);
    CHECK(top(4) == 400);
    list->reveal(5, 9);  // more than the view holds: from their head on
    CHECK(top(5) == 400);
    list->refresh(2);
    CHECK(top(0) == 400);  // lower than the view: at its top
    list->scrollToEnd();
    CHECK(top(0) == 400);
}

TEST_CASE_FIXTURE(Fixture, "the last row in view asks for the next page, once") {
    list->show(6);
    CHECK(asked == 0);
    list->scrollToEnd();
    list->refresh();
    CHECK(asked == 1);
    list->refresh(12);
    CHECK(asked == 1);
    list->scrollToEnd();
    CHECK(asked == 2);
}

TEST_CASE_FIXTURE(Fixture, "a tap finds its row, a movement is no tap") {
    list->show(10);
    list->setOffset(list->offset() + Vec2{0, 50});
    tap({10, 360});
    CHECK(tapped == 0);
    tap({10, 340});
    CHECK(tapped == 1);
    tap({10, 410});
    CHECK(tapped == 1);
    stage.touchBegan(0, {10, 100});
    stage.touchMoved(0, {10, 115});
    stage.touchEnded(0, {10, 115});
    CHECK(tapped == 1);
}

TEST_CASE_FIXTURE(Fixture, "who has drawn a list to its place can tap the row that has come under his finger") {
    const auto pass = [this](double seconds) {
        for (; seconds > 0.01; seconds -= 0.05) stage.advance(0.05);
    };
    list->show(30);
    pass(0.2);
    stage.touchBegan(0, {10, 100});
    for (const float y : {200.f, 280.f, 280.f, 280.f}) {
        pass(0.1);
        stage.touchMoved(0, {10, y});
    }
    stage.touchEnded(0, {10, 280});
    pass(0.4);
    CHECK(tapped == -1);
    tap({10, 100});
    CHECK(tapped > 3);
}

static List* addButtons(Stage& stage, ButtonOptions button) {
    button.size = Size{300, 100};
    button.swallowTouches = false;
    auto* list = stage.root().add<List>(Size{300, 400}, Rows{.height = 100, .fill = [button](Node& cell, std::size_t) {
                                                                 cell.add<qvButton>(Vec2{150, 50}, button);
                                                             }});
    list->show(50);
    return list;
}

TEST_CASE("a touch that stops or moves a list presses nothing in it") {
    Stage stage({1136, 640});
    int bought = 0;
    List* list = addButtons(stage, {.clickCallback = [&] { ++bought; }});
    const auto touch = [&](float way, bool isDrawnAnew = false) {
        stage.touchBegan(0, {150, 250});
        for (int i = 1; i <= 5; ++i) {
            stage.touchMoved(0, {150, 250 + way * static_cast<float>(i) / 5});
            stage.advance(0.02);
        }
        if (isDrawnAnew) list->show(50);
        stage.touchEnded(0, {150, 250 + way});
    };
    const auto look = [&] {  // what is under the finger now
        for (int frame = 0; frame < 4; ++frame) stage.advance(0.1);
    };
    touch(0);
    CHECK(bought == 1);
    touch(150);  // a flick, at once
    look();
    REQUIRE(list->gliding());
    touch(0);
    CHECK(bought == 1);
    look();
    touch(0);
    CHECK(bought == 2);
    stage.wheelTurned({150, 250}, -3);  // a mouse stops no list by clicking
    look();
    touch(0);
    CHECK(bought == 3);
    look();
    touch(20);
    CHECK(bought == 3);
    look();
    touch(20, true);
    CHECK(bought == 3);
    look();
    touch(0, true);
    CHECK(bought == 4);
}

TEST_CASE("a list follows the finger at once, also from a button that has just come") {
    Stage stage({1136, 640});
    stage.advance(0.1);
    int pressed = 0;
    List* list = addButtons(stage, {.touchBeginCallback = [&] { ++pressed; }});
    const float before = list->offset().y;
    stage.touchBegan(0, {150, 250});
    stage.touchMoved(0, {150, 300});
    CHECK(list->offset().y > before);
    CHECK(pressed == 0);
}

TEST_CASE_FIXTURE(Fixture, "a row that has just come waits until it has been seen") {
    stage.advance(1);
    list->show(3);
    tap({150, 350});
    CHECK(tapped == -1);
    for (int i = 0; i < 5; ++i) stage.advance(0.1);
    tap({150, 350});
    CHECK(tapped == 0);
}

TEST_CASE_FIXTURE(Fixture, "beside the rows nothing is tapped") {
    list->show(10);
    stage.touchBegan(0, {10, 300});
    for (int y = 300; y >= 100; y -= 20) stage.touchMoved(0, {10, static_cast<float>(y)});
    stage.touchEnded(0, {10, 100});
    REQUIRE(top(0) < 380);
    tap({10, 395});
    CHECK(tapped == -1);
}

TEST_CASE("a refresh wished for while rows are built comes a frame later") {
    Stage stage({1136, 640});
    List* list = nullptr;
    std::size_t known = 3;
    int fills = 0;
    list = stage.root().add<List>(Size{300, 400}, Rows{.height = 100, .fill = [&](Node& cell, std::size_t) {
                                                           ++fills;
                                                           CHECK(cell.children().empty());
                                                           cell.add<Node>();
                                                           if (std::exchange(known, 4) == 3) list->refresh(4);
                                                       }});
    list->show(3);
    CHECK(fills == 3);
    stage.advance(0.02);
    CHECK(list->rows() == 4);
    CHECK(fills == 7);
}

TEST_CASE("cells of an own class are used again, in lists that run sideways too") {
    Stage stage({1136, 640});
    int made = 0;
    auto* list = stage.root().add<List>(
        Size{300, 100}, Rows{
                            .fill = [](Node&, std::size_t) {},
                            .heightOf = [](std::size_t row) { return row ? 100.f : 250.f; },
                            .make =
                                [&] {
                                    ++made;
                                    return std::make_unique<Node>();
                                },
                            .way = Way::Horizontal});
    list->show(50);
    CHECK(list->cell(1)->position().x == 250);
    for (std::size_t row = 1; row < 50; ++row) list->scrollTo(row);
    CHECK(list->cell(49)->box().w == 100);
    CHECK(made <= 6);
}

TEST_CASE("pages are added in order; answers to an earlier question change nothing") {
    const auto page = [](int number, int pages, std::initializer_list<int> ids) {
        Value rows = Value::list();
        for (const int id : ids) rows.push(Value::record({{"id", id}}));
        return Value::record({{"page", number}, {"page_num", pages}, {"list", rows}});
    };
    PagedList list;
    const int old = list.restart(), now = list.restart();
    CHECK_FALSE(list.accept(old, page(1, 3, {9})));
    CHECK(list.nextPage() == 0);
    CHECK(list.accept(now, page(1, 3, {1, 2})));
    CHECK(list.nextPage() == 2);
    CHECK(list.nextPage() == 0);  // on its way
    CHECK(list.accept(now, page(2, 3, {2, 3})));
    CHECK(list.items().json() == R"([{"id":1},{"id":2},{"id":3}])");
    list.remove("2");
    CHECK(list.nextPage() == 2);  // where another one has moved up
    CHECK(list.accept(now, page(2, 3, {3, 4})));
    CHECK(list.items().json() == R"([{"id":1},{"id":3},{"id":4}])");
    CHECK(list.nextPage() == 3);
    CHECK(list.accept(now, page(1, 3, {1})));  // a server that knows one page only
    CHECK(list.nextPage() == 0);
    list.remove("4");
    list.merge(Value::parse(R"([{"id":1,"num":0},{"id":3,"num":2},{"id":7,"num":1},{"id":8}])").value());
    CHECK(list.items().json() == R"([{"id":3,"num":2},{"id":7,"num":1},{"id":8}])");
    list.replace(Value::parse(R"({"id":8,"type":3,"num":1})").value());
    list.merge(Value::parse(R"([{"id":8,"type":4,"num":0}])").value());  // the number of a thing of another kind
    CHECK(list.items().size() == 3);
    CHECK(list.accept(list.restart(), page(0, 2, {5})));  // a server that was not told which page
    CHECK(list.items().size() == 1);
    CHECK(list.nextPage() == 2);
}
