#include "app/controller/lord/TerritoryView.h"

#include <algorithm>
#include <cmath>

#include "app/constant/eventSys.h"
#include "app/constant/gameSys.h"
#include "app/mitlib/Backs.h"
#include "app/mitlib/Formats.h"
#include "app/mitlib/Labels.h"
#include "app/mitlib/init.h"
#include "app/view/Place.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"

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

}  // namespace

TerritoryView::TerritoryView(Size size, const Value& rows) {
    setSize(size);
    const Size view{size.w - 10, size.h - 10};
    const auto count = static_cast<float>(rows.size());
    const float height = std::max(view.h, kRow * count);
    auto* scroll = add<ScrollView>(view);
    scroll->setPosition({5, 5});
    scroll->setInnerSize({view.w, height}, true);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        Node* row = scroll->inner().add<Node>();
        row->setSize({view.w, kRow});
        row->setPosition({0, height - kRow * static_cast<float>(i + 1)});
        if (i % 2 == 0) place(*row, qvdisplay::createStripe(row->size()), {0, 0}, kByBottomLeft);
        addRow(*row, rows.at(i));
    }
    scope_.on(eventSys::NAME_USERRESDATA, [this](const Value&) { std::ranges::for_each(amounts_, show); });
    scope_.on(eventSys::NAME_WALL_DEFENCE, [this](const Value&) { std::ranges::for_each(amounts_, show); });
}

// Two lines leave no room for the row's own title.
void TerritoryView::addRow(Node& row, const Value& record) {
    const int kind = static_cast<int>(record["ico"].num());
    const Value lines = record["content"];
    const std::size_t count = std::min<std::size_t>(lines.size(), 2);
    const auto text = [&](const Value& text, Vec2 left, Colour colour) {
        place(row, qvdisplay::newLabel2(text, gameSys::fontSize20, colour), left, kByLeft);
    };
    place(row, std::make_unique<Sprite>(iconOf(kind)), {kIcon, kRow / 2});
    if (count < 2) text(record["title"], {kTitles, kUpper}, gameSys::darkColor);
    if (kind == kWall || isResource(kind)) addAmount(row, kind, {kValues, kUpper});
    for (std::size_t i = 0; i < count; ++i) {
        const float y = count == 2 && i == 0 ? kUpper : kLower;
        text(lines.at(i)["title"], {kTitles, y}, gameSys::darkColor);
        text(lines.at(i)["content"], {kValues, y}, gameSys::whiteColor);
    }
}

void TerritoryView::addAmount(Node& row, int kind, Vec2 left) {
    const auto label = [&] { return place(row, qvdisplay::newLabel2("", gameSys::fontSize20), left, kByLeft); };
    amounts_.push_back({kind, label(), label()});
    show(amounts_.back());
}

void TerritoryView::show(const Amount& amount) {
    const Value stock = USER_DATA[amount.kind == kWall ? "wall_defence" : "r_money" + std::to_string(amount.kind)];
    const double now = std::floor(stock["value"].num()), most = std::floor(stock["max"].num());
    amount.now->setText(qvdisplay::stringFormatUnit(now));
    amount.now->setTextColour(now > most ? gameSys::redColor : gameSys::whiteColor);
    amount.most->setText("/" + qvdisplay::stringFormatUnit(most));
    amount.most->setPosition(amount.now->position() + Vec2{amount.now->size().w - kOutlines, 0});
}

}  // namespace qv
