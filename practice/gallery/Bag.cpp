// A screen as players know it: the bag, made of the kit's pieces only.
#include "kit/Backs.h"
#include "kit/face/ItemGrid.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TextRows.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

class Bag : public Node {
public:
    explicit Bag(Size size) {
        setSize(size);
        Board board(*this);
        detail_ = board.put({10, 10}, qvdisplay::createScale9Back10({282, 112}));
        rows_ = board.put({10, 130}, qvdisplay::createScale9Back5({282, 290}));
        addButton({78, 46}, Look::Quiet, "卸 石");
        addButton({224, 46}, Look::Main, "分 解");

        board.put({302, 10}, qvdisplay::createScale9Back2({588, 480}));
        auto* grid = board.put<ItemGrid>(
            {304, 14}, Size{584, 472},
            ItemGridOptions{.columns = 6, .tapped = [this](std::size_t, const Value& item) { tell(item); }});
        const Value items = sample("bag");
        grid->show(items);
        grid->choose(1);
        tell(items.at(1));
    }

private:
    void addButton(Vec2 middle, Look look, const char* text) {
        add<qvButton>(
            middle,
            ButtonOptions{
                .look = look, .isScale9 = true, .scale9Rect = {16, 16, 74, 15}, .scale9Size = {130, 50}, .text = text});
    }

    void tell(const Value& item) {
        detail_->removeChildren();
        Board head(*detail_);
        head.put<FaceButton>({12, 10}, item, FaceOptions{.noTips = true, .noLevel = true});
        head.put({118, 14}, qvdisplay::createNicknameLabel(static_cast<int>(item["sort"].whole()), item["name"], 22));
        head.put({118, 46}, qvdisplay::newLabel2("强化等级 " + item["level"].text() + "/60", 17));
        head.put({118, 72}, qvdisplay::newLabel2("评分", 17));
        head.put({162, 72}, qvdisplay::newLabel2("8,460", 17, {255, 214, 90}));

        rows_->removeChildren();
        Board table(*rows_);
        float y = 14;
        for (const char* part : {"base", "extra", "gems"}) {
            const Value section = sample("equip_rows")[part];
            table.put<ColourBox>({14, y}, Colour{185, 152, 95, 150}, Size{254, 24});
            table.put<ColourBox>({14, y}, Colour{122, 32, 26}, Size{5, 24});
            table.put({26, y + 1}, qvdisplay::newLabel(section["title"], 18, {42, 22, 8}));
            y += 32;
            auto* text = table.put<TextRows>(
                {26, y}, section["rows"], 236.f,
                TextRowsLook{.udPadding = 3, .titleColor = {42, 22, 8}, .contentPositionX = 110});
            y += text->size().h + 8;
        }
    }

    Node *detail_ = nullptr, *rows_ = nullptr;
};

const Page page(1, "背 包", [](Board& board) { board.put<Bag>({}, board.size()); });

}  // namespace
}  // namespace qv::gallery
