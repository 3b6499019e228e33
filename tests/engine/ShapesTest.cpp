#include <doctest/doctest.h>

#include <fstream>

#include "engine/Frames.h"
#include "engine/PictureFixture.h"
#include "engine/ProgressBar.h"
#include "engine/Shapes.h"

using namespace qv;

namespace {

const Colour kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255};

}  // namespace

TEST_CASE("bars fill from the left or around the middle, and bear any number") {
    Drawing d;
    d.keep("bar.png", plainPicture(40, 40, kRed));
    auto* bar = d.engine.stage.root().add<ProgressBar>("bar.png");
    bar->setPosition({100, 100});
    auto* dial = d.engine.stage.root().add<ProgressBar>("bar.png", Fill::Clockwise);
    dial->setPosition({200, 100});
    const Vec2 places[] = {{85, 100}, {115, 100}, {215, 115}, {215, 85}, {185, 85}, {185, 115}};
    const struct {
        float percent;
        const char* red;  // the places above in turn
    } cases[] = {{0, "000000"},   {30, "101000"}, {60, "101100"},           {100, "111111"},
                 {300, "111111"}, {-5, "000000"}, {std::nanf(""), "000000"}};
    for (const auto& c : cases) {
        CAPTURE(c.percent);
        bar->setPercent(c.percent);
        dial->setPercent(c.percent);
        std::string seen;
        for (const Vec2 place : places)
            seen += d.at(static_cast<int>(place.x), static_cast<int>(place.y)) == kRed ? '1' : '0';
        CHECK(seen == c.red);
    }
}

TEST_CASE("masks cut to any shape, also within each other") {
    Drawing d;
    auto* outer = d.engine.stage.root().add(Mask::circle({100, 100}));
    outer->setPosition({100, 100});
    auto* inner = outer->add<Mask>(Size{100, 100}, std::make_unique<ColourBox>(kWhite, Size{50, 100}));
    inner->add<ColourBox>(kRed, Size{100, 100});
    outer->add<ColourBox>(kBlue, Size{100, 20});
    d.engine.stage.root().add<ColourBox>(kGreen, Size{20, 20})->setPosition({100, 100});
    CHECK(d.at(130, 150) == kRed);
    CHECK(d.at(170, 150) == kBlack);
    CHECK(d.at(103, 197) == kBlack);
    CHECK(d.at(150, 110) == kBlue);
    CHECK(d.at(105, 105) == kGreen);
}

TEST_CASE("frames play one after the other, and their time is exact") {
    Drawing d;
    const Colour colours[] = {kRed, kGreen, kBlue};
    std::vector<std::string> names;
    for (const Colour& colour : colours) {
        names.push_back("f" + std::to_string(names.size()) + ".png");
        d.keep(names.back(), plainPicture(20, 20, colour));
    }
    Node& root = d.engine.stage.root();
    auto* sprite = root.add<Sprite>();
    sprite->setPosition({100, 100});
    bool over = false;
    const FrameList frames(names);
    CHECK(playFrames(frames, 0.1).length() == doctest::Approx(0.3));
    sprite->run(seq(playFrames(frames, 0.1), call([&over] { over = true; })));
    CHECK(d.at(100, 100) == kBlack);  // nothing before its first frame
    const auto pass = [&d](double seconds) { d.engine.stage.advance(seconds); };
    pass(0);
    CHECK(d.at(100, 100) == kRed);
    pass(0.1);
    CHECK(d.at(100, 100) == kGreen);
    pass(0.09);
    pass(0.05);
    CHECK(d.at(100, 100) == kBlue);
    CHECK_FALSE(over);
    pass(0.07);
    CHECK(over);
    CHECK(d.at(100, 100) == kBlue);

    over = false;  // without frames what follows runs all the same
    root.add<Sprite>()->run(seq(playFrames("none.plist"), call([&over] { over = true; })));
    pass(0);
    CHECK(over);
}

TEST_CASE("frames of several sheets play by name, and a later one replaces its like") {
    Drawing d;
    d.keep("red.png", plainPicture(20, 20, kRed));
    d.keep("green.png", plainPicture(20, 20, kGreen));
    constexpr const char* kWhole = "[0, 0, 20, 20, 0, 0, 20, 20]";
    const auto sheet = [&](const char* name, const char* texture, const char* first, const char* second) {
        std::ofstream(d.folder.path() / name) << R"({"texture": ")" << texture << R"(", "frames": {")" << first
                                              << "\": " << kWhole << ", \"" << second << "\": " << kWhole << "}}";
    };
    sheet("0.plist", "red.png", "a", "c");
    sheet("1.plist", "green.png", "b", "c");
    auto* sprite = d.engine.stage.root().add<Sprite>();
    sprite->setPosition({100, 100});
    sprite->run(playFrames(FrameList::ofSheets({"0.plist", "1.plist"}), 0.1));
    for (const Colour& colour : {kRed, kGreen, kGreen}) {
        d.engine.stage.advance(d.at(100, 100) == kBlack ? 0 : 0.1);
        CHECK(d.at(100, 100) == colour);
    }
}
