#include "app/mitlib/Labels.h"
#include "app/view/qvButton.h"
#include "app/view/qvTab.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

// What the last touch did, in words.
Label* told = nullptr;

ButtonOptions common(std::string picture, std::string text) {
    return {.normalPath = std::move(picture), .text = std::move(text), .clickCallback = [](qvButton& button) {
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
    put(20, 46, common("home/btn_y_1.png", "升 级"), "主要操作");
    put(160, 46, common("home/btn_y_2.png", "免 费"), "可立即进行");
    put(300, 46, common("home/btn_y_3.png", "取 消"), "次要操作");
    put(440, 46, common("home/btn_y_4.png", "进 攻"), "危险操作");

    put(20, 134, common("home/btn_y_1.png", "停 用"), "不可用")->setTouchEnabled(false);
    put(160, 134, common("home/btn_y_1.png", "锁 定"), "变灰，文字清晰")->setDarkEnabled(true);
    ButtonOptions glow = common("home/btn_y_3.png", "发 光");
    glow.isLight = true;
    put(300, 134, glow, "按下时发光")->setLightEnable(true);
    put(440, 134, common("home/btn_y_1.png", "领 奖"), "提醒")->showRedDot(3, {.offset = {-6, -6}, .numvis = true});

    ButtonOptions held = common("home/btn_jia.png", "");
    held.longpress = true;
    held.clickCallback = [count = 0]() mutable { told->setText("按住不放：" + std::to_string(++count)); };
    put(20, 222, held, "按住连续");
    ButtonOptions wide = common("home/btn_y_1.png", "拉伸按钮");
    wide.isScale9 = true;
    wide.scale9Rect = {16, 16, 74, 15};
    wide.scale9Size = {190, 56};
    put(190, 222, wide, "大小自定");
    ButtonOptions both = common("home/btn_bl_0.png", "两张图");
    both.selectPath = "home/btn_bl_1.png";
    put(390, 222, both, "按下换图");
}

const Page page(4, "按 钮", [](Board& board) {
    Board buttons = board.panel({10, 10}, {590, 316}, "按钮");
    told = buttons.put({360, 12}, qvdisplay::newLabel2("按一按试试", 18, {124, 232, 106}));
    addButtons(buttons);

    Board column = board.panel({610, 10}, {280, 480}, "竖排页签：可滚动");
    auto* tabs = column.put<qvTab>(
        {70, 84}, TabOptions{.textArray = {"装 备", "宝 石", "道 具", "图 纸", "材 料", "碎 片", "宝 箱", "神 器"},
                             .spaceY = 8,
                             .size = {140, 340},
                             .scroll = true,
                             .normalPath = "home/btn_bb_0_1.png",
                             .selectPath = "home/btn_bb_1.png"});
    tabs->setName("tabs");

    Board row = board.panel({10, 334}, {590, 156}, "横排页签");
    row.put<qvTab>({14, 52}, TabOptions{.textArray = {"步 兵", "弓 兵", "骑 兵", "法 师"},
                                        .direction = TabDirection::Row,
                                        .spaceX = -8,
                                        .normalPath = "home/btn_bz_0.png",
                                        .selectPath = "home/btn_bz_1.png",
                                        .scaleX = 0.92f});
});

}  // namespace
}  // namespace qv::gallery
