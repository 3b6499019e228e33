#include <doctest/doctest.h>

#include <atomic>
#include <fstream>
#include <future>
#include <thread>

#include "base/WholeFile.h"
#include "engine/DigitLabel.h"
#include "engine/Label.h"
#include "engine/PictureFixture.h"
#include "engine/Shapes.h"
#include "engine/Sprite.h"

using namespace qv;

namespace doctest {
template <>
struct StringMaker<Colour> {
    static String convert(const Colour& c) {
        return (std::to_string(c.r) + " " + std::to_string(c.g) + " " + std::to_string(c.b)).c_str();
    }
};
}  // namespace doctest

namespace {

const Colour kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255};

// Left half red, right half green, the lowest quarter clear.
Picture flag() {
    Picture picture = plainPicture(40, 40, kRed);
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 40; ++x) {
            std::uint8_t* pixel = picture.at(x, y);
            if (x >= 20) pixel[0] = 0, pixel[1] = 255;
            if (y >= 30) std::fill(pixel, pixel + 4, std::uint8_t{0});
        }
    return picture;
}

}  // namespace

TEST_CASE("sprites show their picture where they stand, turned, mirrored and faded") {
    Drawing d;
    d.keep("flag.png", flag());
    auto* sprite = d.engine.stage.root().add<Sprite>("flag.png");
    sprite->setPosition({100, 100});
    CHECK(sprite->size() == Size{40, 40});
    CHECK(d.at(90, 100) == kRed);
    CHECK(d.at(110, 100) == kGreen);
    CHECK(d.at(90, 84) == kBlack);
    CHECK(d.at(79, 100) == kBlack);

    CHECK(sprite->clearAt({10, 4}));
    CHECK_FALSE(sprite->clearAt({10, 20}));

    sprite->setFlip(true, true);
    CHECK(d.at(90, 100) == kGreen);
    CHECK(d.at(90, 116) == kBlack);

    sprite->setFlip(false, false);
    sprite->setRotation(90);  // clockwise: the left side goes up
    CHECK(d.at(100, 110) == kRed);

    sprite->setRotation(0);
    sprite->setOpacity(51);
    CHECK(d.at(90, 100) == Colour{51, 0, 0, 255});

    sprite->setOpacity(255);
    sprite->setProgram(Program::Grey);
    CHECK(d.at(90, 100) == Colour{102, 102, 102, 255});
    sprite->setProgram(Program::DarkGrey);
    CHECK(d.at(90, 100) == Colour{59, 59, 59, 255});
}

TEST_CASE("a picture that is drawn much smaller loses none of its lines") {
    Drawing d;
    Picture lines(41, 40);  // one column in four is white
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 41; x += 4) std::fill_n(lines.at(x, y), 4, std::uint8_t{255});
    d.keep("lines.png", lines);
    auto* sprite = d.engine.stage.root().add<Sprite>("lines.png");
    sprite->setPosition({100, 100});
    SUBCASE("at once") {}
    SUBCASE("after it was seen in its own size") { d.engine.picture(); }
    sprite->setScale(0.25f);
    const Colour grey = d.at(100, 100);
    CHECK(grey.r > 48);
    CHECK(grey.r < 80);
}

TEST_CASE("opacity reaches the children only where a node passes it on, colour never") {
    Drawing d;
    Node* parent = d.engine.stage.root().add<Node>();
    parent->setOpacity(51);
    parent->setColour(kGreen);
    Node* between = parent->add<Node>();
    between->add<ColourBox>(kRed, Size{50, 50});
    const struct {
        bool parent, between;
        int red;
    } cases[] = {{false, false, 255}, {true, false, 255}, {false, true, 255}, {true, true, 51}};
    for (const auto& c : cases) {
        CAPTURE(c.parent);
        CAPTURE(c.between);
        parent->passOpacity(c.parent);
        between->passOpacity(c.between);
        CHECK(d.at(10, 10) == Colour{static_cast<std::uint8_t>(c.red), 0, 0, 255});
    }
}

