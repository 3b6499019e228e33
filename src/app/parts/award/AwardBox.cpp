#include "app/parts/award/AwardBox.h"

#include <algorithm>

#include "app/message/award/AwardParts.h"
#include "app/message/qvAlertManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/award.h"
#include "constant/serverApi/main.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Beside.h"
#include "kit/Place.h"
#include "kit/face/FaceStrip.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

enum Claim { kTooEarly, kReady, kTaken };  // `button_status` of the data

struct Claiming {
    std::string_view path;
    Value parm;
    std::string tooEarly;  // what a press says until it is ready
};

// The button that takes the award, or the word that this has been done.
void addClaim(PopCtrl& screen, Node& parent, Vec2 middle, const PublicPop& pop, const Claiming& claiming) {
    const Value status = pop.data["button_status"];
    if (status.is(kTaken)) {
        Node* mark = place(parent, std::make_unique<Sprite>("home/checked.png"), middle - Vec2{35, 0});
        place(
            parent, qvdisplay::newLabel2(I18N("已领取"), gameSys::fontSize18),
            middle + Vec2{mark->size().w / 2 - 30, 0}, kByLeft);
        return;
    }
    const auto press = [&screen, status, claiming, claimed = pop.claimed] {
        if (!status.is(kReady)) return gqvAlertManager().createAlertView1(claiming.tooEarly);
        // The scene asks: whoever opened the box hears of it also when the window is gone by then.
        gqvHttpRequestManager().send(
            0, claiming.path, claiming.parm, [box = Weak<PopCtrl>(&screen), claimed](const Value& reply) {
                if (!claimed) return;
                if (box) box.get()->closeSelf();
                claimed(reply["data"].present() ? reply["data"] : Value::record());
            });
    };
    parent.add<qvButton>(middle, ButtonOptions{.text = I18N("领 取"), .clickCallback = press})
        ->setDarkEnabled(status.is(kTooEarly));
}

std::unique_ptr<Node> caption(const std::string& text) { return qvdisplay::newLabel2(text, gameSys::fontSize24); }

// The star and its number stand in the gap that the text leaves for them.
std::unique_ptr<Node> createStarCaption(const std::string& stars) {
    const std::string text = I18N("达到        可领取");
    const std::size_t gap = std::min(text.find("  "), text.size()), behind = text.find_first_not_of(' ', gap);
    auto row = std::make_unique<Node>();
    addBeside(*row, caption(text.substr(0, gap)));
    addBeside(*row, std::make_unique<Sprite>("home/star_1.png"), 4);
    addBeside(*row, caption(stars), 4);
    if (behind != std::string::npos) addBeside(*row, caption(text.substr(behind)), 4);
    return row;
}

constexpr Size kWindow{500, 335};

}  // namespace

AwardBox::AwardBox(PublicPop pop) : PopCtrl("PublicPopCtrl", {.size = kWindow}) {
    Node& board = *setBackGroundType(2, {.title = pop.title}).content;
    const Value awards = pop.data["award_list"];
    Node* back = place(board, qvdisplay::createScale9Back2({455, 160}), {kWindow.w / 2, kWindow.h - 25}, kByTop);
    place(
        *back,
        std::make_unique<FaceStrip>(
            Size{445, 130}, awards,
            FaceStripOptions{.width = awards.size() > 4 ? 105.f : 113.f, .face = {.noTips = true}}),
        {back->size().w / 2, back->size().h / 2});

    constexpr Vec2 kCaption{kWindow.w / 2, 115}, kClaim{kWindow.w / 2, 50};
    if (pop.type == "TaskCtrl") {
        place(board, caption("活跃达到" + pop.data["box_point"].text() + "可领取"), kCaption);
        addClaim(*this, board, kClaim, pop, {serverApi::main_task_point_award, Value{{"box_id", pop.id}}, "不可领取"});
        return;
    }
    const std::string stars = pop.data["star"].text();
    place(board, createStarCaption(stars), kCaption);
    addClaim(
        *this, board, kClaim, pop,
        {serverApi::award_get_star_award, Value{{"aid", pop.aid}, {"id", pop.id}}, "达到" + stars + "星可领取"});
}

StageAward::StageAward(PublicPop pop) : PopCtrl("PublicPopCtrl") {
    const Size view = Stage::get().view();
    const Vec2 middle{view.w / 2, view.h / 2};
    add<qvButton>(middle, ButtonOptions{.size = view, .isScale = false, .silent = true, .clickCallback = [this] {
                                            closeSelf();
                                        }});
    Node* band = add<Node>();
    band->setSize({view.w, 350});
    band->setAnchor(kByMiddle);
    band->setPosition(middle);
    place(*band, turningLight(360), {middle.x, 175});
    place(*band, hemmedBand(), {middle.x, 175});
    constexpr float kTitle = 330;  // stands on the hem of the back
    const Node* title = place(*band, std::make_unique<Sprite>("home/word_fb.png"), {middle.x, kTitle});
    for (const float side : {-1.f, 1.f}) {
        auto wing = std::make_unique<Sprite>("home/bg_zb_cb.png");
        wing->setFlip(side < 0, false);
        place(*band, std::move(wing), {middle.x + side * title->size().w / 2, kTitle}, side < 0 ? kByRight : kByLeft);
    }
    place(
        *band,
        std::make_unique<FaceStrip>(
            Size{view.w - 40, 130}, pop.data["award_list"], FaceStripOptions{.width = 110, .swallows = false}),
        {middle.x, 198});
    constexpr float kFoot = 108;
    place(
        *band, qvdisplay::newLabel2(I18N("通关可领取"), gameSys::fontSize18, gameSys::darkColor),
        {middle.x - 14, kFoot}, kByRight);
    addClaim(
        *this, *band, {middle.x + 58, kFoot}, pop,
        {serverApi::award_get_copy_award_once, Value{{"id", pop.id}}, "不可领取"});
}

}  // namespace qv
