#include "app/controller/guild/war/WarInfoCell.h"

#include <algorithm>

#include "app/world/PlaceParts.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kDuel = 172, kRally = 313, kBetween = 10, kHead = 40;
enum Record { kIsDuel = 1, kIsRally = 2 };

bool attacks(const Value& record) { return record["attack_type"].integer(1) != 2; }
std::string backOf(const Value& war) { return attacks(war) ? "home/gh_bg_m_1.png" : "home/gh_bg_m_2.png"; }
std::string headOf(const Value& war) { return attacks(war) ? "home/tit_gh_s_2.png" : "home/tit_gh_s_1.png"; }
std::string badgeOf(const Value& side) { return attacks(side) ? "home/gh_ico_bz_2.png" : "home/gh_ico_bz_1.png"; }

std::unique_ptr<Node> rich(const std::string& words) { return qvdisplay::newRichText({}, words, {.size = fontSize18}); }

}  // namespace

float WarInfoCell::heightOf(const Value& war) { return war["record_type"].is(kIsDuel) ? kDuel : kRally; }

WarInfoCell::WarInfoCell(float width, const Value& war, WarInfoActions actions)
    : war_(war), actions_(std::move(actions)), content_(add<Node>()) {
    setSize({width, heightOf(war)});
    content_->setSize({width, size().h - kBetween});
    const bool isRally = war["record_type"].is(kIsRally);
    if (!isRally && !war["record_type"].is(kIsDuel)) return;
    addHead();
    isRally ? createRally() : createDuel();
}

void WarInfoCell::addHead() {
    const Size size = content_->size();
    place(*content_, qvdisplay::create9Png(backOf(war_), {14, 14}, size), {size.w / 2, size.h / 2});
    place(
        *content_, qvdisplay::create9Png(headOf(war_), {60, 10}, {size.w - 8, kHead}), {size.w / 2, size.h - 4},
        kByTop);
    fit(*place(*content_, rich(war_["title"].text()), {size.w / 2, size.h - 4 - kHead / 2}), size.w - 60);
}

// One against one ----------------------------------------------------------------------------------------------------

void WarInfoCell::createDuel() {
    const Size size = content_->size();
    addRival(war_["user_1"], true);
    addRival(war_["user_2"], false);
    place<Sprite>(*content_, {size.w / 2, (size.h - kHead) / 2 + 14}, kByMiddle, "fight/vs.png");
    addTime({size.w / 2, 18}, size.w - 260);
}

void WarInfoCell::addRival(const Value& side, bool left) {
    constexpr float kFace = 62, kTexts = 118;
    const float width = content_->size().w, middle = (content_->size().h - kHead) / 2;
    const auto at = [&](float x) { return left ? x : width - x; };
    const Vec2 edge = left ? kByLeft : kByRight;
    auto* face = place<FaceButton>(*content_, {at(kFace), middle}, kByMiddle, side, FaceOptions{.noTips = true});
    const Vec2 corner{at(kFace) - face->size().w / 2 + 8, middle - face->size().h / 2 + 8};  // his level has the other
    place<Sprite>(*content_, corner, kByMiddle, badgeOf(side))->setScale(0.8f);
    const float room = width / 2 - kTexts - 50;  // beside the sign between them
    fit(*place(*content_, rich(side["name"].text()), {at(kTexts), middle + 26}, edge), room);
    fit(*place(*content_, rich(side["gc"].text()), {at(kTexts), middle - 2}, edge), room);
}

// Many against a place -----------------------------------------------------------------------------------------------

void WarInfoCell::createRally() {
    constexpr float kTarget = 190, kNext = 50, kFoot = 44;
    const Size size = content_->size();
    addTarget(war_["local_info"], kTarget);
    const Size room{size.w - kTarget - kNext - 10, size.h - kHead - kFoot - 14};
    Node* box = place(*content_, qvdisplay::createScale9Back2(room), {kTarget, kFoot}, kByBottomLeft);
    place<ColourBox>(*box, {room.w / 2, room.h / 2}, kByMiddle, darkColor2, Size{room.w - 20, 2});
    addSide(*box, war_["user_1"], room.h * 3 / 4, false);
    addSide(*box, war_["user_2"], room.h / 4, true);
    addTime({kTarget + room.w / 2, kFoot / 2 + 2}, room.w);
    content_->add<qvButton>(
        Vec2{size.w - kNext / 2 - 4, kFoot + room.h / 2}, ButtonOptions{
                                                              .normalPath = "home/btn_nextpage.png",
                                                              .swallowTouches = false,
                                                              .boxNode = actions_.boxNode,
                                                              .clickCallback = [this] { actions_.details(war_); }});
}

