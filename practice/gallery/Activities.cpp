#include "app/controller/campaign/FBListCell.h"
#include "kit/list/List.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

const Page page(16, "战 斗", [](Board& board) {
    Board panel = board.panel({10, 10}, {880, 480}, "每日的战斗");
    const Value fights = sample("fights");
    auto* list = panel.put<List>(
        {10, 54}, Size{860, 400},
        Rows{
            .height = 290,
            .fill = [fights](Node& cell, std::size_t i) { cell.add<FBListCell>(cell.size())->setData(fights.at(i)); },
            .way = Way::Horizontal});
    list->show(fights.size());
});

}  // namespace
}  // namespace qv::gallery
