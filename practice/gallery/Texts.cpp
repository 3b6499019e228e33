#include "kit/Countdown.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/Markup.h"
#include "kit/text/RichTextEx.h"
#include "kit/text/RichTexts.h"
#include "kit/text/TextRows.h"
#include "kit/text/TimeNode.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

void addLabels(Board& board) {
    float y = 44;
    for (const float size : {14.f, 18.f, 24.f, 30.f}) {
        board.put({14, y}, qvdisplay::newLabel2(numberText(size) + " 号字：城堡升级 1,280", size));
        y += size + 12;
    }
    board.put(
        {14, y},
        qvdisplay::newLabel2(
            "战火重燃", {.size = 40, .name = std::string(gameSys::fontName_FZHuPo), .color = {255, 233, 172}}));
    board.put({200, y + 12}, qvdisplay::newLabel("无描边", 24, {231, 198, 127}));
    y += 58;
    for (int grade = 0; grade <= 5; ++grade)
        board.put(
            {14 + static_cast<float>(grade) * 66, y},
            qvdisplay::createNicknameLabel(grade, "品质" + std::to_string(grade), 20));
}

void addNumbers(Board& board) {
    const auto digits = [&](Vec2 at, const char* text, const char* picture, Size cell, char first = '0') {
        board.put(at, qvdisplay::newLabelAtals(text, picture, cell, first));
    };
    digits({14, 48}, "46280", "icon/numatk_1.png", {22, 30});
    digits({150, 54}, "32", "icon/numlevel_0.png", {14, 18});
    digits({200, 54}, "1500", "icon/itemnum_1.png", {11, 14});
    digits({250, 46}, "+860", "icon/numblood_1.png", {22, 32}, '+');
    digits({350, 40}, "12", "home/ranknum_4.png", {40, 54});

    Label* count = board.put({14, 96}, qvdisplay::newLabel2("0", 30, {255, 214, 90}));
    count->run(forever(seq(call([count] { qvdisplay::labelJumpAction(*count, 0, 12800); }), wait(3))));
    auto* time = board.put<TimeNode>({150, 104}, 3725, 4.f);
    everySecond(*time, [time, left = Countdown(3725)] { time->updateLabelTime(left.left()); });
    board.put(
        {280, 104},
        qvdisplay::newLabel2(qvdisplay::formatNumber(1234567) + " " + qvdisplay::stringFormatUnit(12345), 18));
}

constexpr const char* kStory =
    "[color=#FFD65A]【军情】[/color]斥候来报：[color=#7CE86A]北境要塞[/color]守军空虚，可速取之！\n"
    "[img=26*26]home/ico_money_1.png[/img] [color=#FFD65A]12,000[/color]  [img=26*26]home/ico_money_3.png[/img] "
    "[color=#62DAFF]300[/color]  [size=18]（战利品）[/size]\n"
    "[face]{\"ico\":104,\"sort\":3,\"scale\":0.5}[/face] "
    "[do={\"action\":2,\"url\":99}][color=#62DAFF]前往（128，64）[/color][/do]\n"
    "[outline=3][color=#FF6A52]三日之内，兵临城下。[/color][/outline]";

const Page page(6, "文 字", [](Board& board) {
    Board labels = board.panel({10, 10}, {430, 300}, "字号、描边与品质");
    addLabels(labels);
    Board numbers = board.panel({10, 318}, {430, 172}, "数字与时间");
    addNumbers(numbers);

    Board rich = board.panel({450, 10}, {440, 300}, "图文混排");
    rich.put({16, 46}, qvdisplay::newRichText({400, 0}, kStory, {.size = 20, .verticalSpace = 4}));
    const std::string typed = RichText::plain("[do={\"action\":1}]退出公会[/do]");
    rich.put({16, 224}, qvdisplay::newRichText({400, 0}, "[color=#7CE86A]小明[/color]：" + typed, {.size = 18}));
    auto* wide = rich.put({16, 256}, qvdisplay::newRichText({400, 0}, "字 距 拉 开", {.size = 18}));
    wide->setAdditionalKerning(4);
    auto* moving = rich.put<RichTextEx>({200, 256}, RichText::Style{.size = 20, .colour = {255, 214, 90}});
    moving->setText("[blink 敌袭] [rotate 回旋] [scale 速归]");

    Board rows = board.panel({450, 318}, {440, 172}, "两栏文字");
    const Value table = sample("text_rows");
    rows.put<TextRows>(
        {16, 48}, table, 400.f,
        TextRowsLook{.titleColor = {231, 198, 127}, .contentColor = kWhite, .contentPositionX = 110});
});

}  // namespace
}  // namespace qv::gallery
