#include "app/controller/lord/TerritoryView.h"

#include <algorithm>
#include <cmath>

#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kRow = 85, kIcon = 40, kTitles = 80, kValues = 220, kUpper = 57, kLower = 27;
constexpr float kOutlines = 5;  // where two labels meet
enum Kind { kWall = 1, kTroops = 2, kFirstResource = 5, kLastResource = 9 };

bool isResource(int kind) { return kind >= kFirstResource && kind <= kLastResource; }

std::string iconOf(int kind) {
    if (kind == kWall || kind == kTroops) return "home/ico_ld_" + std::to_string(kind) + ".png";
    return isResource(kind) ? "home/ico_money_" + std::to_string(kind) + ".png" : "";
}

Label* addText(Node& row, const Value& text, Vec2 left, Colour colour) {
    return place(row, qvdisplay::newLabel2(text, gameSys::fontSize20, colour), left, kByLeft);
}

void addAmount(Node& row, int kind) {
    const Value stock = USER_DATA[kind == kWall ? "wall_defence" : "r_money" + std::to_string(kind)];
    const double now = std::floor(stock["value"].num()), most = std::floor(stock["max"].num());
    const auto* amount = addText(
        row, qvdisplay::stringFormatUnit(now), {kValues, kUpper}, now > most ? gameSys::redColor : gameSys::whiteColor);
    addText(
        row, "/" + qvdisplay::stringFormatUnit(most), {kValues + amount->size().w - kOutlines, kUpper},
        gameSys::whiteColor);
}

// Two lines leave no room for the row's own title.
void fill(Node& row, const Value& record) {
    const int kind = record["ico"].integer();
    const Value lines = record["content"];
    const std::size_t count = std::min<std::size_t>(lines.size(), 2);
    place(row, std::make_unique<Sprite>(iconOf(kind)), {kIcon, kRow / 2});
    if (count < 2) addText(row, record["title"], {kTitles, kUpper}, gameSys::darkColor);
    if (kind == kWall || isResource(kind)) addAmount(row, kind);
    for (std::size_t i = 0; i < count; ++i) {
        const float y = count == 2 && i == 0 ? kUpper : kLower;
        addText(row, lines.at(i)["title"], {kTitles, y}, gameSys::darkColor);
        addText(row, lines.at(i)["content"], {kValues, y}, gameSys::whiteColor);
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
