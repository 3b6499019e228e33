#include <doctest/doctest.h>

#include "kit/CountPicker.h"
#include "kit/PictureSizes.h"

using namespace qv;

namespace {

// A bar from x 100 to 280 whose knob, 20 wide, travels all of it.
struct Bar : PictureSizes {
    std::string log;
    Bar() {
        size("home/load_num_0.png", 180, 20);
        size("home/load_num_1.png", 180, 20);
        size("home/num_point.png", 20, 20);
        size("home/btn_jian.png", 40, 40);
        size("home/btn_jia.png", 40, 40);
    }
    qvSlider* slider(int max, int min, int start) {
        auto* made = root().add<qvSlider>(SliderOptions{
            .maxNum = max,
            .minNum = min,
            .defaultNum = start,
            .percentCallback = [this](int number, SliderPhase phase) {
                log += std::to_string(number) + "tde"[static_cast<int>(phase) - 1] + ' ';
            }});
        made->setPosition({100, 0});
        return made;
    }
};

}  // namespace

TEST_CASE("a slider gives the number nearest to its knob, the lower one half way") {
    Bar bar;
    const qvSlider* slider = bar.slider(10, 1, 5);  // 20 points a number
    const std::pair<float, int> cases[] = {{9, 1}, {10, 1}, {11, 2}, {29, 2}, {30, 2}, {31, 3}, {170, 9}, {171, 10}};
    for (const auto& [x, number] : cases) {
        CAPTURE(x);
        bar.touch({100 + x, 10}, {100 + x, 10});
        CHECK(slider->number() == number);
    }
}

TEST_CASE("a slider tells what moved it, and nothing when the program did") {
    Bar bar;
    qvSlider* slider = bar.slider(10, 1, 9);
    slider->setNumber(12);
    CHECK(slider->number() == 10);
    slider->setNumber(1);
    CHECK(bar.log == "");
    bar.touch({100, 10}, {145, 10});  // the knob is at its left end
    CHECK(bar.log == "3d 3e ");
    bar.log.clear();
    bar.touch({240, 10}, {240, 10});
    CHECK(bar.log == "8t 8d 8e ");
    slider->setEnabled(false);
    bar.log.clear();
    bar.touch({100, 10}, {145, 10});
    CHECK(bar.log == "");
}

TEST_CASE("a slider whose limits make no sense still has a number") {
    Bar bar;
    CHECK(bar.slider(5, 1, 9)->number() == 5);
    CHECK(bar.slider(0, 0, 3)->number() == 0);
    CHECK(bar.slider(2, 5, 3)->number() == 2);
    qvSlider* slider = bar.slider(5, 0, 0);
    slider->setPercent(50);
    CHECK(slider->number() == 3);
    slider->setPercent(30);
    CHECK(slider->number() == 2);
}

TEST_CASE("a slider comes back to its limits") {
    Bar bar;
    int told = 0;
    auto* volume = bar.root().add<qvSlider>(SliderOptions{
        .maxNum = 100,
        .percentCallback = [&](int percent) { told = percent; },
        .upperLimit = 80,
        .lowerLimit = 20,
        .showsNumber = false});
    bar.touch({0, 10}, {171, 10});
    CHECK(volume->number() == 80);
    CHECK(told == 80);
    bar.touch({144, 10}, {9, 10});
    CHECK(volume->number() == 20);
    CHECK(told == 20);
}

TEST_CASE("minus and plus count by one within the limits, and on while held") {
    Bar bar;
    std::string counts;
    auto* picker = bar.root().add<CountPicker>(CountPickerOptions{
        .maxNum = 9, .defaultNum = 8, .changed = [&](int count) { counts += std::to_string(count); }});
    bar.engine.frame();
    bar.touch({290, 20}, {290, 20});  // 40, 24, 180, 24, 40
    bar.touch({290, 20}, {290, 20});
    CHECK(counts == "89");
    bar.engine.stage.touchBegan(0, {20, 20});
    bar.pass(0.85);
    bar.engine.stage.touchEnded(0, {20, 20});
    CHECK(counts == "898765");
    picker->reset(1, 1, 1);
    bar.touch({290, 20}, {290, 20});
    CHECK(picker->count() == 1);
}
