// A screen as players know it: the bag, made of the kit's pieces only.
#include "app/mitlib/Backs.h"
#include "app/mitlib/Labels.h"
#include "app/view/FaceButton.h"
#include "app/view/List.h"
#include "app/view/TextRows.h"
#include "app/view/qvButton.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

constexpr int kColumns = 6;
constexpr float kCell = 97;

class Bag : public Node {
public:
    explicit Bag(Size size) : items_(sample("bag")) {
        setSize(size);
        Board board(*this);
        detail_ = board.put({10, 10}, qvdisplay::createScale9Back10({282, 112}));
        rows_ = board.put({10, 130}, qvdisplay::createScale9Back5({282, 290}));
        const auto button = [&](float x, const char* picture, const char* text) {
            board.put<qvButton>({x, 434}, Vec2{}, ButtonOptions{.normalPath = picture, .text = text});
        };
        button(14, "home/btn_y_3.png", "卸 石");
        button(156, "home/btn_y_1.png", "分 解");

        board.put({302, 10}, qvdisplay::createScale9Back2({588, 480}));
        list_ =
            board.put<List>({304, 14}, Size{584, 472},
                            Rows{.height = kCell, .fill = [this](Node& cell, std::size_t row) { fill(cell, row); }});
        list_->show(5);
        choose(1);
    }

private:
    void fill(Node& cell, std::size_t row) {
        for (int column = 0; column < kColumns; ++column) {
            const std::size_t number = row * kColumns + static_cast<std::size_t>(column);
            const Value item = items_.at(number);
            const Vec2 middle{(static_cast<float>(column) + 0.5f) * kCell, kCell / 2};
            if (!item.present()) {
                Node* empty = cell.add<Sprite>("cardBg/card_default_equip_8.png");
                empty->setPosition(middle);
                continue;
            }
            auto* face = cell.add<FaceButton>(
                item, FaceOptions{.callback = [this, number] { choose(number); }, .noTips = true, .boxNode = list_});
            face->setAnchor({0.5f, 0.5f});
            face->setPosition(middle);
            if (number != chosen_) continue;
            Node* mark = cell.add(qvdisplay::createScale9Back6({106, 106}));
            mark->setPosition(middle);
        }
    }

    void choose(std::size_t number) {
        chosen_ = number;
        list_->refresh();
        const Value item = items_.at(number);
        detail_->removeChildren();
        rows_->removeChildren();
        Board head(*detail_);
        head.put<FaceButton>({12, 10}, item, FaceOptions{.noTips = true, .noLevel = true});
        head.put({118, 14}, qvdisplay::createNicknameLabel(static_cast<int>(item["sort"].whole()), item["name"], 22));
        head.put({118, 46}, qvdisplay::newLabel2("强化等级 " + item["level"].text() + "/60", 17));
        head.put({118, 72}, qvdisplay::newLabel2("评分", 17));
        head.put({162, 72}, qvdisplay::newLabel2("8,460", 17, {255, 214, 90}));

        Board table(*rows_);
        float y = 14;
        for (const char* part : {"base", "extra", "gems"}) {
            const Value section = sample("equip_rows")[part];
            Node* band = table.put({12, y}, std::make_unique<Sprite>("home/bg_basic_3.png"));
            band->setScale(258 / band->size().w, 1);
            table.put({24, y + 1}, qvdisplay::newLabel2(section["title"], 18, {255, 233, 172}));
            y += 32;
            auto* text =
                table.put<TextRows>({24, y}, section["rows"], 236.f,
                                    TextRowsLook{.udPadding = 3, .titleColor = {42, 22, 8}, .contentPositionX = 100});
            y += text->size().h + 8;
        }
    }

    Value items_;
    std::size_t chosen_ = 1;
    Node *detail_ = nullptr, *rows_ = nullptr;
    List* list_ = nullptr;
};

const Page page(1, "背 包", [](Board& board) { board.put<Bag>({}, board.size()); });

}  // namespace
}  // namespace qv::gallery