TEST_CASE("a lit picture keeps its look and gets an outline around it") {
    Drawing d;
    d.keep("box.png", plainPicture(40, 40, kGreen));
    Node& root = d.engine.stage.root();
    const std::pair<Node*, float> pictures[] = {
        {root.add<Sprite>("box.png"), 20},
        {root.add<Scale9>("box.png", Rect{}, Rect{10, 10, 20, 20}, Size{80, 80}), 40}};
    for (const auto& [node, half] : pictures) {
        node->setPosition({100, 100});
        node->setProgram(Program::Light);
        const int edge = 100 + static_cast<int>(half);
        for (const int inside : {100, edge - 11, edge - 10, edge - 9, edge - 1}) CHECK(d.at(inside, 100) == kGreen);
        CHECK(d.at(edge + 1, 100) == kWhite);
        CHECK(d.at(edge + 3, 100) == kBlack);
        node->setOutline({.width = 5, .colour = kRed, .inside = kWhite});
        CHECK(d.at(edge - 1, 100) == kWhite);
        CHECK(d.at(edge + 4, 100) == kRed);
        CHECK(d.at(edge + 6, 100) == kBlack);
        node->remove();
    }
}

TEST_CASE("no frame waits for a picture that is still being read") {
    Drawing d;
    d.keep("flag.png", flag());
    std::promise<void> gate;
    const std::shared_future<void> open = gate.get_future().share();
    std::atomic<unsigned> busy = 0;
    for (unsigned i = 0; i < d.engine.workers.hands(); ++i)
        d.engine.workers.run([open, &busy] {
            ++busy;
            open.wait();
        });
    while (busy < d.engine.workers.hands()) std::this_thread::yield();
    d.engine.stage.root().add<Sprite>("flag.png")->setPosition({100, 100});
    const auto colour = [&d](double patience) {
        GlPainter& painter = *d.engine.painter;
        painter.begin(d.engine.window->view(), d.engine.window->place(), patience);
        d.engine.stage.paint(painter);
        painter.end();
        const Picture picture = d.engine.window->picture();
        const std::uint8_t* pixel = picture.at(90, picture.height - 100);
        return Colour{pixel[0], pixel[1], pixel[2], 255};
    };
    CHECK(colour(0) == kBlack);
    gate.set_value();
    CHECK(colour(GlPainter::kUntilAllIsThere) == kRed);
}

TEST_CASE("missing, foreign and cut pictures give an empty sprite of 1 by 1") {
    Drawing d;
    d.keep("good.png", flag());
    const std::string folder = d.folder.path().string() + "/";
    std::ofstream(folder + "text.png") << "no picture at all, but long enough to look like one";
    const std::string whole = readWholeFile(folder + "good.png").value();
    std::ofstream(folder + "cut.png", std::ios::binary) << whole.substr(0, whole.size() / 2);
    for (const char* name : {"", "none.png", "text.png", "cut.png", "../good.png"}) {
        CAPTURE(name);
        const Sprite sprite(name);
        CHECK(sprite.empty());
        CHECK(sprite.size() == Size{1, 1});
    }
}

TEST_CASE("a stretched picture keeps its corners, whatever its insets say") {
    Drawing d;
    Picture framed = plainPicture(30, 30, kGreen);
    for (int i = 0; i < 30; ++i)
        for (std::uint8_t* pixel : {framed.at(i, 0), framed.at(i, 29), framed.at(0, i), framed.at(29, i)})
            pixel[0] = 255, pixel[1] = 0;
    d.keep("frame.png", framed);
    const Rect insets[] = {{10, 10, 10, 10}, {10, 10, 90, 90}, {15, 10, 0, 10}};
    for (const Rect& inset : insets) {
        CAPTURE(inset.w);
        auto* back = d.engine.stage.root().add<Scale9>("frame.png", Rect{}, inset, Size{200, 100});
        back->setPosition({300, 300});
        CHECK(d.at(300, 300) == kGreen);
        CHECK(d.at(200, 300) == kRed);
        CHECK(d.at(204, 300) == kGreen);
        CHECK(d.at(300, 349) == kRed);
        back->remove();
    }
}

