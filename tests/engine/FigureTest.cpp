#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>

#include "engine/Figure.h"
#include "engine/PictureFixture.h"

using namespace qv;

namespace {

const Colour kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255};

// A box of 20 × 40 on its feet: red or blue by skin, green when it shows larger than half its size.
constexpr const char* kSkeleton = R"({
"bones": [{"name": "root"}, {"name": "body", "parent": "root"}],
"slots": [{"name": "figure", "bone": "body", "picture": "stand"}],
"skins": {"blue": {"figure": {"stand": [{"from": 0, "frame": "blue", "at": [-10, 0, 20, 40]},
                                        {"from": 0.5, "frame": "large", "at": [-10, 0, 20, 40]}]}},
          "red": {"figure": {"stand": [{"from": 0, "frame": "red", "at": [-10, 0, 20, 40]},
                                       {"from": 0, "frame": "gone", "at": [0, 0, 1, 1]}]}}},
"animations": {
  "stand": {"time": 1, "tracks": [{"bone": "body", "what": "scale", "keys": [[0, 1, 1], [0.5, 1, 2], [1, 1, 1]]}]},
  "attack": {"time": 0.6, "tracks": [{"bone": "root", "what": "move", "keys": [[0, 0, 0], [0.3, 30, 0]]}],
             "events": [[0.6, "attack_over"], [0.3, "attack_frame"]]}}})";
constexpr const char* kAtlas = R"({"texture": "skeleton.png", "frames": {
"blue": [0, 0, 2, 2, 0, 0, 2, 2], "large": [2, 0, 2, 2, 0, 0, 2, 2], "red": [4, 0, 2, 2, 0, 0, 2, 2]}})";

void keepFigure(Drawing& d) {
    const std::string folder = d.folder.path().string() + "/hero";
    std::filesystem::create_directory(folder);
    std::ofstream(folder + "/skeleton.json") << kSkeleton;
    std::ofstream(folder + "/skeleton.atlas") << kAtlas;
    Picture picture(6, 2);
    for (int y = 0; y < 2; ++y)
        for (int x = 0; x < 6; ++x) {
            std::uint8_t* pixel = picture.at(x, y);
            pixel[x < 2 ? 2 : x < 4 ? 1 : 0] = pixel[3] = 255;
        }
    d.keep("hero/skeleton.png", picture);
}

}  // namespace

TEST_CASE("a figure wears its skin, moves, and shows more detail when it is large") {
    Drawing d;
    keepFigure(d);
    auto* figure = d.engine.stage.root().add<Figure>("hero/");
    figure->setPosition({100, 100});
    CHECK(figure->bounds() == Rect{-10, 0, 20, 40});
    CHECK(d.at(100, 120) == kGreen);
    figure->setScale(0.4f);
    CHECK(d.at(100, 110) == kBlue);
    figure->setSkin("red");
    CHECK(d.at(100, 110) == kRed);
    figure->setScale(1);
    figure->setSkin("nobody's");

    figure->play(0, "stand", true);
    figure->play(1, "attack", false);
    const auto pass = [&d](double seconds) { d.engine.stage.advance(seconds); };
    pass(0);
    for (int i = 0; i < 5; ++i) pass(0.1);
    CHECK(figure->bounds() == Rect{20, 0, 20, 80});  // both at once
    pass(0.1);
    figure->clear();
    CHECK(figure->bounds() == Rect{-10, 0, 20, 40});
}

TEST_CASE("events come once in each pass, at the figure's pace, and may end the figure") {
    Drawing d;
    keepFigure(d);
    auto* figure = d.engine.stage.root().add<Figure>("hero/");
    std::string heard;
    figure->onEvent([&heard, calls = 0U](std::string_view event) mutable {
        heard += event == "attack_frame" ? 'f' : 'o';
        CHECK(++calls == heard.size());  // it remembers
    });
    const auto pass = [&d](int frames) {
        for (int i = 0; i < frames; ++i) d.engine.stage.advance(0.05);
    };
    figure->play(1, "attack", true);
    pass(1);
    pass(5);
    CHECK(heard.empty());
    pass(1);
    CHECK(heard == "f");
    figure->setPace(2);
    pass(3);
    CHECK(heard == "fo");
    pass(12);
    CHECK(heard == "fofofo");

    figure->stopActions();  // not what keeps it going
    figure->onEvent([&](std::string_view) { figure->remove(); });
    pass(20);
    d.engine.stage.bury();
    CHECK(d.engine.stage.root().children().empty());
}

TEST_CASE("a missing or broken figure is empty and bears every call") {
    Drawing d;
    std::filesystem::create_directory(d.folder.path() / "broken");
    std::ofstream(d.folder.path() / "broken" / "skeleton.json") << "{\"bones\": [";
    for (const char* folder : {"none/", "broken/"}) {
        auto* figure = d.engine.stage.root().add<Figure>(folder);
        CHECK(figure->empty());
        figure->play(0, "stand", true);
        figure->setSkin("blue");
        CHECK(figure->bounds() == Rect{});
        CHECK(d.at(0, 0) == kBlack);
    }
}
