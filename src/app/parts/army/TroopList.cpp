#include "app/parts/army/TroopList.h"

#include "app/server/qvHttpRequestManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/WarInfo.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kRow = 90, kGap = 5, kFace = 104, kTexts = 156, kState = 180, kActions = 225;

float armyWidth(float width) { return width - kActions; }

float heightOf(const Value& troop, float width) {
    const Value info = troop["war_info"];
    return info.present() ? kRow + kGap + createWarInfo(info["team_data"], armyWidth(width))->size().h : kRow;
}

class TroopCell : public Node {
public:
    TroopCell(Size, const Value& troop, std::function<void()> unfold, Callback<const Value&> act, Node* boxNode);

private:
    void addPlace(const Value& row);
    void addTroop(const Value& row);
    void addArmy(const Value& info);
    void addAction(const Value& action, Vec2 middle);

    Callback<const Value& /*action*/> act_;
    Node* box_;
    float middle_;  // of the row itself, above what is unfolded
};

TroopCell::TroopCell(
    Size size, const Value& row, std::function<void()> unfold, Callback<const Value&> act, Node* boxNode)
    : act_(std::move(act)), box_(boxNode), middle_(size.h - kRow / 2) {
    setSize(size);
    place(
        *this, qvdisplay::scale9BgCustom("home/gh_tbj.png", {0, 0, 58, 58}, {10, 10, 38, 38}, {size.w, kRow - 4}),
        {size.w / 2, middle_});
    const bool free = row["free"].is(1);
    add<qvButton>(
        Vec2{size.w / 2, middle_},
        ButtonOptions{
            .size = Size{size.w, kRow - 4},
            .swallowTouches = false,
            .boxNode = box_,
            .isScale = false,
            .clickCallback = [this, row, free, unfold = std::move(unfold)] { free ? act_(row["action"]) : unfold(); }});
    place(*this, qvdisplay::newLabel2(row["no"], fontSize24), {35, middle_});
    free ? addPlace(row) : addTroop(row);
    if (row["war_info"].present()) addArmy(row["war_info"]);
}

void TroopCell::addAction(const Value& action, Vec2 middle) {
    add<qvButton>(
        middle, ButtonOptions{.text = action["title"].text(), .boxNode = box_, .clickCallback = [this, action] {
                                  act_(action);
                              }});
}

void TroopCell::addPlace(const Value& row) {
    auto* plus = place<FaceButton>(
        *this, {kFace, middle_}, kByMiddle, Value{{"status", 1}, {"type", 1}},
        FaceOptions{.noTips = true, .touchStatus = false});
    plus->setScale(0.8f);
    float x = size().w - 70;
    fit(*place(*this, qvdisplay::newRichText({}, row["title"], {.size = fontSize18}), {kTexts, middle_}, kByLeft),
        x - kTexts - 60);
    for (const Value& action : row["btn"].rows()) {
        addAction(action, {x, middle_});
        x -= 116;
    }
}

void TroopCell::addTroop(const Value& row) {
    auto* arrow = place<Sprite>(*this, {size().w - 40, middle_}, kByMiddle, "home/btn_nextpage.png");
    arrow->setRotation(row["open"].is(1) ? 90 : 0);
    auto* face = place<FaceButton>(
        *this, {kFace, middle_}, kByMiddle, row["face"], FaceOptions{.noTips = true, .touchStatus = false});
    face->setScale(0.8f);
    fit(*place(*this, qvdisplay::newRichText({}, row["name"], {.size = fontSize18}), {kTexts, middle_ + 16}, kByLeft),
        size().w - kState - kTexts - 80);
    place(*this, qvdisplay::newLabel2(I18N("部队数"), fontSize18, darkColor), {kTexts, middle_ - 16}, kByLeft);
    place(*this, qvdisplay::newLabel2(row["army_num"], fontSize18), {kTexts + 100, middle_ - 16}, kByLeft);
    const bool comes = row["status"].is(1);
    place(
        *this, qvdisplay::newLabel2(row["status_show"], fontSize18, comes ? yellowColor : greenColor),
        {size().w - kState, middle_ + (comes ? 16 : 0)});
    if (!comes) return;
    auto* plate = place<Sprite>(*this, {size().w - kState, middle_ - 16}, kByMiddle, "home/team_sub_title_bug.png");
    auto* time = place<TimeNode>(*plate, {plate->size().w / 2, plate->size().h / 2}, kByMiddle, row["use_time"].num());
    everySecond(*time, [time, arrival = Countdown(row["use_time"].num())] { time->updateLabelTime(arrival.left()); });
}

void TroopCell::addArmy(const Value& info) {
    constexpr float kButton = 60;
    const float top = size().h - kRow - kGap;
    auto army = createWarInfo(info["team_data"], armyWidth(size().w));
    place(*this, std::move(army), {size().w / 2, top}, kByTop);
    float y = top - 25;
    for (const Value& action : info["btn"].rows()) {
        addAction(action, {size().w - 58, y});
        y -= kButton;
    }
}

}  // namespace

TroopList::TroopList(Size view, std::string_view details, Callback<const Value&> act)
    : List(
          view, Rows{
                    .fill =
                        [this, act = std::move(act)](Node& cell, std::size_t row) {
                            const Value troop = troops_.at(row);
                            cell.add<TroopCell>(
                                cell.size(), troop, [this, row] { unfold(row); }, act, this);
                        },
                    .heightOf = [this, view](std::size_t row) { return heightOf(troops_.at(row), view.w); }}),
      details_(details) {}

void TroopList::showTroops(const Value& troops) {
    troops_ = troops;
    refresh(troops.size());
}

void TroopList::unfold(std::size_t row) {
    Value troop = troops_.at(row);
    if (troop["open"].is(1)) {
        troop.erase("war_info");
        troop.set("open", 0);
        return refresh();
    }
    ask(*this, details_, Value{{"queue_id", troop["queue_id"]}}, [this, row, troop](const Value& data) mutable {
        troop.merge({{"war_info", data}, {"open", 1}});
        refresh();
        if (cell(row)) reveal(row);  // else he has scrolled on
    });
}

}  // namespace qv
