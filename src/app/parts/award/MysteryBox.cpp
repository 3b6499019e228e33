#include "app/parts/award/MysteryBox.h"

#include <utility>

#include "app/message/award/AwardParts.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/act.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"
#include "kit/text/TimeNode.h"

namespace qv {

namespace {

constexpr Size kPanel{820, 410};
constexpr float kMiddle = kPanel.w / 2;
constexpr Vec2 kBox{kMiddle, 245};

}  // namespace

MysteryBox::MysteryBox() : PopCtrl("PublicPopCtrl") {
    const Size view = Stage::get().view();
    panel_ = place(
        *this, qvdisplay::scale9BgCustom("home/bg_zk.png", {0, 0, 872, 92}, {0, 10, 872, 72}, kPanel),
        {view.w / 2, view.h / 2});
    Node* plate = place(*panel_, std::make_unique<Sprite>("home/ac_n_0.png"), {kMiddle, kPanel.h});
    place(*plate, std::make_unique<Sprite>("home/ac_n_7.png"), {plate->size().w / 2, plate->size().h / 2});
    guildbackBtn = panel_->add<qvButton>(
        Vec2{(kMiddle + plate->size().w / 2 + kPanel.w) / 2, kPanel.h},
        ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = [this] { closeSelf(); }});
    load();
}

void MysteryBox::load() {
    ask(serverApi::act_secret_box_info, {}, [this](const Value& data) { show(data); });
}

void MysteryBox::show(const Value& box) {
    if (content_) content_->remove();
    content_ = panel_->add<Node>();
    place(*content_, turningLight(360), kBox)->setScale(0.8f);
    const bool ready = box["finish_time"].num() <= 0;
    ready ? addPrize(box["list"]) : addClosedBox(box);
    if (box["times"].is(5))
        place(*content_, std::make_unique<Sprite>("home/fbk_0.png"), kBox + Vec2{-55, 45})->setScale(ready ? 1 : 0.5f);
    Node* frame = place(
        *content_,
        qvdisplay::scale9BgCustom("home/pa_btframe_1.png", {0, 0, 236, 44}, {80, 10, 76, 24}, {kPanel.w - 40, 44}),
        {kMiddle, 105});
    place(
        *frame, qvdisplay::newRichText({kPanel.w, 44}, box["info"].text(), {.size = gameSys::fontSize18}),
        {frame->size().w / 2, frame->size().h / 2});
    addButton(ready);
}

void MysteryBox::addPrize(const Value& prize) {
    place(*content_, std::make_unique<FaceButton>(prize), kBox);
    place(
        *content_, qvdisplay::createNicknameLabel(prize["sort"].integer(), prize["name"], gameSys::fontSize18),
        {kMiddle, 335});
}

void MysteryBox::addClosedBox(const Value& box) {
    place(*content_, std::make_unique<Sprite>("stage/box_3_1.png"), kBox);
    place(*content_, qvdisplay::newLabel2(I18N("当时间倒数完毕,可以开启此宝箱"), gameSys::fontSize18), {kMiddle, 335});
    auto* bar =
        place(*content_, std::make_unique<Progress>("home/load_num_0.png", "home/load_num_1.png"), {kMiddle, 155});
    bar->setScale(0.7f, 1);
    auto* clock = place(*content_, std::make_unique<TimeNode>(box["finish_time"], 5), {kMiddle, 155});
    const auto tick = [this, bar, clock, whole = box["wait_time"].num(),
                       left = Countdown(box["finish_time"].num())]() mutable {
        clock->updateLabelTime(left.left());
        bar->setPercent(percent(whole - left.left(), whole));
        if (left.ended()) load();
    };
    everySecond(*bar, tick);
}

void MysteryBox::addButton(bool ready) {
    const auto open = [this] {
        act(serverApi::act_get_secret_box, {}, [this](const Value& data) {
            if (data.present()) show(data);
        });
    };
    content_->add<qvButton>(
        Vec2{kMiddle, 50}, ButtonOptions{
                               .normalPath = ready ? "home/btn_bz_1.png" : "home/btn_bz_3.png",
                               .text = I18N(ready ? "领 取" : "确 定"),
                               .clickCallback = open});
}

}  // namespace qv