void WarInfoCell::addTarget(const Value& target, float width) {
    const float top = content_->size().h - kHead, middle = width / 2;
    place(*content_, qvdisplay::newLabel2(I18N("目标"), fontSize18, darkColor), {middle, top - 18});
    const std::string name =
        RichText::plain(target["name"].text()) + "[color=#E7C67F] Lv[/color]" + target["lev"].text();
    const float room = width - 12;
    fit(*place(*content_, rich(name), {middle, top - 42}), room);
    place(*content_, placePicture(target, {130, 90}, 0.5f), {middle, top - 148}, kByBottom);
    fit(*place(*content_, rich(target["gc"].text()), {middle, top - 164}), room);
    const Value button = war_["btn"];
    if (button.present()) {
        auto* joins = content_->add<qvButton>(
            Vec2{middle, 38}, ButtonOptions{
                                  .text = button["title"].text(),
                                  .swallowTouches = false,
                                  .boxNode = actions_.boxNode,
                                  .clickCallback = [this] { actions_.act(war_); }});
        joins->setName(war_["queue_id"].text());  // who aims at it while one above ends does not mean the next war
    } else if (war_["btn_msg"].present()) {
        fit(*place(*content_, qvdisplay::newLabel2(war_["btn_msg"], fontSize18, yellowColor), {middle, 38}), room);
    }
}

void WarInfoCell::addSide(Node& box, const Value& side, float middle, bool isFramed) {
    constexpr float kFace = 76, kTexts = 122, kMember = 40;
    constexpr std::size_t kMost = 6;
    place<Sprite>(box, {22, middle}, kByMiddle, badgeOf(side))->setScale(0.8f);
    auto* face =
        place<FaceButton>(box, {kFace, middle}, kByMiddle, side, FaceOptions{.noTips = true, .isbox = isFramed});
    face->setScale(0.78f);
    fit(*place(box, rich(side["name"].text()), {kTexts, middle + 24}, kByLeft), box.size().w - kTexts - 115);
    const Value members = side["member_list"];
    for (std::size_t i = 0; i < std::min(kMost, members.size()); ++i)
        place<FaceButton>(
            box, {kTexts + kMember * (static_cast<float>(i) + 0.5f), middle - 14}, kByMiddle, members.at(i),
            FaceOptions{.noTips = true, .noLevel = true})
            ->setScale(0.4f);
    const Node* count =
        place(box, qvdisplay::newLabel2(side["member_num"], fontSize18), {box.size().w - 14, middle + 22}, kByRight);
    place<Sprite>(box, {box.size().w - 20 - count->size().w, middle + 22}, kByRight, "home/ico_ghr.png")
        ->setScale(0.7f);
}

// The next step ------------------------------------------------------------------------------------------------------

void WarInfoCell::addTime(Vec2 middle, float width) {
    auto* bar = place<Progress>(*content_, middle, kByMiddle, "home/load_exp_0.png", "home/load_exp_3.png");
    bar->setScale(width / bar->size().w, 1);
    auto* text = place(*content_, qvdisplay::newLabel2("", fontSize16), middle);
    const double total = war_["total_time"].num(), use = war_["use_time"].num();
    const auto show = [bar, text, total, state = war_["status_show"].text()](double left) {
        bar->setPercent(percent(total - left, total));
        text->setText(state + "  " + qvdisplay::formatTime(left));
    };
    if (total <= 0 || use > total) return show(use);
    everySecond(*bar, [show, left = Countdown(use)] { show(left.left()); });
}

}  // namespace qv
