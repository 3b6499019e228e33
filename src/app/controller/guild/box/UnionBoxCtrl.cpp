#include "app/controller/guild/box/UnionBoxCtrl.h"

#include "app/message/award/AwardParts.h"
#include "app/navigation/Screens.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{820, 500}, kLeft{410, 474}, kRight{372, 474};
constexpr Vec2 kBox{kLeft.w / 2, 300};

}  // namespace

UnionBoxCtrl::UnionBoxCtrl() : PopCtrl("UnionBoxCtrl", {.size = kWindow}) {
    window_ = setBackGroundType(2, {.title = I18N("公会礼包")}).content;
    scope().on(eventSys::PROPSLIST_USED, [this](const Value& reply) {
        const Value status = reply["data"]["status"];
        if (status.is(0) || status.is(1)) requestData(status.is(1));
    });
    requestData(false);
}

void UnionBoxCtrl::requestData(bool finished) {
    const auto use = [this](const Value& data) { createView(data); };
    finished ? act(serverApi::guild_guild_send_box_award, {}, use)
             : ask(serverApi::guild_guild_box_award_pannel, {}, use);
}

void UnionBoxCtrl::createView(const Value& panel) {
    if (content_) content_->remove();
    content_ = window_->add<Node>();
    createLeftView(panel);
    createRightView(panel);
}

void UnionBoxCtrl::createLeftView(const Value& panel) {
    Node* board = place(*content_, qvdisplay::createScale9Back2(kLeft), {13, kWindow.h / 2}, kByLeft);
    const Value box = panel["box_info"];
    place(*board, turningLight(360), kBox)->setScale(0.6f);
    if (box["show_big"].is(1)) {
        place<Sprite>(*board, kBox, kByMiddle, "stage/gbox_" + box["ico"].text() + ".png")->setScale(0.95f);
    } else {
        place<FaceButton>(*board, kBox, kByMiddle, box)->setNumVisibleMethod(false);
    }
    place(*board, qvdisplay::newLabel2(box["name"], fontSize24, yellowColor2), {kLeft.w / 2, kLeft.h - 30});
    place(*board, qvdisplay::newLabel2("LV " + panel["level"].text("0"), fontSize22), {kLeft.w / 2, 204});
    addTime(*board, panel);
    Node* words = place(*board, qvdisplay::createScale9Back4({kLeft.w - 30, 84}), {kLeft.w / 2, 14}, kByBottom);
    place(
        *words, qvdisplay::newRichText({kLeft.w - 60, 76}, panel["info_1"], {.size = fontSize18, .color = darkColor}),
        {words->size().w / 2, 42});
}

void UnionBoxCtrl::addTime(Node& board, const Value& panel) {
    constexpr float kLine = 164;
    auto* bar = place<Progress>(board, {30, kLine}, kByLeft, "home/load_num_0.png", "home/load_num_1.png");
    bar->setScale(250 / bar->size().w, 1);
    auto* time = place(board, qvdisplay::newLabel2("", fontSize18), {155, kLine - 30});
    board.add<qvButton>(
        Vec2{kLeft.w - 70, kLine - 10},
        ButtonOptions{
            .look = Look::Go, .text = I18N("加 速"), .fontsize = fontSize20, .clickCallback = [this] { speedUp(); }});
    const double whole = panel["wait_time"].num();
    const double left = panel["finish_time"].num();  // zero is shown for a second
    everySecond(*bar, [this, bar, time, whole, end = Countdown(left), due = Countdown(left + 1)]() mutable {
        time->setText(qvdisplay::formatTime(end.left()));
        bar->setPercent(percent(whole - end.left(), whole));
        if (due.ended()) requestData(true);
    });
}

void UnionBoxCtrl::createRightView(const Value& panel) {
    Node* board = place(*content_, qvdisplay::createScale9Back2(kRight), {kWindow.w - 13, kWindow.h / 2}, kByRight);
    place(*board, qvdisplay::newLabel2(I18N("礼包纪录"), fontSize22, darkColor), {kRight.w / 2, kRight.h - 26});
    const float width = kRight.w - 30;
    Column column(width);
    const Value records = panel["list"].size() > 0 ? panel["list"] : Value::list({panel["info_2"]});
    for (const Value& record : records.rows())
        column.add(qvdisplay::newRichText({width, 0}, record, {.size = fontSize18}), AlignX::Left, 10);
    auto* view = place<ScrollView>(*board, {15, 10}, kByBottomLeft, Size{width, kRight.h - 64});
    auto rows = column.finish();
    const Size size = rows->size();
    view->inner().adopt(std::move(rows));
    view->setInnerSize(size, true);
}

void UnionBoxCtrl::speedUp() {
    askToShow(*this, serverApi::guild_guild_box_award_upspeed_pannel, {}, [](const Value& data) {
        if (data["shop_data"].present()) pushScreen("UnionBoxSpeedCtrl", data);
    });
}

}  // namespace qv
