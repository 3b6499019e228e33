#include "engine/ScrollView.h"
#include "kit/face/FaceStrip.h"
#include "kit/face/WarInfo.h"
#include "kit/list/Column.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

// A long report, stacked part by part.
const Page page(10, "战 报", [](Board& board) {
    constexpr float kWidth = 850;
    Column column(kWidth);
    column.add(
        qvdisplay::newLabel2(
            "北境要塞 攻城大捷", {.size = 34, .name = std::string(gameSys::fontName_FZHuPo), .color = {255, 233, 172}}),
        AlignX::Middle, 6);
    column.add(
        qvdisplay::newRichText({kWidth - 40, 0}, sample("report")["text"], {.size = 18, .verticalSpace = 4}),
        AlignX::Middle, 8);
    column.add(createWarInfo(sample("report")["teams"], kWidth), AlignX::Left, 12);
    column.add(createWorldMoneyBar(sample("report")["loot"], kWidth * 0.6f), AlignX::Middle, 12);
    column.add(
        std::make_unique<FaceStrip>(Size{kWidth, 130}, sample("awards"), FaceStripOptions{.face = {.noTips = true}}),
        AlignX::Middle, 10);
    column.skip(10);

    Board back = board.panel({10, 10}, {880, 480});
    auto* view = back.put<ScrollView>({15, 8}, Size{kWidth, 464});
    const Size size{kWidth, column.height()};
    view->inner().add(column.finish());
    view->setInnerSize(size, true);
});

}  // namespace
}  // namespace qv::gallery
