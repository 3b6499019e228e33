#include "app/parts/award/LevelTable.h"

#include <array>

#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kRow = 50;

// Where the columns begin in a table of two to five.
constexpr std::array<std::array<float, 5>, 4> kColumns{
    {{40, 415}, {40, 245, 515}, {40, 180, 410, 635}, {40, 155, 315, 475, 630}}};

void addTexts(Node& row, const Value& texts, float left, float y, Colour colour) {
    const std::size_t columns = texts.size();
    if (columns < 2 || columns > kColumns.size() + 1) return;
    for (std::size_t i = 0; i < columns; ++i)
        place(
            row, qvdisplay::newLabel2(texts.at(i), gameSys::fontSize18, colour), {left + kColumns[columns - 2][i], y},
            kByLeft);
}

}  // namespace

LevelTable::LevelTable(const Value& data) : PopCtrl("PublicPopCtrl") {
    Node& board = *setBackGroundType(2, {.title = data["curr"]["name"].text()}).content;
    const Size size = board.size();
    addTexts(board, data["info"], 25, size.h - 35, gameSys::darkColor);
    Node* back = place(board, qvdisplay::createScale9Back2({760, 375}), {size.w / 2, size.h - 58}, kByTop);
    const Value rows = data["list"];
    const auto fill = [rows](Node& cell, std::size_t row) {
        addTexts(cell, rows.at(row), 0, kRow / 2, gameSys::WhiteColor);
    };
    place(
        *back,
        std::make_unique<List>(Size{750, 365}, Rows{.height = kRow, .fill = fill, .stripes = Stripes::SecondRow}),
        {380, 187.5f})
        ->show(rows.size());
    auto footer = qvdisplay::newLabel2(data["info_1"], gameSys::fontSize18);
    footer->setBox({760, 50}, AlignX::Left, AlignY::Middle);
    place(board, std::move(footer), {size.w / 2, 35});
}

}  // namespace qv
