#include "kit/Pictures.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

// Five hundred players; only the rows in view exist.
class Ranking : public Node {
public:
    explicit Ranking(Size size) : heroes_(sample("faces")) {
        setSize(size);
        list_ = add<List>(
            size, Rows{
                      .height = 76,
                      .fill = [this](Node& cell, std::size_t row) { fill(cell, row); },
                      .tapped =
                          [this](std::size_t row) {
                              chosen_ = row;
                              list_->refresh();
                          },
                      .stripes = Stripes::SecondRow});
        list_->show(500);
    }

private:
    void fill(Node& cell, std::size_t row) const {
        const float middle = cell.size().h / 2;
        const auto put = [&](auto part, float x) {
            auto* made = cell.add(std::move(part));
            made->setAnchor({0, 0.5f});
            made->setPosition({x, middle});
            return made;
        };
        const Value hero = heroes_.at(row % 3);
        put(qvdisplay::newLabel2(row + 1, 24, row < 3 ? Colour{255, 214, 90} : kWhite), 14);
        auto face = std::make_unique<FaceButton>(hero, FaceOptions{.noTips = true, .touchStatus = false});
        face->setScale(0.66f);
        put(std::move(face), 70);
        put(qvdisplay::createNicknameLabel(
                static_cast<int>(hero["sort"].whole()), "领主" + std::to_string(1000 + row * 7), 20),
            146);
        put(qvdisplay::newLabel2(98000 - static_cast<int>(row) * 137, 20, {231, 198, 127}), 290);
        if (row == chosen_) put(std::make_unique<Sprite>("home/checked.png"), 380)->setScale(0.6f);
    }

    Value heroes_;
    std::size_t chosen_ = 1;
    List* list_;
};

const Page page(9, "列 表", [](Board& board) {
    Board ranking = board.panel({10, 10}, {460, 480}, "五百行，只画看得见的");
    ranking.put<Ranking>({10, 44}, Size{440, 426});

    Board map = board.panel({480, 10}, {410, 270}, "拖动与缩放");
    auto* view = map.put<ScrollView>({10, 44}, Size{390, 216}, Way::Both);
    auto picture = std::make_unique<Sprite>("welcome/login_bg.png");
    const Size size = picture->size();
    picture->setAnchor({0, 0});
    view->inner().add(std::move(picture));
    view->setInnerSize(size);
    view->setZoomRange(0.8f, 1.2f);
    view->jumpToPercent({50, 60});

    Board row = board.panel({480, 288}, {410, 202}, "横向列表");
    auto* heroes = row.put<List>(
        {10, 52}, Size{390, 130},
        Rows{
            .height = 108,
            .fill =
                [](Node& cell, std::size_t i) {
                    const Value hero = Value::record(
                        {{"ico", static_cast<int>(101 + i)},
                         {"sort", static_cast<int>(i % 6)},
                         {"level", static_cast<int>(60 - i)}});
                    auto* face = cell.add<FaceButton>(hero, FaceOptions{.noTips = true});
                    face->setPosition({7, 18});
                },
            .way = Way::Horizontal});
    heroes->show(20);
});

}  // namespace
}  // namespace qv::gallery
