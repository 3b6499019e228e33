#include "kit/CountPicker.h"
#include "kit/Countdown.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Progress.h"
#include "kit/face/Plates.h"
#include "kit/text/Labels.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

void addBars(Board& board) {
    const auto bar = [&](float y, const char* back, const char* fill, float percent, const char* text) {
        auto* made = board.put<Progress>({20, y}, back, fill);
        made->progressToActionMethod(1, percent);
        Label* label = made->add(qvdisplay::newLabel2(text, 15));
        label->setPosition({made->size().w / 2, made->size().h / 2});
        return made;
    };
    bar(52, "home/load_num_2.png", "home/load_num_3.png", 68, "12,480 / 18,600");
    bar(92, "home/load_num_0.png", "home/load_num_1.png", 35, "建造中  01:02:05");
    bar(132, "home/load_exp_0.png", "home/load_exp_1.png", 82, "82%");
    for (int stars = 1; stars <= 5; ++stars)
        board.put({20 + static_cast<float>(stars * (stars - 1)) * 13, 172}, qvdisplay::createStarNode(stars));
}

void addPickers(Board& board) {
    Label* price = board.put({20, 106}, qvdisplay::newLabel2("", 20));
    const auto show = [price](int count) {
        price->setText("购买 " + std::to_string(count) + " 个，共 " + std::to_string(count * 25) + " 晶石");
    };
    constexpr float kFits = 0.9f;
    board.put<CountPicker>({20, 52}, CountPickerOptions{.maxNum = 99, .defaultNum = 12, .changed = show})
        ->setScale(kFits);
    board.put<CountPicker>({20, 142}, CountPickerOptions{.maxNum = 1})->setScale(kFits);
    board.put({20, 196}, qvdisplay::newLabel2("音量", 18, {231, 198, 127}));
    board.put<qvSlider>(
        {74, 200},
        SliderOptions{.maxNum = 100, .defaultNum = 60, .upperLimit = 80, .lowerLimit = 20, .showsNumber = false});
}

void addMoney(Board& board) {
    float x = 100;
    for (const int money : {1, 3, 5, 6}) {
        auto* counter = board.put<TitleAtt>(
            {}, "home/ico_money_" + std::to_string(money) + ".png", 1234567.0 / money, TitleAttOptions{.add = [] {}});
        counter->setAnchor({0.5f, 0.5f});
        counter->setPosition({x, board.size().h - 70});
        x += 212;
    }
    board.put({30, 112}, createMoneyText(3, 300));
    board.put({150, 118}, createMoneyText(1, "12,000", {.fontSize = 20, .color = {255, 214, 90}, .iconScale = 0.7f}));
    board.put({300, 118}, createMoneyText(5, "缺少 800", {.fontSize = 20, .color = {255, 106, 82}, .iconScale = 0.7f}));
    const Value hero = sample("hero");
    board.put({450, 112}, heroPlate(hero));
    board.put({20, 164}, powerPlate(hero["t_atk"], hero["level"]));
    board.put({450, 172}, createMoneyText(3, "半价 150", {.outlineColor = {122, 32, 26}}));
    for (int quality = 0; quality <= 5; ++quality)
        board.put({640 + static_cast<float>(quality) * 38, 172}, gradeBadge(quality, GradePlate::Dark))
            ->setScale(0.65f);
}

const Page page(7, "数 值", [](Board& board) {
    Board bars = board.panel({10, 10}, {435, 240}, "进度与星级");
    addBars(bars);
    Board pickers = board.panel({455, 10}, {435, 240}, "选择数量：拖动、点按、按住");
    addPickers(pickers);
    Board money = board.panel({10, 258}, {880, 232}, "货币、英雄与战力");
    addMoney(money);
});

}  // namespace
}  // namespace qv::gallery
