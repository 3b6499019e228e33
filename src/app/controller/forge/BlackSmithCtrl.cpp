#include "app/controller/forge/BlackSmithCtrl.h"

#include "app/controller/forge/ForgePanel.h"
#include "app/guide/Guide.h"
#include "app/navigation/Screens.h"
#include "app/parts/QueueButton.h"
#include "app/parts/WayHome.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kBoard{834, 513}, kPiece{160, 185};
constexpr std::size_t kInRow = 4;
constexpr int kMaterials = 5;    // tab of the bag
constexpr Vec2 kClock{55, -55};  // from the upper left corner
constexpr float kInset = 8;      // of the list in its board
constexpr float kAbove = 50;

}  // namespace

BlackSmithCtrl::BlackSmithCtrl() : PageCtrl("BlackSmithCtrl") {
    const Size view = size();
    add(qvdisplay::createFullScreenBitmapByName("home/zb_bg.png"));
    addWayHome(*this);
    guildbackBtn->setZ(kAbove);
    add<qvButton>(
        Vec2{view.w - 138, view.h - 45},
        ButtonOptions{.normalPath = "home/home_btn_5.png", .clickCallback = [] { pushScreen("BagCtrl", kMaterials); }})
        ->setZ(kAbove);

    const Window window = createWindow2(
        *this, kBoard,
        {.title = I18N("锻 造"),
         .tabs = {
             .textArray =
                 {I18N("可锻造"), I18N("武 器"), I18N("头 盔"), I18N("戒 指"), I18N("胸 甲"), I18N("项 链"),
                  I18N("战 靴")},
             .callback = [this](int tab, bool) { requestData(tab); },
             .offY = 70,
             .spaceY = 12}});
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition({view.w / 2 - 20, view.h / 2 - 22});
    message_ = place<Node>(*window.content, {kBoard.w / 2, kBoard.h / 2}, kByMiddle);
    list_ = place<List>(
        *window.content, {0, kInset}, kByBottomLeft, Size{kBoard.w, kBoard.h - 2 * kInset},
        Rows{.height = 195, .fill = [this](Node& cell, std::size_t row) { fillRow(cell, row); }});
    queue_ = add<QueueButton>(
        Vec2{kClock.x, view.h + kClock.y}, std::string(kBUILD_QUEUE_TYPE3), [this] { showJumpPage(0, {}); },
        "home/home_btn_30.png");
    queue_->setZ(kAbove);
}

void BlackSmithCtrl::showJumpPage(int, const Value&) { pushScreen("QueuePopCtrl", kBUILD_QUEUE_TYPE3); }

// The list ----------------------------------------------------------------------------------------------------------

void BlackSmithCtrl::requestData(int tab) {
    const bool stays = tab == tab_;
    tab_ = tab;
    ask(serverApi::build_forge_list_panel, Value{{"sub_type", tab - 1}}, [this, tab, stays](const Value& data) {
        if (tab == tab_) showList(data, stays);
    });
}

void BlackSmithCtrl::askAnew() {
    if (panel_) panel_.get()->remove();  // its materials may be used up
    requestData(tab_);
}

void BlackSmithCtrl::topCallback() {  // his stores may have been filled
    requestData(tab_);
    if (panel_) panel_.get()->askAnew();
}

void BlackSmithCtrl::showList(const Value& data, bool stays) {
    message_->removeChildren();
    if (!data.present()) return;
    data_ = data;
    if (pieces().size() == 0) {
        auto text = qvdisplay::newLabel2(data["msg"], fontSize22, darkColor);
        text->setBox({kBoard.w - 60, 0}, AlignX::Middle);
        place(*message_, std::move(text), {});
    }
    const std::size_t rows = (pieces().size() + kInRow - 1) / kInRow;
    stays ? list_->refresh(rows) : list_->show(rows);
}

void BlackSmithCtrl::fillRow(Node& cell, std::size_t row) {
    constexpr float kFirst = 45, kStep = 195;
    for (std::size_t i = 0; i < kInRow && row * kInRow + i < pieces().size(); ++i)
        addPiece(cell, pieces().at(row * kInRow + i), kFirst + kStep * static_cast<float>(i));
}

