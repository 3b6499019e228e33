#include "app/controller/notice/ClientWorldNotifyCtrl.h"

#include <algorithm>

#include "app/controller/notice/MarchDetails.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/world.h"
#include "kit/Backs.h"
#include "kit/Beside.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Size kWindow{555, 495};
constexpr float kTitle = 110;  // height of a march's row without its details

std::string arrivalText(const Value& type, int seconds) {
    const std::string time = qvdisplay::formatTime(seconds);
    if (type.is(1)) return I18N("侦查部队于%s到达", time);
    if (type.is(4)) return I18N("攻击部队于%s到达", time);
    if (type.is(6)) return I18N("运输部队于%s到达", time);
    return time;
}

}  // namespace

ClientWorldNotifyCtrl::ClientWorldNotifyCtrl(NoticeKind kind, std::function<void()> silence)
    : PopCtrl("ClientWorldNotifyCtrl", {.size = kWindow}), kind_(kind) {
    const bool support = kind == NoticeKind::Support;
    const Window window = setBackGroundType(2, {.title = I18N(support ? "支 援" : "警 告"), .greenTitle = support});
    window.window->setPosition(window.window->position() + Vec2{0, 5});
    Node& board = *window.content;
    board.add<qvButton>(
        Vec2{kWindow.w / 2, 50},
        ButtonOptions{.look = Look::Quiet, .text = I18N("关闭提示"), .clickCallback = [=, this] {
                          closeSelf();
                          if (silence) silence();
                      }});
    Node* back =
        place(board, qvdisplay::createScale9Back2({kWindow.w - 30, 380}), {kWindow.w / 2, kWindow.h - 20}, kByTop);
    const Vec2 middle{back->size().w / 2, back->size().h / 2};
    info_ = place(*back, qvdisplay::newLabel2("", gameSys::fontSize18, gameSys::darkColor), middle);
    list_ = place(
        *back,
        std::make_unique<List>(
            Size{back->size().w - 10, back->size().h - 10},
            Rows{
                .fill = [this](Node& cell, std::size_t row) { fill(cell, row); },
                .tapped =
                    [this](std::size_t row) {
                        marches_[row].open = !marches_[row].open;
                        list_->refresh();
                        list_->reveal(row);
                    },
                .heightOf = [this](std::size_t row) { return heightOf(row); }}),
        middle);
    requestData();
    everySecond(*this, [this] { tick(); });
    constexpr int kChanged = 99;
    scope().on(eventSys::USER_NOTIFY_EVENT, [this](const Value& notice) {
        if (notice["s"]["data"]["war_fresh"].is(kChanged)) requestData();
    });
}

void ClientWorldNotifyCtrl::requestData() {
    ask(serverApi::world_world_act_about_local, Value{{"type", static_cast<int>(kind_)}},
        [this](const Value& data) { show(data); });
}

void ClientWorldNotifyCtrl::show(const Value& data) {
    const Value list = data["list"];
    marches_.clear();
    for (const Value& row : list.rows()) {
        const double seconds = row["time"].num();
        marches_.push_back({.record = row, .arrival = seconds > 0 ? Countdown(seconds) : Countdown()});
    }
    info_->setText(marches_.empty() ? data["info"].text() : "");
    list_->refresh(marches_.size());
}

// Whoever arrives changes the list: the server knows how.
void ClientWorldNotifyCtrl::tick() {
    if (std::ranges::count_if(marches_, [](March& march) { return march.arrival.ended(); }) > 0) requestData();
}

std::unique_ptr<Node> ClientWorldNotifyCtrl::details(const March& march) const {
    return createMarchDetails(march.record["content"], list_->size().w - 20);
}

float ClientWorldNotifyCtrl::heightOf(std::size_t row) const {
    const March& march = marches_[row];
    return march.open ? kTitle + details(march)->size().h : kTitle;
}

void ClientWorldNotifyCtrl::fill(Node& cell, std::size_t row) {
    const Size size = cell.size();
    Node* title = place(cell, qvdisplay::createScale9Back8({size.w, kTitle}), {0, size.h}, kByTopLeft);
    addTitle(*title, row);
    if (marches_[row].open) place(cell, details(marches_[row]), {size.w / 2, size.h - kTitle}, kByTop);
}

void ClientWorldNotifyCtrl::addTitle(Node& title, std::size_t row) {
    constexpr float kMargin = 8;
    const March& march = marches_[row];
    const Value record = march.record;
    const float width = title.size().w;
    const Node* face = place(title, std::make_unique<FaceButton>(record["face"]), {kMargin, kTitle / 2}, kByLeft);
    const Rect portrait = face->box();
    place(
        title, std::make_unique<Sprite>("cardComm/ico_jg_" + record["type"].text() + ".png"),
        {portrait.x + portrait.w, portrait.y}, kByBottomRight);

    const float left = portrait.x + portrait.w + kMargin, top = portrait.y + portrait.h - 5;
    const auto rich = [&](const char* field, Size room = {}) {
        return qvdisplay::newRichText(
            room, record[field].text(), {.size = gameSys::fontSize18, .color = gameSys::darkColor});
    };
    const Node* what = place(title, rich("desc", {200, 24}), {width - 95, top}, kByTopRight);
    Node* name = place(title, qvdisplay::newLabel2(record["name"], gameSys::fontSize18), {left, top}, kByTopLeft);
    fit(*name, what->box().x - 10 - left);
    const float below = top - name->size().h * 1.5f - 4, end = width - 65;
    const Node* caption = place(
        title, qvdisplay::newLabel2(I18N("目标"), gameSys::fontSize18, gameSys::darkColor), {left, below}, kByLeft);
    auto where = std::make_unique<Node>();
    addBeside(*where, rich("locate_info"));
    addBeside(*where, rich("my_locate"), 10);
    // Long ones begin earlier.
    const float from = std::max(left + caption->size().w + 10, std::min(left + 130, end - where->size().w));
    fit(*place(title, std::move(where), {from, below}, kByLeft), end - from);
    addArrival(title, march, {left, portrait.y + 5});
    place(title, std::make_unique<Sprite>("home/btn_nextpage.png"), {width - 40, kTitle / 2})
        ->setRotation(march.open ? 90 : 0);
}

void ClientWorldNotifyCtrl::addArrival(Node& title, const March& march, Vec2 from) {
    constexpr float kStretch = 1.5f;
    auto* bar = place(
        title,
        std::make_unique<Progress>(
            "world/jg_loading_0.png", "world/jg_loading_" + std::to_string(static_cast<int>(kind_)) + ".png"),
        {title.size().w / 2, from.y - 5}, kByBottom);
    bar->setScale(1, kStretch);
    const Rect clock = place(title, std::make_unique<Sprite>("home/icon_time.png"), from, kByBottomLeft)->box();
    const float least = clock.x + clock.w + 5 + bar->size().w / 2;  // a long one stands beside the clock
    bar->setPosition({std::max(least, bar->position().x), bar->position().y});
    auto* text = place(
        title, qvdisplay::newLabel2("", gameSys::fontSize18), bar->position() + Vec2{0, bar->size().h * kStretch / 2});
    everySecond(*bar, [bar, text, record = march.record, arrival = march.arrival] {
        const double whole = record["total_time"].num();
        bar->setPercent(percent(whole - arrival.left(), whole));
        text->setText(arrivalText(record["type"], arrival.left()));
    });
}

}  // namespace qv
