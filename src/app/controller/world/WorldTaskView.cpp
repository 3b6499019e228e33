#include "app/controller/world/WorldTaskView.h"

#include "app/guide/qvGuideManager.h"
#include "app/navigation/ServerAction.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {
constexpr float kHeight = 32, kRoom = 140, kButton = 112;  // room: beside the title
}

WorldTaskView::WorldTaskView() {
    setAnchor({0, 0.5f});
    onTouch({.began = [this](const Touch& touch) { return !children().empty() && screenBox().contains(touch.at); }});
    scope().on(eventSys::WORLD_TASK, [this](const Value&) { createTaskView(); });
    createTaskView();
}

void WorldTaskView::createTaskView() {
    removeChildren();
    btn_ = nullptr;
    if (pointer_) pointer_.get()->remove();
    const Value task = WORLD_TASK;
    if (task["no_show"].is(1) || !task["title"].present()) return;
    auto title = qvdisplay::newRichText({}, task["title"].text(), {.size = gameSys::fontSize18});
    const bool sign = task["btn_type"].num(1) == 1;
    setSize({title->size().w + kRoom, kHeight});
    place<Scale9>(
        *this, {size().w / 2, kHeight / 2}, kByMiddle, "world/xj_load_0.png", Rect{}, Rect{23, 14, 4, 4}, size());
    btn_ = add<qvButton>(
        Vec2{kButton / 2, kHeight / 2}, ButtonOptions{
                                            .normalPath = sign ? "home/ico_tj.png" : "home/btn_info_up1.png",
                                            .scale = sign ? 0.8f : 0.85f,
                                            .text = sign ? "" : task["btn"]["name"].text(),
                                            .fontsize = gameSys::fontSize18,
                                            .touchStatus = !sign,
                                            .clickCallback = [task] {
                                                const auto done = [](const Value&) {
                                                    Loop::get().events.dispatch(eventSys::HOMEMAP_GUIDE_UPDATE);
                                                };
                                                executeAction(task["btn"], {.ok = done});
                                            }});
    place(*this, std::move(title), {(kButton + size().w) / 2, kHeight / 2});
    if (task["status"].is(1)) {
        auto* light = place<Sprite>(*btn_, {btn_->size().w / 2, btn_->size().h / 2}, kByMiddle);
        light->run(forever(playFrames("animation/home/task_award_ani.plist")));
    }
    pointAtButton(task);
}

// Once for every change of the task.
void WorldTaskView::pointAtButton(const Value& task) {
    const Value changed = task["showGuide"];
    if (changed.present() && !changed.isFalse() && (task["task_guide"].is(1) || task["task_award"].is(1)))
        pointer_ = gqvGuideManager().createCoverByRect({.button = btn_, .force = task["force"].is(1)});
    tables::worldTaskPointedAt();
}

}  // namespace qv