void BlackSmithCtrl::addPiece(Node& cell, const Value& piece, float left) {
    constexpr Vec2 kMiddle{kPiece.w / 2, kPiece.h / 2};
    constexpr Size kTime{130, 30};
    auto* slot = place<Node>(cell, {left, cell.size().h / 2}, kByLeft);
    slot->setSize(kPiece);
    slot->setName(piece["cid"].text());
    place(*slot, qvdisplay::createScale9Back2(kPiece), kMiddle);
    auto name = qvdisplay::createNicknameLabel(piece["sort"].integer(), piece["name"], fontSize18);
    fit(*place(*slot, std::move(name), {kMiddle.x, kPiece.h - 22}), kPiece.w - 12);
    auto face = std::make_unique<FaceButton>(piece, FaceOptions{.noTips = true, .noLevel = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    if (!piece["status_forge"].is(1)) qvdisplay::lockNode(*face);
    place(*slot, std::move(face), kMiddle + Vec2{0, 4});
    if (piece["better"].is(1)) {  // than what the lord has
        auto* up = place<Sprite>(*slot, kMiddle + Vec2{32, -22}, kByMiddle, "home/arrow_2.png");
        up->setRotation(-90);
        up->setScale(1.3f);
        up->setZ(1);
    }
    Node* time = place(*slot, qvdisplay::createScale9Back1(kTime), {kMiddle.x, 22});
    auto* clock = place<Sprite>(*time, {18, kTime.h / 2}, kByMiddle, "home/icon_time.png");
    clock->setScale(22 / clock->size().h);
    place(
        *time, qvdisplay::newLabel2(qvdisplay::formatTime(piece["build_time"]), fontSize16),
        {kTime.w / 2 + 12, kTime.h / 2});
    slot->add<qvButton>(
        kMiddle, ButtonOptions{
                     .size = kPiece,
                     .swallowTouches = false,
                     .boxNode = list_,
                     .isScale = false,
                     .clickCallback = [this, piece, slot] { openPanel(piece, slot->toScreen(kMiddle)); }});
}

// Forging -----------------------------------------------------------------------------------------------------------

void BlackSmithCtrl::openPanel(const Value& piece, Vec2 middle) {
    const auto open = [this, piece, middle](const Value& recipe) {
        if (panel_) panel_.get()->remove();
        panel_ = Weak(add<ForgePanel>(recipe, [=, this](int count) { forge(recipe, count, piece, middle); }));
        panel_.get()->setZ(2 * kAbove);
    };
    looksAt_ = piece["cid"];
    askToShow(*this, serverApi::building_equip_forge_info, Value{{"cid", piece["cid"]}}, open);
}

void BlackSmithCtrl::forge(const Value& recipe, int count, const Value& piece, Vec2 middle) {
    const Value cid = recipe["card_info"]["cid"];
    const auto done = [=, this, tab = tab_, panel = panel_](const Value& data) {
        if (tab == tab_) forged(data["cur_forge"], cid);
        fly(piece, middle);
        if (panel) panel.get()->remove();
    };
    act(serverApi::build_do_forge_queue, Value{{"sub_type", tab_ - 1}, {"forge_id", cid}, {"num", count}}, done);
}

// The piece stays in the list as the server now describes it, or goes.
void BlackSmithCtrl::forged(const Value& made, const Value& cid) {
    Value pieces = this->pieces();
    const Value wanted = made["cid"].present() ? made["cid"] : cid;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        if (!pieces.at(i)["cid"].sameText(wanted)) continue;
        made["cid"].present() ? pieces.setAt(i, made) : pieces.eraseAt(i);
        break;
    }
    showList(data_, true);
}

// From its place in the list to the queue. A place that is hardly in view moves into it.
void BlackSmithCtrl::fly(const Value& piece, Vec2 from) {
    const Rect view = list_->screenBox();
    const float bottom = view.y - kInset, top = view.y + view.h + kInset;
    float start = from.y + 10, moved = 0;
    if (from.y > top - 60) {
        start = top - 85;
        moved = top - 105 - from.y;
    } else if (from.y < bottom + 30) {
        start = bottom + 102;
        moved = bottom + 95 - from.y;
    }
    if (moved != 0) list_->setOffset(list_->offset() + Vec2{0, moved});
    auto face = std::make_unique<FaceButton>(piece, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    face->passOpacity(true);
    Node* flying = place(*this, std::move(face), fromScreen({from.x, start}));
    flying->setZ(2 * kAbove + 1);
    flying->run(seq(together(moveTo(queue_->position(), 0.5), scaleTo(0.3f, 0.5), fadeOut(0.2)), removeSelf()));
}

Node* BlackSmithCtrl::getTaskButton(int step, const Value& task) {
    if (step == kQueue) return queue_;
    const bool isOther = task["card_id"].present() && !looksAt_.sameText(task["card_id"]);  // his own choice
    if (step == kLookAt) return panel_ && !isOther ? panel_.get()->materials() : nullptr;
    if (step == kDoIt) return panel_ && !isOther ? panel_.get()->forgeButton() : nullptr;
    if (step != kWanted || panel_) return BaseCtrl::getTaskButton(step, task);
    const std::size_t place = placeOf(task["card_id"]);
    const Node* row = list_->cell(place / kInRow);
    if (row) return row->child(task["card_id"].text());
    return place < pieces().size() ? list_ : nullptr;
}

void BlackSmithCtrl::bringIntoView(int step, const Value& task) {
    if (step == kWanted) list_->scrollTo(placeOf(task["card_id"]) / kInRow);
}

std::size_t BlackSmithCtrl::placeOf(const Value& cid) const {
    std::size_t place = 0;
    while (place < pieces().size() && !pieces().at(place)["cid"].sameText(cid)) ++place;
    return place;
}

}  // namespace qv
