#include "app/controller/welcome/ServerListView.h"

#include <algorithm>

#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {
namespace {

constexpr float kWidth = 437, kRowHeight = 40, kColumn = kWidth / 2, kRims = 20;
constexpr std::size_t kMostRows = 6;  // the others are scrolled to

// Long names are written smaller.
float fontFor(const Value& name) {
    const float width = qvdisplay::newLabel2(name, gameSys::fontSize24)->size().w;
    return gameSys::fontSize24 * std::min(1.f, (kColumn - 12) / std::max(width, 1.f));
}

}  // namespace

ServerListView::ServerListView(const Value& servers, std::function<void(const Value&)> chosen) {
    const std::size_t rows = (servers.size() + 1) / 2;
    const Size shown{kWidth, kRowHeight * static_cast<float>(std::min(rows, kMostRows))};
    // Below them it stays empty: there is the finger that has opened the list, and may come once more.
    setSize({kWidth, shown.h + kRowHeight + kRims});
    setAnchor({0.5f, 0});
    add<Scale9>("welcome/serverbarbg.png", Rect{}, Rect{20, 20, 397, 15}, size())
        ->setPosition({size().w / 2, size().h / 2});

    const auto choose = [this, chosen = std::move(chosen)](const Value& server) {
        remove();
        chosen(server);
    };
    const auto fill = [this, servers, choose](Node& cell, std::size_t row) {
        for (std::size_t i = 2 * row; i < std::min(2 * row + 2, servers.size()); ++i)
            cell.add<qvButton>(
                Vec2{kColumn * (static_cast<float>(i % 2) + 0.5f), kRowHeight / 2},
                ButtonOptions{
                    .size = Size{kColumn, kRowHeight},
                    .text = servers.at(i)["name"].text(),
                    .fontsize = fontFor(servers.at(i)["name"]),
                    .swallowTouches = false,
                    .boxNode = child("servers"),
                    .clickCallback = [choose, server = servers.at(i)] { choose(server); }});
    };
    auto* list = add<List>(shown, Rows{.height = kRowHeight, .fill = fill});
    list->setName("servers");
    list->setPosition({0, kRowHeight + kRims / 2});
    list->show(rows);
}

}  // namespace qv
