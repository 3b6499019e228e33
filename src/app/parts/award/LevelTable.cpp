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
using Columns = std::array<std::array<float, 5>, 4>;
constexpr Columns kHeads{{{65, 435}, {65, 270, 540}, {65, 205, 435, 660}, {65, 180, 335, 500, 655}}};
constexpr Columns kCells{{{40, 415}, {40, 245, 515}, {40, 180, 410, 635}, {40, 155, 315, 475, 630}}};

void addTexts(Node& row, const Value& texts, const Columns& columns, float y, Colour colour) {
    const std::size_t count = texts.size();
    if (count < 2 || count > columns.size() + 1) return;
    for (std::size_t i = 0; i < count; ++i)
        place(row, qvdisplay::newLabel2(texts.at(i), gameSys::fontSize18, colour), {columns[count - 2][i], y}, kByLeft);
}

}  // namespace

LevelTable::LevelTable(const Value& data) : PopCtrl("PublicPopCtrl") {
    Node& board = *setBackGroundType(2, {.title = data["curr"]["name"].text()}).content;
    const Size size = board.size();
    addTexts(board, data["info"], kHeads, size.h - 25, gameSys::darkColor);
    Node* back = place(board, qvdisplay::createScale9Back2({760, 400}), {size.w / 2, size.h - 42}, kByTop);
    const Value rows = data["list"];
    const auto fill = [rows](Node& cell, std::size_t row) {
        addTexts(cell, rows.at(row), kCells, kRow / 2, gameSys::WhiteColor);
    };
    place(
        *back,
        std::make_unique<List>(Size{750, 390}, Rows{.height = kRow, .fill = fill, .stripes = Stripes::SecondRow}),
        {380, 200})
        ->show(rows.size());
    auto footer = qvdisplay::newLabel2(data["info_1"], gameSys::fontSize18);
    footer->setBox({760, 50}, AlignX::Left, AlignY::Middle);
    place(board, std::move(footer), {size.w / 2, 31});
}

}  // namespace qv
