#include "app/controller/pay/VipInfoCtrl.h"

#include <algorithm>

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/award.h"
#include "kit/Backs.h"
#include "kit/Beside.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kLeft{155, 430}, kRight{590, 430}, kHalf{285, 356};
constexpr float kEdge = 15, kRow = 60;
constexpr int kGrey = 1, kTaken = 3;

// Contents that may be higher than their place, hung from its upper edge.
Node& scrolling(Node& parent, const Rect& box, float height) {
    if (height <= box.h) {
        Node* plain = place<Node>(parent, {box.x, box.y + box.h - height}, kByBottomLeft);
        plain->setSize({box.w, height});
        return *plain;
    }
    auto* view = place<ScrollView>(parent, {box.x, box.y}, kByBottomLeft, Size{box.w, box.h});
    view->setInnerSize({box.w, height}, true);
    return view->inner();
}

}  // namespace

VipInfoCtrl::VipInfoCtrl() : PopCtrl("VipInfoCtrl") {
    const Window window = setBackGroundType(2, {.title = I18N("VIP特权")});
    window.window->setPosition({size().w / 2 - 20, size().h / 2});
    board_ = window.content;
    ask(serverApi::award_vip_award_list, {}, [this](const Value& data) { createView(data); });
}

void VipInfoCtrl::createView(const Value& data) {
    addHeader(data["info"]);
    Node* left = place(*board_, qvdisplay::createScale9Back2(kLeft), {kEdge, kEdge}, kByBottomLeft);
    list_ = left->add<List>(
        kLeft, Rows{.height = kRow, .fill = [this](Node& cell, std::size_t row) { fillLevel(cell, row); }});
    right_ = place<Node>(*board_, {board_->size().w - kEdge, kEdge}, kByBottomRight);
    right_->setSize(kRight);
    updateLeftTableView(data);
    select(rowOf(data["vip"]));
    list_->scrollTo(selected_ - std::min<std::size_t>(selected_, 2));  // with those before it
    createRightContent(data);
}

void VipInfoCtrl::addHeader(const Value& pieces) {
    constexpr int kPicture = 1;
    auto line = std::make_unique<Node>();
    for (const Value& piece : pieces.rows()) {
        const Value content = piece["content"];
        if (piece["type"].is(kPicture))
            addBeside(*line, std::make_unique<Sprite>("icon/" + content.text()), 8);
        else
            addBeside(*line, qvdisplay::newLabel2(content, fontSize18, yellowColor), 8);
    }
    fit(*place(*board_, std::move(line), {kEdge + 5, board_->size().h - 28}, kByLeft),
        board_->size().w - 2 * kEdge - 10);
}

// The levels ---------------------------------------------------------------------------------------------------------

void VipInfoCtrl::updateLeftTableView(const Value& data) {
    menu_ = data["menu"];
    list_->refresh(menu_.size());
}

void VipInfoCtrl::fillLevel(Node& cell, std::size_t row) {
    const Value level = menu_.at(row);
    auto* button = cell.add<qvButton>(
        Vec2{kLeft.w / 2, kRow / 2}, ButtonOptions{
                                         .normalPath = "home/btn_bbl_0.png",
                                         .selectPath = "home/btn_bbl_1.png",
                                         .text = I18N("VIP%d奖励", level["vid"].integer()),
                                         .fontsize = fontSize20,
                                         .swallowTouches = false,
                                         .boxNode = list_,
                                         .clickCallback = [this, row] { choose(row); }});
    button->showRedDot(level["remind"].integer(), {.offset = {-10, -8}});
    button->setSelected(row == selected_);
}

std::size_t VipInfoCtrl::rowOf(const Value& level) const {
    for (std::size_t row = 0; row < menu_.size(); ++row)
        if (menu_.at(row)["vid"].sameText(level)) return row;
    return 0;
}

void VipInfoCtrl::select(std::size_t row) {
    selected_ = row;
    list_->refresh();
}

void VipInfoCtrl::choose(std::size_t row) {
    select(row);
    ask(
        serverApi::award_vip_award_list, {{"vip", menu_.at(row)["vid"].num()}},
        [this](const Value& data) { createRightContent(data); },
        [this, row] {
            if (selected_ == row) select(shown_);  // the chosen level cannot be touched again
        });
}

