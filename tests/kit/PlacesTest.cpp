#include <doctest/doctest.h>

#include "engine/Label.h"
#include "engine/Store.h"
#include "kit/Money.h"
#include "kit/PictureSizes.h"
#include "kit/face/ItemGrid.h"
#include "kit/face/WarInfo.h"
#include "kit/list/Column.h"
#include "kit/list/MapScroll.h"
#include "kit/text/RichTextEx.h"
#include "kit/text/TextRows.h"

using namespace qv;

namespace {

std::unique_ptr<Node> box(float w, float h) {
    auto made = std::make_unique<Node>();
    made->setSize({w, h});
    return made;
}

}  // namespace

TEST_CASE("a column stacks downwards and knows its height") {
    Column column(100);
    const Node* first = column.add(box(40, 30));
    const Node* second = column.add(box(40, 20), AlignX::Right, 5);
    const Node* beside = column.beside(box(10, 26), AlignX::Left);
    column.skip(4);
    const auto made = column.finish();
    CHECK(made->size() == Size{100, 65});
    const auto inside = [&](const Node* part) { return made->fromScreen(part->toScreen({0, 0})); };
    CHECK(inside(first) == Vec2{0, 35});
    CHECK(inside(second) == Vec2{60, 10});
    CHECK(inside(beside) == Vec2{0, 4});
}

TEST_CASE("amounts are laid out anew with each text, and wait for their sign") {
    PictureSizes screen;
    screen.size("home/ico_money_3.png", 40, 30);
    screen.size("cardItem/card_9_12.png", 94, 94);
    CHECK(moneyPicture(3) == "home/ico_money_3.png");
    CHECK(moneyPicture(-12) == "cardItem/card_9_12.png");
    CHECK(moneyPicture("") == "home/ico_money_.png");

    const auto price = createMoneyText({}, 5, {.iconScale = 0.5f, .textOffset = {5, -2}});
    CHECK_FALSE(price->text().visible());
    price->setData(Value::record({{"num", 7}}));
    CHECK_FALSE(price->text().visible());
    price->setData(Value::record({{"type", 3}, {"num", 7}}));
    CHECK(price->text().visible());
    CHECK(price->text().text() == "7");
    CHECK(price->text().position() == Vec2{25, 5.5f});
    const float before = price->size().w;
    price->setString("1,000,000");
    CHECK(price->size().w > before);
}

TEST_CASE("a grid keeps one thing chosen and fills its view with free places") {
    PictureSizes screen;
    screen.size("cardItem/card_9_1.png", 94, 94);
    std::string tapped;
    auto* grid = screen.root().add<ItemGrid>(
        Size{300, 200},
        ItemGridOptions{.columns = 3, .height = 100, .tapped = [&](std::size_t i) { tapped += std::to_string(i); }});
    Value items = Value::list();
    for (int i = 0; i < 4; ++i) items.push(Value::record({{"type", 9}, {"ico", 1}}));
    grid->show(items);
    CHECK(grid->face(3) != nullptr);
    CHECK(grid->face(4) == nullptr);
    screen.touch({250, 150}, {250, 150});
    screen.touch({250, 50}, {250, 50});  // a free place
    CHECK(tapped == "2");
    CHECK(grid->chosen() == 2);
}

TEST_CASE("a map comes back where it was left") {
    PictureSizes screen;
    Store store((screen.folder.path() / "store.json").string());
    const auto open = [&] {
        return screen.root().add<MapScroll>(Size{100, 100}, MapScrollOptions{.contents = {400, 300}, .place = "map"});
    };
    MapScroll* map = open();
    CHECK(map->offset() == Vec2{-150, -100});
    map->centreOn({100, 20});
    CHECK(map->offset() == Vec2{-50, 0});
    map->remove();
    screen.engine.frame();
    CHECK(open()->offset() == Vec2{-50, 0});
}

TEST_CASE("reports stand in two columns, rows as high as their taller half") {
    PictureSizes screen;
    const Value one =
        Value::parse(R"({"hero": {"ico": 1, "name": "甲"}, "army": [{"title": "步兵", "content": "3"}]})").value();
    const Value two = Value::parse(R"({"hero": {"ico": 1, "name": "乙"}})").value();
    CHECK(createWarInfo({}, 400)->size().h == 0);
    const float tall = createWarInfo(Value::list({one}), 400)->size().h,
                low = createWarInfo(Value::list({two}), 400)->size().h;
    CHECK(tall == low + 25);
    CHECK(createWarInfo(Value::list({one, two}), 400)->size().h == tall + 5);
    CHECK(createWarInfo(Value::list({one, two, two}), 400)->size().h == tall + 5 + low);
}

TEST_CASE("a title without a value has a row of its own") {
    PictureSizes screen;
    const auto heightOf = [](const char* rows) { return TextRows(*Value::parse(rows), 200).size().h; };
    CHECK(heightOf(R"([{"title": "攻击"}])") == heightOf(R"([{"title": "攻击", "content": "12"}])"));
}

TEST_CASE("a flow of elements breaks at the node's width and hears of closing tags") {
    PictureSizes screen;
    RichTextEx text;
    std::string tags;
    text.setText("一二\n三[color=#FF0000]四[/color]五", [&](std::string_view tag, RichTextEx&) {
        tags += tag;
        return std::unique_ptr<Node>();
    });
    CHECK(tags == "/color");
    CHECK(text.children().size() == 4);
    const float height = text.size().h;
    text.setSize({30, 400});
    text.setMultiLineMode(true).setText("一二三四五六");
    CHECK(text.children().front()->size().w <= 30);
    CHECK(text.children().back()->position().y < 400 - height);

    text.setText("四[blink 一][rotate 二][scale 三]");
    REQUIRE(text.children().size() == 4);
    for (std::size_t i = 1; i < 4; ++i) CHECK(text.children()[i]->children().front()->acting());
}