TEST_CASE("what a window hides is not drawn, and nobody sees that") {
    Drawing d;
    Picture window = plainPicture(40, 40, kGreen);
    for (int i = 0; i < 40; ++i)
        for (std::uint8_t* pixel : {window.at(i, 0), window.at(i, 39), window.at(0, i), window.at(39, i)})
            std::fill(pixel, pixel + 4, std::uint8_t{90});
    d.keep("flag.png", flag());
    d.keep("window.png", window);
    Node& root = d.engine.stage.root();
    const auto add = [&](Vec2 place, float scale, float turn) {
        auto* sprite = root.add<Sprite>("flag.png");
        sprite->setPosition(place);
        sprite->setScale(scale);
        sprite->setRotation(turn);
    };
    add({568, 320}, 15, 0);                                        // reaches beyond it on all sides
    for (const float x : {100.f, 303.3f}) add({x, 300}, 1.3f, 0);  // beside it, under its edge
    for (const float x : {310.f, 600.f}) add({x, 420}, 2, 30);
    for (int i = 0; i < 5; ++i) {  // wholly below
        root.add<ColourBox>(kRed, Size{90, 90})->setPosition({500, 300});
        add({568, 320}, 1, 0);
    }
    root.add(Mask::circle({90, 90}))->add<ColourBox>(kRed, Size{90, 90});
    root.add<Scale9>("window.png", Rect{}, Rect{10, 10, 20, 20}, Size{533.3f, 411.1f})->setPosition({568.2f, 320.7f});
    const Picture whole = d.engine.picture();  // no picture is known yet
    const int batches = d.engine.painter->batches();
    CHECK(d.engine.picture().pixels == whole.pixels);
    CHECK(d.engine.painter->batches() < batches);
}

TEST_CASE("clips cut pictures of any turn") {
    Drawing d;
    Clip* clip = d.engine.stage.root().add<Clip>(Size{50, 50});
    clip->setPosition({100, 100});
    auto* box = clip->add<ColourBox>(kRed, Size{100, 100});
    for (const float turn : {0.0f, 10.0f}) {
        CAPTURE(turn);
        box->setAnchor({0.5f, 0.5f});
        box->setPosition({25, 25});
        box->setRotation(turn);
        CHECK(d.at(101, 101) == kRed);
        CHECK(d.at(148, 148) == kRed);
        CHECK(d.at(98, 120) == kBlack);
        CHECK(d.at(120, 151) == kBlack);
    }
}

TEST_CASE("an outlined text stays inside its own size and keeps its colours") {
    Drawing d;
    Node& root = d.engine.stage.root();
    root.add<ColourBox>(kGreen, Size{1136, 640});
    auto* label = root.add<Label>("国", TextStyle{.size = 24, .colour = kRed, .outline = 2});
    label->setPosition({100, 100});
    const Picture picture = d.engine.picture();
    int red = 0, black = 0, outside = 0;
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            const std::uint8_t* pixel = picture.at(x, y);
            const Colour shown{pixel[0], pixel[1], pixel[2]};
            red += shown == kRed;
            black += shown == kBlack;
            outside += shown != kGreen && !label->screenBox().contains({x + 0.5f, 640 - y - 0.5f});
        }
    CHECK(red > 30);
    CHECK(black > 100);
    CHECK(outside == 0);
}

TEST_CASE("numbers are put together from the cells of a picture") {
    Drawing d;
    d.keep("digits.png", flag());  // two cells in each of two rows: 0 red, 1 green, 2 red, 3 green
    auto* digits = d.engine.stage.root().add<DigitLabel>("1x0", "digits.png", Size{20, 20}, '0');
    digits->setPosition({100, 100});
    CHECK(digits->size() == Size{40, 20});
    CHECK(d.at(85, 100) == kGreen);
    CHECK(d.at(115, 100) == kRed);
    digits->setText("9");
    CHECK(digits->size().w == 0);
}

TEST_CASE("a frame may need more characters than there is room for at once") {
    Drawing d;
    const auto fill = [&d](char32_t first, int count) {
        for (int i = 0; i < count; ++i) {
            const char32_t code = first + static_cast<char32_t>(i);
            const std::string character{
                static_cast<char>(0xE0 | code >> 12), static_cast<char>(0x80 | (code >> 6 & 63)),
                static_cast<char>(0x80 | (code & 63))};
            d.engine.stage.root().add<Label>(character, 200)->setPosition({600, 300});
        }
    };
    auto* first = d.engine.stage.root().add<Label>("一", TextStyle{.size = 200, .colour = kRed});
    first->setPosition({150, 300});
    fill(0x4E10, 400);
    const Vec2 stroke = first->position() - Vec2{0, 6};
    CHECK(d.at(static_cast<int>(stroke.x), static_cast<int>(stroke.y) + 12).r > 200);
}
