#include "app/controller/lord/TerritoryView.h"

#include <algorithm>
#include <cmath>

#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Beside.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kRow = 85, kIcon = 40, kTitles = 80, kValues = 220, kUpper = 57, kLower = 27;
constexpr float kOutlines = 5, kEdge = 10;  // where two labels meet; at the right
enum Kind { kWall = 1, kTroops = 2, kFirstResource = 5, kLastResource = 9 };

bool isResource(int kind) { return kind >= kFirstResource && kind <= kLastResource; }

std::string iconOf(int kind) {
    if (kind == kWall || kind == kTroops) return "home/ico_ld_" + std::to_string(kind) + ".png";
    return isResource(kind) ? "home/ico_money_" + std::to_string(kind) + ".png" : "";
}

std::unique_ptr<Node> label(const Value& text, Colour colour) {
    return qvdisplay::newLabel2(text, gameSys::fontSize20, colour);
}

void addTitle(Node& row, const Value& title, float y) {
    fit(*place(row, label(title, gameSys::darkColor), {kTitles, y}, kByLeft), kValues - kTitles - kEdge);
}

void addValue(Node& row, std::unique_ptr<Node> value, float y) {
    fit(*place(row, std::move(value), {kValues, y}, kByLeft), row.size().w - kValues - kEdge);
}

void addAmount(Node& row, int kind) {
    const Value stock = USER_DATA[kind == kWall ? "wall_defence" : "r_money" + std::to_string(kind)];
    const double now = std::floor(stock["value"].num()), most = std::floor(stock["max"].num());
    auto amount = std::make_unique<Node>();
    addBeside(*amount, label(qvdisplay::stringFormatUnit(now), now > most ? gameSys::redColor : gameSys::whiteColor));
    addBeside(*amount, label("/" + qvdisplay::stringFormatUnit(most), gameSys::whiteColor), -kOutlines);
    addValue(row, std::move(amount), kUpper);
}

// Two lines leave no room for the row's own title.
void fill(Node& row, const Value& record) {
    const int kind = record["ico"].integer();
    const Value lines = record["content"];
    const std::size_t count = std::min<std::size_t>(lines.size(), 2);
    place(row, std::make_unique<Sprite>(iconOf(kind)), {kIcon, kRow / 2});
    if (count < 2) addTitle(row, record["title"], kUpper);
    if (kind == kWall || isResource(kind)) addAmount(row, kind);
    for (std::size_t i = 0; i < count; ++i) {
        const float y = count == 2 && i == 0 ? kUpper : kLower;
        addTitle(row, lines.at(i)["title"], y);
        addValue(row, label(lines.at(i)["content"], gameSys::whiteColor), y);
    }
}

}  // namespace

TerritoryView::TerritoryView(Size size, const Value& rows) {
    setSize(size);
    auto* list = add<List>(
        Size{size.w - 10, size.h - 10}, Rows{
                                            .height = kRow,
                                            .fill = [rows](Node& row, std::size_t i) { fill(row, rows.at(i)); },
                                            .stripes = Stripes::FirstRow});
    list->setPosition({5, 5});
    list->show(rows.size());
    for (const auto event : {eventSys::NAME_USERRESDATA, eventSys::NAME_WALL_DEFENCE})
        scope().on(event, [list](const Value&) { list->refresh(); });
}

}  // namespace qv
