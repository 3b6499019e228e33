#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

// What the last touch did, in words.
Label* told = nullptr;

ButtonOptions common(std::optional<Look> look, std::string text) {
    return {.look = look, .text = std::move(text), .clickCallback = [](qvButton& button) {
                told->setText("按下了 " + std::string(button.getButtonLabel().text()));
            }};
}

void addButtons(Board& board) {
    const auto put = [&](float x, float y, ButtonOptions options, const std::string& note) {
        auto* button = board.put<qvButton>({x, y}, Vec2{}, std::move(options));
        button->setAnchor({0.5f, 0.5f});
        button->setPosition({x + 60, board.size().h - y - 24});
        board.note({x + 4, y + 54}, note);
        return button;
    };
    put(20, 46, common(Look::Main, "升 级"), "主要操作");
    put(160, 46, common(Look::Go, "免 费"), "可立即进行");
    put(300, 46, common(Look::Quiet, "取 消"), "次要操作");
    put(440, 46, common(Look::Danger, "进 攻"), "危险操作");

    put(20, 134, common(Look::Main, "停 用"), "不可用")->setTouchEnabled(false);
    put(160, 134, common(Look::Main, "锁 定"), "变灰，文字清晰")->setDarkEnabled(true);
    ButtonOptions glow = common(Look::Quiet, "发 光");
    glow.isLight = true;
    put(300, 134, glow, "按下时发光")->setLightEnable(true);
    put(440, 134, common(Look::Main, "领 奖"), "提醒")->showRedDot(3, {.offset = {-6, -6}, .numvis = true});

    ButtonOptions held = common(Look::Main, "");
    held.normalPath = "home/btn_jia.png";
    held.longpress = true;
    held.clickCallback = [count = 0]() mutable { told->setText("按住不放：" + std::to_string(++count)); };
    put(20, 222, held, "按住连续");
    ButtonOptions wide = common(Look::Main, "拉伸按钮");
    wide.isScale9 = true;
    wide.scale9Rect = {16, 16, 74, 15};
    wide.scale9Size = {190, 56};
    put(190, 222, wide, "大小自定");
    ButtonOptions both = common(Look::Main, "两张图");
    both.normalPath = "home/btn_bl_0.png";
    both.selectPath = "home/btn_bl_1.png";
    put(390, 222, both, "按下换图");
}

void addMore(Board& board) {
    ButtonOptions round = common(Look::Main, "背包");
    round.normalPath = "home/home_btn_2.png";
    round.fontsize = 16;
    round.offset = {0, -30};
    const auto place = [&](float x, ButtonOptions options) {
        return board.add<qvButton>(Vec2{x, 70}, std::move(options));
    };
    place(60, round)->showRedDot(1, {.offset = {-14, -14}});
    ButtonOptions outline = common(Look::Main, "");
    outline.normalPath = "home/home_btn_4.png";
    qvButton* shaped = place(160, outline);
    shaped->setIgnoreOpacityEnable(true);
    board.note({118, 122}, "只认看得见处");
    ButtonOptions flat = common(Look::Main, "");
    flat.normalPath = "home/btn_nextpage.png";
    flat.isScale = false;
    flat.silent = true;
    place(262, flat);
    board.note({232, 122}, "安静不动");
    place(334, flat)->setFlippedX(true);
    board.note({312, 122}, "镜 像");
    ButtonOptions words = common({}, "纯文字按钮");
    words.size = Size{150, 40};
    words.fontcolor = {98, 218, 255};
    place(470, words);
    board.note({430, 122}, "没有图片");
    ButtonOptions tinted = common(Look::Main, "着 色");
    place(610, tinted)->setColor3b({150, 190, 255});
    ButtonOptions faint = common(Look::Main, "半透明");
    place(750, faint)->setButtonOpacity(120);
}

const Page page(4, "按 钮", [](Board& board) {
    Board buttons = board.panel({10, 10}, {880, 316}, "每个按钮都会回应");
    told = buttons.put({660, 150}, qvdisplay::newLabel2("按一按试试", 22, {124, 232, 106}));
    addButtons(buttons);
    Board more = board.panel({10, 334}, {880, 156});
    addMore(more);
});

}  // namespace
}  // namespace qv::gallery
