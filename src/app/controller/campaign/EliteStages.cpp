#include "app/controller/campaign/EliteStages.h"

#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kRow = 105;
constexpr Size kPanel{260, 100};

}  // namespace

EliteStages::EliteStages(Size size, Value stages, std::size_t selected, std::function<void(const Value&)> chosen)
    : stages_(std::move(stages)), selected_(selected), chosen_(std::move(chosen)) {
    setSize(size);
    list_ = add<List>(
        size, Rows{
                  .height = kRow,
                  .fill = [this](Node& cell, std::size_t row) { fill(cell, row); },
                  .tapped = [this](std::size_t row) { choose(row); }});
    list_->show(stages_.size());
    if (selected_ > 0) list_->scrollTo(selected_);
}

void EliteStages::fill(Node& cell, std::size_t row) {
    const Value stage = stages_.at(row);
    Node* panel = place(cell, qvdisplay::createScale9Back2(kPanel), {cell.size().w / 2, cell.size().h / 2});
    constexpr float kText = 112;
    auto* face = place<FaceButton>(
        *panel, {55, kPanel.h / 2}, kByMiddle, stage, FaceOptions{.noTips = true, .touchStatus = false});
    face->setScale(0.9f);
    face->setNumVisibleMethod(false);
    if (stage["show"].is(1)) {
        constexpr float kRoom = kPanel.w - kText - 10;
        Node* name =
            place(*panel, qvdisplay::newLabel2(stage["stage_name"], gameSys::fontSize20), {kText, 66}, kByLeft);
        fit(*name, kRoom);
        const Node* caption = place(
            *panel, qvdisplay::newLabel2(I18N("剩余次数"), gameSys::fontSize16, gameSys::darkColor), {kText, 32},
            kByLeft);
        place(
            *panel,
            qvdisplay::newLabel2(
                stage["stage_time"].text() + "/" + stage["stage_time_limit"].text(), gameSys::fontSize16),
            {kText + caption->size().w + 6, 32}, kByLeft);
    } else {
        qvdisplay::lockNode(*panel);
        place(
            *panel, qvdisplay::newLabel2(I18N("未解锁"), gameSys::fontSize20, gameSys::grayColor), {kText, 50},
            kByLeft);
    }
    if (row == selected_)
        place<Sprite>(cell, {cell.size().w / 2, cell.size().h / 2}, kByMiddle, "home/bg_chose_fight.png");
}

void EliteStages::choose(std::size_t row) {
    const Value stage = stages_.at(row);
    if (!stage["show"].is(1)) return;
    selected_ = row;
    list_->refresh();
    chosen_(stage);
}

bool EliteStages::isOpen(const Value& id) const { return entryWith(stages_, "id", id)["show"].is(1); }

void EliteStages::select(const Value& id) {
    for (std::size_t row = 0; id.present() && row < stages_.size(); ++row) {
        if (!stages_.at(row)["id"].sameText(id) || row == selected_) continue;
        if (!list_->cell(row)) list_->scrollTo(row);
        choose(row);
    }
}

void EliteStages::setTimes(const Value& id, const Value& left) {
    for (Value stage : stages_.rows())
        if (stage["id"].sameText(id)) stage.set("stage_time", left);
    list_->refresh();
}

}  // namespace qv
