#include "app/controller/lineup/LineupSoldierCtrl.h"

#include <algorithm>

#include "app/controller/lineup/TeamModel.h"
#include "app/guide/Guide.h"
#include "app/message/qvAlertManager.h"
#include "app/parts/army/SoldierTile.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr std::size_t kInRow = 4;
constexpr Size kWindow{760, 480}, kList{740, 345}, kNote{760, 34};
constexpr float kRow = 170, kBar = 58;

}  // namespace

LineupSoldierCtrl::LineupSoldierCtrl(SoldierChoice choice)
    : PopCtrl("LineupSoldierCtrl", {.size = kWindow}),
      choice_(std::move(choice)),
      content_(setBackGroundType(2, {.title = I18N("上阵士兵")}).content) {
    for (const Value& kind : choice_.stock.rows())
        if (kind["army_type"].sameText(choice_.hero["role_type"]) && kind["num"].num() > 0) kinds_.push(kind);
    addCount();
    addList();
}

void LineupSoldierCtrl::addList() {
    Node* back = place(*content_, qvdisplay::createScale9Back2(kList), {kWindow.w / 2, kWindow.h - 10}, kByTop);
    if (kinds_.size() == 0) {
        place(
            *back, qvdisplay::newLabel2(choice_.nobody, gameSys::fontSize20, gameSys::darkColor),
            {kList.w / 2, kList.h / 2});
        return;
    }
    list_ = back->add<List>(
        kList, Rows{.height = kRow, .fill = [this](Node& cell, std::size_t row) { fillRow(cell, row); }});
    list_->show((kinds_.size() + kInRow - 1) / kInRow);
}

void LineupSoldierCtrl::fillRow(Node& cell, std::size_t row) {
    for (std::size_t i = row * kInRow; i < std::min((row + 1) * kInRow, kinds_.size()); ++i) {
        const Value kind = kinds_.at(i);
        const float step = cell.size().w / kInRow;
        auto* tile = place<SoldierTile>(
            cell, {step * (static_cast<float>(i % kInRow) + 0.5f), kRow / 2}, kByMiddle, kind,
            I18N("拥有x%d", kind["num"].integer()), [this, i] { choose(i); }, list_);
        if (i != chosen_) continue;
        tile->setChosen(true);
        showMost(kind);
    }
}

void LineupSoldierCtrl::addCount() {
    place<Sprite>(*content_, {kWindow.w / 2, kBar + 54}, kByMiddle, "home/line0_3.png");
    place(
        *content_, qvdisplay::newLabel2(I18N("选择上阵数量"), gameSys::fontSize18, gameSys::darkColor), {24, kBar + 24},
        kByLeft);
    countText_ = place(*content_, qvdisplay::newLabel2("0/0", gameSys::fontSize20), {24, kBar - 8}, kByLeft);
    count_ = place<CountPicker>(
        *content_, {370, kBar}, kByMiddle,
        CountPickerOptions{.maxNum = 0, .minNum = 0, .defaultNum = 0, .changed = [this](int count) {
                               countText_->setText(std::to_string(count) + "/" + std::to_string(most_));
                           }});
    auto* ok = content_->add<qvButton>(
        Vec2{kWindow.w - 100, kBar}, ButtonOptions{.text = I18N("确定"), .clickCallback = [this] { confirm(); }});
    fileTaskButton(kDoIt, ok);
    Node* note = place(*content_, qvdisplay::createScale9Back2(kNote), {kWindow.w / 2, -37});  // below the window
    place(
        *note,
        qvdisplay::newLabel2(
            I18N("*上阵数量=英雄统率力/兵号令值，且每个英雄携带士兵数量上限为20个"), gameSys::fontSize18,
            gameSys::darkColor),
        {kNote.w / 2, kNote.h / 2});
}

void LineupSoldierCtrl::choose(std::size_t number) {
    if (number == chosen_) return;
    chosen_ = number;
    list_->refresh();
}

// As many as he can lead. The chosen kind comes into sight with this number, whatever it was before.
void LineupSoldierCtrl::showMost(const Value& kind) {
    most_ = std::min(mostSoldiers(choice_.hero, kind), kind["num"].integer());
    count_->reset(most_, std::min(1, most_), most_);
    countText_->setText(std::to_string(most_) + "/" + std::to_string(most_));
}

void LineupSoldierCtrl::confirm() {
    const Value kind = kinds_.at(chosen_);
    if (most_ <= 0) return gqvAlertManager().createAlertView1(choice_.tooMany);
    if (!kind["bid"].present()) return;
    choice_.chosen(kind, count_->count());
    closeSelf();
}

}  // namespace qv
