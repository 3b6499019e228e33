#include "app/controller/world/recruit/MiddleArmyQueue.h"

#include <algorithm>

#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/world.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {
constexpr float kRow = 130;
constexpr double kRefresh = 3600;  // what the bar holds
}  // namespace

MiddleArmyQueue::MiddleArmyQueue() : PopCtrl("MiddleArmyQueue") {
    const Window window = setBackGroundType(2, {.title = I18N("中立招募")});
    const Size room = window.content->size();
    list_ = window.content->add<List>(
        Size{room.w - 20, room.h - 20}, Rows{
                                            .height = kRow,
                                            .fill = [this](Node& cell, std::size_t row) { fill(cell, listData_[row]); },
                                            .stripes = Stripes::FirstRow});
    list_->setPosition({10, 10});
    scope().on(eventSys::WORLD_RECRUIT, [this](const Value&) { load(); });
    everySecond(*list_, [this] { tick(); });
    load();
}

void MiddleArmyQueue::load() {
    ask(serverApi::world_world_recruit_list_panel, {}, [this](const Value& data) { upDateTableView(data); });
}

void MiddleArmyQueue::upDateTableView(const Value& data) {
    listData_.clear();
    for (const Value& army : data["list"].rows()) {
        const double next = army["next_time"].num();
        listData_.push_back({army, next > 0 ? Countdown(next - army["now_time"].num()) : Countdown()});
    }
    list_->refresh(listData_.size());
}

// New soldiers have come somewhere: the server knows how many.
void MiddleArmyQueue::tick() {
    if (std::ranges::count_if(listData_, [](Army& army) { return army.next.ended(); }) > 0) load();
}

void MiddleArmyQueue::fill(Node& cell, const Army& army) {
    constexpr float kFace = 60;
    auto* face = place<FaceButton>(
        cell, {kFace, kRow / 2 + 12}, kByMiddle, army.record, FaceOptions{.noTips = true, .touchStatus = false});
    face->setScale(0.85f);
    place(cell, qvdisplay::newLabel2(I18N("驻扎中"), fontSize16, greenColor), {kFace, 16});
    addTexts(cell, army);
    for (const Button button : {kDetails, kRecruit, kRecall}) addButton(cell, button, army.record);
}

void MiddleArmyQueue::addTexts(Node& cell, const Army& army) {
    constexpr float kLeft = 120, kColumn = 225, kUpper = kRow - 28, kLine = 32, kBar = 24;
    const Value lines = army.record["content"];
    for (std::size_t i = 0; i < std::min<std::size_t>(4, lines.size()); ++i) {
        const Value line = lines.at(i);
        const Vec2 at{kLeft + kColumn * static_cast<float>(i % 2), kUpper - kLine * static_cast<float>(i / 2)};
        const Node* title = place(cell, qvdisplay::newLabel2(line["title"], fontSize18, darkColor), at, kByLeft);
        place(
            cell, qvdisplay::newRichText({180, 0}, line["content"].text(), {.size = fontSize18}),
            at + Vec2{title->size().w + 8, 0}, kByLeft);
    }
    const Node* title =
        place(cell, qvdisplay::newLabel2(I18N("招募刷新时间"), fontSize18, darkColor), {kLeft, kBar}, kByLeft);
    auto* bar = place<Progress>(
        cell, {kLeft + title->size().w + 12, kBar}, kByLeft, "home/load_exp_0.png", "home/load_exp_3.png");
    if (army.record["next_time"].num() <= 0) return;
    auto* time = place(*bar, qvdisplay::newLabel2("", fontSize14), {bar->size().w / 2, bar->size().h / 2});
    everySecond(*bar, [bar, time, next = army.next] {
        bar->setPercent(percent(kRefresh - next.left(), kRefresh));
        time->setText(qvdisplay::formatTime(next.left()));
    });
}

void MiddleArmyQueue::addButton(Node& cell, Button which, const Value& army) {
    const Value event = worldSys::get().events[army["btn" + std::to_string(which)].text()];
    if (!event.present()) return;
    const float right = cell.size().w;
    const Vec2 places[] = {{right - 160, kRow / 2}, {right - 75, kRow / 2 + 27}, {right - 75, kRow / 2 - 27}};
    const auto press = [this, which, event, army] {
        if (!event["action"].is(1) || event["url"].text().empty()) return;
        Value parm = parmOf(event);
        parm.merge({{"queue_id", army["queue_id"]}, {"id", army["id"]}});
        const std::string url = event["url"].text();
        if (which == kRecall) {
            act(url, parm, [this](const Value&) { load(); });
        } else {
            askToShow(*this, url, parm, [which](const Value& data) {
                pushScreen(which == kDetails ? "UserCenterCtrl" : "RecruitMiddleArmy", data);
            });
        }
    };
    auto* button = cell.add<qvButton>(
        places[which - 1], ButtonOptions{
                               .normalPath = which == kDetails ? "home/btn_info.png" : "",
                               .look = which == kRecruit ? Look::Main : Look::Quiet,
                               .text = which == kDetails ? "" : event["title"].text(),
                               .swallowTouches = false,
                               .boxNode = list_,
                               .clickCallback = press});
    button->setName(army["queue_id"].text());  // who presses on when it is called back does not mean the next one
}

}  // namespace qv
