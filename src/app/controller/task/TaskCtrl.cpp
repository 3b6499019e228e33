#include "app/controller/task/TaskCtrl.h"

#include <algorithm>

#include "app/controller/task/TaskCell.h"
#include "app/controller/task/TaskJumps.h"
#include "app/message/tips/TipParts.h"
#include "app/parts/RedDots.h"
#include "app/parts/award/PublicPopCtrl.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/main.h"
#include "engine/Frames.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/qvTab.h"
#include "kit/text/Labels.h"

namespace qv {

using tips::text;

namespace {

enum BoxStatus { kClosed, kFull, kEmptied };

std::string boxPicture(std::size_t number, const Value& status) {
    constexpr int kPictures[] = {1, 1, 2, 3, 4};
    const int picture = kPictures[std::min(number, std::size(kPictures) - 1)];
    return "stage/box_" + std::to_string(picture) + (status.is(kEmptied) ? "_2.png" : "_1.png");
}

}  // namespace

TaskCtrl::TaskCtrl() : TabPopup("TaskCtrl") {
    const Window window = setTabs({I18N("每日必做")}, {.title = I18N("任 务")});
    board_ = window.content;
    bindRedDots(scope(), {{window.tabs->getButtonArray().front(), gameSys::kREDDOT_TASK_DAY, {.offset = {-5, -5}}}});
}

void TaskCtrl::onTab(int tab, bool) {
    if (content_) content_->remove();
    content_ = nullptr;
    ask(serverApi::main_task_list, Value{{"cate_id", tab}}, [this](const Value& data) { show(data); });
}

void TaskCtrl::show(const Value& data) {
    if (content_) content_->remove();
    content_ = board_->add<Node>();
    content_->setSize(board_->size());
    boxes_.clear();
    place(*content_, text(I18N("活跃度奖励将于0点重置"), gameSys::yellowColor), {0, board_->size().h + 20}, kByLeft);
    addTasks(data["task_list"]);
    addActivityBar(data);
}

void TaskCtrl::addTasks(const Value& tasks) {
    constexpr float kHeight = 370;
    const Size size = content_->size();
    Node* back =
        place(*content_, qvdisplay::createScale9Back2({size.w - 20, kHeight}), {size.w / 2, size.h - 10}, kByTop);
    const auto fill = [this, tasks](Node& cell, std::size_t row) {
        fillTaskCell(cell, tasks.at(row), [this](const Value& button) { press(button); });
    };
    const Size inside{back->size().w + gameSys::offset, kHeight + gameSys::offset};
    place(
        *back, std::make_unique<List>(inside, Rows{.height = kTaskCellHeight, .fill = fill}),
        {back->size().w / 2, kHeight / 2})
        ->show(tasks.size());
}

void TaskCtrl::addActivityBar(const Value& data) {
    constexpr float kHeight = 117, kStretch = 1.4f, kMiddle = kHeight / 2, kWords = 14;
    const float width = content_->size().w;
    Node* back = place(
        *content_,
        qvdisplay::scale9BgCustom("home/ac_rw_hy_bg.png", {0, 0, 713, 125}, {110, 21, 493, 83}, {width, kHeight}),
        {width / 2, 0}, kByBottom);
    const double points = data["task_point"].num(), most = data["max_point"].num();
    auto* bar = place(
        *back, std::make_unique<Progress>("home/load_num_2.png", "home/load_num_3.png", percent(points, most)),
        {back->size().w / 2, kMiddle});
    bar->setScale(kStretch, 1);
    const float length = bar->size().w * kStretch, start = back->size().w / 2 - length / 2;

    Node* icon = place(*back, std::make_unique<Sprite>("home/ac_rw_hy.png"), {start, kMiddle});
    place(*icon, text(data["task_point"].text("0"), gameSys::yellowColor), {icon->size().w / 2, icon->size().h / 2});
    place(*back, text(I18N("今日活跃值")), {start, kWords});

    const Value boxes = data["box_list"];
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        const double share = most > 0 ? boxes.at(i)["point"].num() / most
                                      : static_cast<double>(i + 1) / static_cast<double>(boxes.size());
        const float x = start + length * static_cast<float>(share);
        addBox(*back, boxes.at(i), i, {x, kMiddle + 5});
        place(*back, text(I18N("活跃") + boxes.at(i)["point"].text()), {x, kWords});
    }
    showBoxes(boxes);
}

void TaskCtrl::addBox(Node& bar, const Value& record, std::size_t number, Vec2 middle) {
    Node* shine = place(bar, std::make_unique<Sprite>(), middle);  // behind the box
    shine->run(forever(playFrames("animation/starAward/baoxiang1_ani.plist")));
    auto* button = bar.add<qvButton>(
        middle, ButtonOptions{
                    .normalPath = boxPicture(number, record["status"]),
                    .scale = 0.6f,
                    .clickCallback = [this, id = record["box_id"]] { openBox(id); }});
    boxes_.push_back({record["box_id"], button, shine});
}

void TaskCtrl::openBox(const Value& id) {
    askToShow(*this, serverApi::main_task_point_box, Value{{"box_id", id}}, [this, id](const Value& award) {
        pushPublicPop(
            {.type = "TaskCtrl",
             .data = award,
             .id = id,
             .title = I18N("任务奖励"),
             .claimed = scope().wrap([this](const Value& data) { showBoxes(data["box_list"]); })});
    });
}

void TaskCtrl::showBoxes(const Value& records) {
    for (std::size_t i = 0; i < std::min(boxes_.size(), records.size()); ++i) {
        const Value status = records.at(i)["status"];
        if (!records.at(i)["box_id"].sameText(boxes_[i].id)) continue;
        boxes_[i].button->setNormalTexture(boxPicture(i, status));
        boxes_[i].shine->setVisible(status.is(kFull));
    }
}

void TaskCtrl::press(const Value& button) {
    constexpr int kRequest = 1, kJump = 2;
    const Value url = button["url"];
    if (!url.present()) return;
    if (button["action"].is(kRequest)) {
        act(url.text(), button["parm"]);
    } else if (button["action"].is(kJump) && !refuseTask(url)) {
        closeSelf();
        goToTask(url);
    }
}

}  // namespace qv
