#include "app/controller/test/BookCtrl.h"

#include "base/Settings.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/UnitFigure.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

struct Tab {
    const char* text;
    int type;
};
constexpr Tab kTabs[] = {{"英雄", 1}, {"小英雄", 1}, {"士兵", 2}, {"小士兵", 2},
                         {"装备", 4}, {"宝石", 5},   {"道具", 9}, {"其他", 99}};
constexpr int kHeroes = 1, kSoldiers = 2, kSmallHeroes = 2, kSmallSoldiers = 4, kPerRow = 3;
constexpr float kRow = 150, kHeroScale = 0.35f;

}  // namespace

BookCtrl::BookCtrl() : PopCtrl("BookCtrl") {
    std::vector<std::string> texts;
    for (const Tab& tab : kTabs) texts.push_back(I18N(tab.text));
    window_ = setBackGroundType(
        2, {.title = I18N("图鉴"),
            .tabs = {.textArray = texts, .callback = [this](int tab, bool) { choose(tab); }, .spaceY = 4}});
}

void BookCtrl::choose(int tab) {
    tabTag_ = tab;
    selType_ = kTabs[tab - 1].type;
    // It stands on a host of its own, which is told nothing about the player.
    sendCustomRequest(
        settings().base + "/card/card_dex", Value{{"type", selType_}},
        [this, type = selType_](const Value& reply) {
            if (type == selType_) createView(reply["data"]);
        },
        {}, {.isOverride = Same::Replace, .noCommonParm = true});
}

void BookCtrl::createView(const Value& list) {
    if (contentNode_) contentNode_->remove();
    contentNode_ = window_.content->add<Node>();
    const Size room = window_.content->size();
    contentNode_->setSize(room);
    const Size box{room.w / kPerRow, kRow};
    const auto fill = [this, list, box](Node& cell, std::size_t row) {
        for (std::size_t i = 0; i < kPerRow; ++i) {
            const Value item = list.at(row * kPerRow + i);
            if (!item.present()) break;
            Node* place = cell.add<Node>();
            place->setSize(box);
            place->setPosition({static_cast<float>(i) * box.w, 0});
            fillBox(*place, box, item);
        }
    };
    auto* rows = place<List>(
        *contentNode_, {room.w / 2, room.h / 2}, kByMiddle, Size{room.w, room.h + gameSys::offset},
        Rows{.height = kRow, .fill = fill});
    rows->show((list.size() + kPerRow - 1) / kPerRow);
}

void BookCtrl::fillBox(Node& cell, Size box, const Value& item) {
    place<Scale9>(
        cell, {0, 0}, {0, 0}, "home/shop_back.png", Rect{0, 0, 22, 22}, Rect{8, 8, 6, 6}, Size{box.w - 6, box.h - 6});
    const Vec2 foot{box.w / 2, 0};
    std::string name = item["name"].text() + "_";
    if (selType_ == kHeroes || selType_ == kSoldiers) {
        const bool hero = selType_ == kHeroes, small = tabTag_ == kSmallHeroes || tabTag_ == kSmallSoldiers;
        Sprite* line = place<Sprite>(cell, {box.w / 2, box.h / 2}, kByMiddle, "home/ac_bg_1.png");
        line->setScale(2 / line->size().w, (box.h - 6) / line->size().h);
        place(
            cell,
            std::make_unique<UnitFigure>(
                hero ? Unit::Hero : Unit::Soldier, item,
                UnitOptions{.scale = hero && !small ? kHeroScale : 1, .small = small, .box = true}),
            foot, kByBottom);
        cell.add<qvButton>(
            Vec2{box.w / 2, box.h / 2},
            ButtonOptions{
                .size = box, .swallowTouches = false, .boxNode = contentNode_, .clickCallback = [this, item, hero] {
                    createShowBoard(item, hero);
                }});
        name += "cid:" + item["cid"].text() + "  ico:" + item["ico"].text();
    } else {
        place(
            cell, std::make_unique<FaceButton>(item, FaceOptions{.noTips = true, .boxNode = contentNode_}), foot,
            kByBottom);
        name += item["ico"].text();
    }
    place(
        cell, qvdisplay::createNicknameLabel(item["sort"].integer(), name, gameSys::fontSize18),
        {box.w / 2, box.h - 10}, kByTop);
}

void BookCtrl::createShowBoard(const Value& item, bool hero) {
    const Window board = createWindow1(*this, {500, 300}, {.callback = [] {}});
    board.window->setPosition({(size().w - board.window->size().w) / 2, (size().h - board.window->size().h) / 2});
    Node& page = *board.content;
    auto* figure = place(
        page,
        std::make_unique<UnitFigure>(
            hero ? Unit::Hero : Unit::Soldier, item, UnitOptions{.scale = hero ? kHeroScale : 1}),
        {250, 120}, kByBottom);
    place(
        page, qvdisplay::createNicknameLabel(item["sort"].integer(), item["name"], gameSys::fontSize18), {250, 110},
        kByTop);
    Label* told = place(page, qvdisplay::newLabel2("", gameSys::fontSize18), {250, 290}, kByTop);
    figure->onEvent([told](std::string_view event) { told->setText(event.empty() ? "nil" : std::string(event)); });
    const char* actions[] = {"stand", "run", "attack", "dead"};
    for (int i = 0; i < (hero ? 4 : 3); ++i)
        page.add<qvButton>(
            Vec2{70 + 120 * static_cast<float>(i), 40},
            ButtonOptions{.text = I18N(actions[i]), .clickCallback = [told, figure, action = actions[i], hero] {
                              if (hero) told->setText("nil");
                              figure->play(action);
                          }});
}

}  // namespace qv
