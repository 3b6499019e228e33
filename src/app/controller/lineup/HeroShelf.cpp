#include "app/controller/lineup/HeroShelf.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/Plates.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kShelf{885, 150};
constexpr float kWidth = 123, kMiddle = kWidth / 2;

std::string number(const Value& value) { return std::to_string(value.integer()); }
bool isFree(const Value& hero) { return hero["active"].num() != 1; }

}  // namespace

HeroShelf::HeroShelf() {
    setSize(kShelf);
    list_ = add<List>(
        kShelf, Rows{
                    .height = kWidth,
                    .fill = [this](Node& cell, std::size_t row) { fill(cell, heroes_.at(row)); },
                    .way = Way::Horizontal});
    for (const int side : {-1, 1}) {
        constexpr float kAway = 30.5f;
        auto* arrow = add<qvButton>(
            Vec2{side < 0 ? -kAway : kShelf.w + kAway, kShelf.h / 2},
            ButtonOptions{.normalPath = "home/btn_nextpage.png", .quick = true, .clickCallback = [this, side] {
                              if (!still_) list_->setOffset(list_->offset() - Vec2{kShelf.w * side, 0}, 0.3);
                          }});
        arrow->setFlippedX(side < 0);
    }
    Node* above = add<Node>();  // sees the finger before the list does, and leaves it to both
    above->setSize(kShelf);
    above->onTouch(
        {.swallow = false,
         .began = [this](const Touch& touch) { return began(touch); },
         .moved = [this](const Touch& touch) { moved(touch); },
         .ended =
             [this](const Touch& touch) {
                 if (touch.finger != finger_ || !held_.present()) return;
                 const Value hero = figure_ ? held_ : Value();
                 HeroShelf::onExit();
                 if (hero.present() && dropped) dropped(touch.at, hero);
             },
         .cancelled =
             [this](const Touch& touch) {
                 if (touch.finger == finger_) onExit();
             }});
}

void HeroShelf::show(const Value& heroes) {
    onExit();
    heroes_ = heroes;
    list_->show(heroes_.size());
}

Node* HeroShelf::bring(const Value& cid) {
    for (std::size_t i = 0; i < heroes_.size(); ++i) {
        if (!heroes_.at(i)["cid"].sameText(cid)) continue;
        if (!isFree(heroes_.at(i))) return nullptr;
        list_->scrollTo(i);
        return list_->cell(i);
    }
    return nullptr;
}

void HeroShelf::fill(Node& cell, const Value& hero) const {
    Node* card = cell.add<Node>();
    card->setName("card");
    card->setSize(cell.size());
    const std::string special = hero["super"].num() == 1 ? "1" : "0";
    place<Sprite>(
        *card, {kMiddle, kShelf.h / 2 + 2}, kByMiddle,
        "cardBg/flag_" + number(hero["role_type"]) + "_" + number(hero["sort"]) + "_" + special + ".png");
    place<Sprite>(*card, {kMiddle, 26}, kByBottom, special == "1" ? "home/table_1.png" : "home/table.png")
        ->setScale(0.4f);
    place<UnitFigure>(*card, {kMiddle, 40}, kByBottom, Unit::Hero, hero, UnitOptions{.scale = 0.3f, .detail = 0.38f});
    place(*card, qvdisplay::createStarNode(hero["star"].integer()), {kMiddle, 40}, kByMiddle)->setScale(0.5f);

    Node* plate = place<Sprite>(*card, {kMiddle, 16}, kByMiddle, "home/pa_btframe_1.png");
    plate->setScale(kWidth / plate->size().w, 0.6f);
    auto* name = place(
        *card, qvdisplay::createNicknameLabel(hero["sort"].integer(), hero["name"], gameSys::fontSize16),
        {kMiddle, 16});
    fit(*name, kWidth - 50);
    place(*card, gradeBadge(hero["sort"]), {14, 16})->setScale(0.5f);
    Node* level = place<LevelBadge>(*card, {kWidth - 16, 16}, kByMiddle, hero["level"]);
    level->setScale(0.6f);
    if (special == "1")
        place<Sprite>(*level, {level->size().w / 2, level->size().h / 2}, kByMiddle, "cardBg/card_bg_pat_3.png");
    if (isFree(hero)) return;
    qvdisplay::colorNode(*card);
    place<Sprite>(*card, {kMiddle, 70}, kByMiddle, "home/ysz.png");
}

bool HeroShelf::began(const Touch& touch) {
    if (held_.present()) return false;
    for (std::size_t i = 0; i < heroes_.size(); ++i) {
        Node* cell = list_->cell(i);
        if (!cell || !cell->screenBox().contains(touch.at) || list_->cuts(touch.at)) continue;
        if (!isFree(heroes_.at(i))) return false;
        held_ = heroes_.at(i);
        finger_ = touch.finger;
        card_ = cell->child("card");
        return true;
    }
    return false;
}

// First his card rises with the finger, then he himself is at it.
void HeroShelf::moved(const Touch& touch) {
    constexpr float kClear = 8, kLifted = 50;
    if (touch.finger != finger_ || !held_.present()) return;
    const float up = touch.at.y - touch.start.y;
    if (!risen_) {
        if (list_->dragged() || !card_) return onExit();  // the row is what moves
        if (up < kClear) return;
        list_->setDragging(false);
        place_ = fromScreen(card_.get()->toScreen({}));
        risen_ = add(card_.get()->detach());
    }
    if (!figure_ && up > kLifted) {
        risen_->setVisible(false);
        figure_ = place<UnitFigure>(*this, {}, kByBottom, Unit::Hero, held_, UnitOptions{.scale = 0.5f});
    }
    if (!figure_) return risen_->setPosition(place_ + Vec2{0, std::max(0.0f, up)});
    figure_->setPosition(fromScreen(touch.at));
    if (carried) carried(touch.at);
}

void HeroShelf::onExit() {
    if (!held_.present()) return;
    held_ = {};
    list_->setDragging(!still_);
    if (!risen_) return;
    const bool carrying = figure_ != nullptr;
    if (figure_) figure_->remove();
    risen_->remove();
    figure_ = risen_ = nullptr;
    list_->refresh();
    if (carrying && putBack) putBack();
}

}  // namespace qv
