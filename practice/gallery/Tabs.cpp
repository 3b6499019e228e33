#include "kit/qvTab.h"
#include "kit/text/Labels.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

const Page page(5, "页 签", [](Board& board) {
    Board column = board.panel({10, 10}, {230, 480}, "多时可滚动");
    column.put<qvTab>(
        {45, 84}, TabOptions{
                      .textArray = {"装 备", "宝 石", "道 具", "图 纸", "材 料", "碎 片", "宝 箱", "神 器"},
                      .spaceY = 8,
                      .size = {140, 340},
                      .scroll = true,
                      .normalPath = "home/btn_bb_0_1.png",
                      .selectPath = "home/btn_bb_1.png"});

    Board shifted = board.panel({250, 10}, {230, 480}, "选中时伸出");
    shifted.put<qvTab>(
        {52, 70}, TabOptions{
                      .textArray = {"升 级", "进 阶", "技 能", "资 质"},
                      .spaceY = 20,
                      .normalPath = "home/btn_bl_0.png",
                      .selectPath = "home/btn_bl_1.png",
                      .selOffx = -30,
                      .default_labelPositionX = 4,
                      .curSel_labelPositionX = -8});

    Board row = board.panel({490, 10}, {400, 150}, "横 排");
    row.put<qvTab>(
        {2, 56}, TabOptions{
                     .textArray = {"步 兵", "弓 兵", "骑 兵"},
                     .direction = TabDirection::Row,
                     .spaceX = -26,
                     .normalPath = "home/btn_bz_0.png",
                     .selectPath = "home/btn_bz_1.png",
                     .scaleX = 0.78f});

    Board mirrored = board.panel({490, 168}, {400, 322}, "镜像，第二项先选中");
    Label* told = mirrored.put({210, 150}, qvdisplay::newLabel2("", 20, {124, 232, 106}));
    mirrored.put<qvTab>(
        {20, 60}, TabOptions{
                      .textArray = {"上 古", "中 古", "近 代", "未 来"},
                      .callback =
                          [told](int tab, bool first) {
                              told->setText("第 " + std::to_string(tab) + (first ? " 项，自动" : " 项"));
                          },
                      .spaceY = 8,
                      .defaultIndex = 2,
                      .normalPath = "home/btn_bb_0_1.png",
                      .selectPath = "home/btn_bb_1.png",
                      .flippedX = true});
});

}  // namespace
}  // namespace qv::gallery
