#include "app/controller/library/WorldSkillBookCtrl.h"

#include "app/controller/library/SkillBookView.h"
#include "app/navigation/ServerAction.h"
#include "constant/bookKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kStrip{755, 130};
constexpr float kPlace = 105, kFoot = 8;

}  // namespace

WorldSkillBookCtrl::WorldSkillBookCtrl() : PopCtrl("WorldSkillBookCtrl", {.showCapture = false}) {
    const Size view = Stage::get().view();
    add<qvButton>(
        Vec2{view.w / 2, view.h / 2},
        ButtonOptions{.size = view, .isScale = false, .silent = true, .clickCallback = [this] { closeSelf(); }});
    const Size board{kStrip.w + 20, kStrip.h + 10};
    auto* strip = place(*this, qvdisplay::createWindowPaper(board), {view.w / 2, kFoot}, kByBottom);
    place(*strip, qvdisplay::createWindowFrame(1, board), {board.w / 2, board.h / 2});
    strip->onTouch({.began = [strip](const Touch& touch) { return strip->screenBox().contains(touch.at); }});
    list_ = strip->add<List>(
        kStrip, Rows{
                    .height = kPlace,
                    .fill = [this](Node& cell, std::size_t number) { fill(cell, number); },
                    .tapped = [this](std::size_t number) { select(number); },
                    .way = Way::Horizontal});
    list_->setPosition({10, 5});
    book_ico_ = add<qvButton>(
        Vec2{view.w / 2, view.h / 2},
        ButtonOptions{.normalPath = "home/skillbook_bg_0.png", .clickCallback = [this] { select(0); }});
    everySecond(*list_, [this] {
        if (listData_.rested()) load();
    });
    load();
}

void WorldSkillBookCtrl::load() {
    ask(serverApi::master_magic_panel, Value{{"type", bookKind::kSpell}}, [this](const Value& data) { show(data); });
}

void WorldSkillBookCtrl::show(const Value& data) {
    listData_.take(data);
    list_->refresh(listData_.size());
    if (open_) selected_ < listData_.size() ? select(selected_) : closeBook();
}

void WorldSkillBookCtrl::fill(Node& cell, std::size_t number) {
    constexpr float kFace = 78, kName = 16;
    const float middle = cell.size().w / 2;
    place(cell, listData_.face(number), {middle, kFace});
    if (number == selected_) place<Sprite>(cell, {middle, kFace}, kByMiddle, "home/bg_chose_1.png");
    if (auto rest = listData_.rest(number))
        place(cell, std::move(rest), {middle, kName});
    else
        place(
            cell, qvdisplay::newLabel2(listData_.record(number)["name"], gameSys::fontSize18, gameSys::yellowColor),
            {middle, kName});
}

void WorldSkillBookCtrl::select(std::size_t number) {
    if (open_) open_.get()->remove();
    book_ico_->setVisible(false);
    if (number >= listData_.size()) return;
    selected_ = number;
    list_->refresh();
    const Size view = Stage::get().view();
    open_ = place<SkillBookView>(
        *this, {view.w / 2, (view.h + kStrip.h + kFoot) / 2}, kByMiddle, listData_.record(number),
        SkillBookCalls{
            .use = [this](const Value& button) { use(button); },
            .turn = [this](int by) { select(listData_.beside(selected_, by)); },
            .close = [this] { closeBook(); }});
}

void WorldSkillBookCtrl::closeBook() {
    if (open_) open_.get()->remove();
    selected_ = kNone;
    book_ico_->setVisible(true);
    list_->refresh();
}

void WorldSkillBookCtrl::use(const Value& button) {
    Value parm = parmOf(button);
    parm.set("type", bookKind::kSpell);
    act(button["url"].text(), parm, [this](const Value& data) { show(data); });
}

}  // namespace qv
