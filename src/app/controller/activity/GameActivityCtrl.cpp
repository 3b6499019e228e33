#include "app/controller/activity/GameActivityCtrl.h"

#include <utility>

#include "app/controller/activity/CardOffers.h"
#include "app/controller/activity/GrowthFund.h"
#include "app/controller/activity/LevelAwards.h"
#include "app/controller/activity/LoginWeek.h"
#include "app/message/award/AwardParts.h"
#include "app/parts/RedDots.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kLeft{146, 500}, kRight{530, 480};
constexpr float kRow = 125, kEdge = 10;

enum Activity { kLevels = 1, kFund, kOffers, kHeaderOnly, kWeek };

const char* titleOf(int aid) {
    switch (aid) {
        case kLevels:
            return "home/ac_n_3.png";
        case kFund:
            return "home/ac_n_4.png";
        case kOffers:
            return "home/ac_n_1.png";
        case kHeaderOnly:
            return "home/ac_n_6.png";
        case kWeek:
            return "home/ac_n_2.png";
        default:
            return nullptr;
    }
}

}  // namespace

GameActivityCtrl::GameActivityCtrl() : PopCtrl("GameActivityCtrl", {.size = {710, 500}}) {
    Node& board = *setBackGroundType(2, {.title = I18N("活 动")}).content;
    const float middle = board.size().h / 2;
    Node* left = place(board, qvdisplay::createScale9Back2(kLeft), {kEdge, middle}, kByLeft);
    list_ = left->add<List>(
        kLeft, Rows{.height = kRow, .fill = [this](Node& cell, std::size_t row) { fillActivity(cell, row); }});
    right_ = place<Node>(board, {board.size().w - kEdge, middle}, kByRight);
    right_->setSize(kRight);
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { list_->refresh(); });
    requestActivityListData();
}

// The activities -----------------------------------------------------------------------------------------------------

void GameActivityCtrl::requestActivityListData() {
    ask(serverApi::normal_activity_list, {}, [this](const Value& data) {
        listData_ = data["act_list"];
        list_->refresh(listData_.size());
        if (listData_.size() > 0) choose(0);
    });
}

void GameActivityCtrl::fillActivity(Node& cell, std::size_t row) {
    const Value activity = listData_.at(row);
    const Vec2 middle{kLeft.w / 2, kRow / 2};
    if (row == selected_) place<Sprite>(cell, middle, kByMiddle, "home/bg_chose.png")->setScale(1.1f);
    auto* button = cell.add<qvButton>(
        middle, ButtonOptions{
                    .normalPath = "home/ac_btn_bg.png",
                    .swallowTouches = false,
                    .boxNode = list_,
                    .isScale = false,
                    .clickCallback = [this, row] { choose(row); }});
    const float width = button->size().w, height = button->size().h;
    place<Sprite>(*button, {width / 2, height / 2 + 12}, kByMiddle, "home/ac_btn_" + activity["ico"].text() + ".png");
    auto* name = place(*button, qvdisplay::newLabel2(activity["name"], gameSys::fontSize18), {width / 2, 16});
    fit(*name, width - 8);
    button->showRedDot(remindCount(activity["remind_key"].text()), {.offset = {-14, -14}});
}

void GameActivityCtrl::choose(std::size_t row) {
    selected_ = row;
    list_->refresh();
    const Value activity = listData_.at(row);
    if (!activity["aid"].sameText(curRequestAid_)) requestActivityContent(activity);
}

void GameActivityCtrl::requestActivityContent(const Value& activity) {
    if (content_) std::exchange(content_, nullptr)->remove();
    const Value aid = curRequestAid_ = activity["aid"];
    if (!aid.present() || !activity["url"].present()) return;
    ask(
        activity["url"].text(), {},
        [this, activity, aid](const Value& data) {
            if (curRequestAid_.sameText(aid)) showContent(activity, data);
        },
        [this, aid] {
            if (curRequestAid_.sameText(aid)) curRequestAid_ = {};  // another touch asks again
        });
}

// What the chosen one offers -----------------------------------------------------------------------------------------

void GameActivityCtrl::showContent(const Value& activity, const Value& data) {
    if (content_) content_->remove();
    content_ = right_->add<Node>();
    content_->setSize(kRight);
    const int aid = activity["aid"].integer();
    addHeader(aid);
    if (aid == kLevels) content_->add<LevelAwards>(*this, data);
    if (aid == kFund) content_->add<GrowthFund>(*this, data);
    if (aid == kOffers) content_->add<CardOffers>(*this, data, activity["url"].text());
    if (aid == kWeek) content_->add<LoginWeek>(*this, data);
}

void GameActivityCtrl::addHeader(int aid) {
    constexpr Size kBand{kRight.w, 130};
    constexpr Vec2 kPlate{kBand.w / 2, kBand.h - 48};
    Node* band = place<Clip>(*content_, {0, kRight.h}, kByTopLeft, kBand);
    place(*band, turningLight(360), kPlate)->setScale(0.8f);
    place<Sprite>(*band, kPlate, kByMiddle, "home/ac_n_0.png");
    if (const char* title = titleOf(aid)) place<Sprite>(*band, kPlate, kByMiddle, title);
}

}  // namespace qv