// The chosen one -----------------------------------------------------------------------------------------------------

void VipInfoCtrl::createRightContent(const Value& data) {
    if (rowOf(data["vip"]) != selected_) return;  // another one has been chosen meanwhile
    shown_ = selected_;
    if (content_) content_->remove();
    content_ = right_->add<Node>();
    content_->setSize(kRight);
    const Value level = data["list"];
    const Vec2 heading{kRight.w / 2, kRight.h - 32};
    place<Sprite>(*content_, heading, kByMiddle, "home/pa_btframe_1.png")->setSize({kRight.w - 40, 54});
    auto line = std::make_unique<Node>();
    addBeside(*line, std::make_unique<Sprite>("home/text_vip_0.png"), 0);
    addBeside(*line, qvdisplay::newLabelAtals(data["vip"], "icon/numvip_0.png", {48, 44}), 4);
    addBeside(*line, std::make_unique<Sprite>("home/text_vip_jl.png"), 8);
    place(*content_, std::move(line), heading);

    const auto addHalf = [&](float left, const std::string& title) -> Node& {
        Node* half = place(*content_, qvdisplay::createScale9Back2(kHalf), {left, 0}, kByBottomLeft);
        place(*half, qvdisplay::newLabel2(title, fontSize20, yellowColor), {kHalf.w / 2, kHalf.h - 20});
        return *half;
    };
    addPrivileges(addHalf(0, I18N("VIP特权")), level["text"]);
    addAwards(addHalf(kRight.w - kHalf.w, I18N("获得奖励")), level);
}

void VipInfoCtrl::addPrivileges(Node& half, const Value& lines) {
    constexpr float kWidth = kHalf.w - 36, kStep = 25, kHeight = 11 * kStep;
    const auto count = static_cast<float>(lines.size());
    Node& room = scrolling(half, {18, kHalf.h - 42 - kHeight, kWidth, kHeight}, kStep * count);
    float y = kStep * (count - 0.5f);
    for (const Value& line : lines.rows()) {
        fit(*place(room, qvdisplay::newLabel2(line, fontSize18, darkColor), {0, y}, kByLeft), kWidth);
        y -= kStep;
    }
}

void VipInfoCtrl::addAwards(Node& half, const Value& level) {
    constexpr float kFirst = 39, kAcross = 69, kDown = 75, kShown = 160;
    constexpr std::size_t kInRow = 4;
    const Value awards = level["award"], status = level["btn_status"];
    const float height = kDown * static_cast<float>((awards.size() + kInRow - 1) / kInRow);
    Node& room = scrolling(half, {0, kHalf.h - 42 - kShown, kHalf.w, kShown}, height);
    for (std::size_t i = 0; i < awards.size(); ++i) {
        const Value award = awards.at(i);
        const Vec2 at{
            kFirst + kAcross * static_cast<float>(i % kInRow), height - 32 - kDown * static_cast<float>(i / kInRow)};
        auto face = std::make_unique<FaceButton>(award, FaceOptions{.boxNode = &half});
        face->setScale(60 / std::max(face->size().w, 1.0f));
        place(room, std::move(face), at);
        if (status.is(kTaken)) {
            auto* stamp = place<Sprite>(room, at, kByMiddle, "home/ac_get_1.png");
            stamp->setScale(60 / std::max(stamp->size().w, 1.0f));
        }
        auto* name = place(
            room, qvdisplay::createNicknameLabel(award["sort"].integer(), award["name"], fontSize12), at - Vec2{0, 37});
        fit(*name, kAcross - 2);
    }
    if (status.is(kTaken)) return;
    half.add<qvButton>(
            Vec2{kHalf.w / 2, 38},
            ButtonOptions{.text = I18N("领 取"), .clickCallback = [this, level] { claim(level); }})
        ->setDarkEnabled(status.is(kGrey));
}

void VipInfoCtrl::claim(const Value& level) {
    const auto claimed = [this, row = selected_](const Value& data) {
        updateLeftTableView(data);
        if (selected_ == row && data["vip"].present()) select(rowOf(data["vip"]));  // perhaps the next one
        createRightContent(data);
    };
    act(serverApi::award_get_award_vip, {{"id", level["id"]}}, claimed);
}

}  // namespace qv
