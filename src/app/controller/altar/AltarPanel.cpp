#include "app/controller/altar/AltarPanel.h"

#include "app/parts/RedDots.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Beside.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FacePictures.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kFrame{1105, 136}, kInside{852, 111};
constexpr float kRefreshX = 985;

enum Price { kFree = 1, kItem = 2, kMoney = 3 };

std::string pictureOf(const Value& thing) { return getCardPathByType(thing["type"].integer(), thing); }

// A bar with its numbers on it.
void addBar(
    Node& parent, Vec2 at, Vec2 point, const char* back, const char* fill, const Value& part, const Value& whole,
    const std::string& before = {}) {
    auto* bar = place<Progress>(parent, at, point, back, fill, percent(part.num(), whole.num()));
    place(
        *bar, qvdisplay::newLabel2(before + part.text() + "/" + whole.text(), gameSys::fontSize18),
        {bar->size().w / 2, bar->size().h / 2});
}

}  // namespace

AltarPanel::AltarPanel(std::function<void()> refresh) : pressed_(std::move(refresh)) {
    setSize(kFrame);
    place(*this, qvdisplay::createScale9Back12(kFrame), {kFrame.w / 2, kFrame.h / 2});
    place<ColourBox>(*this, {16, kFrame.h / 2}, kByLeft, Colour{21, 32, 42}, Size{kInside.w - 4, kInside.h - 4});
    place(*this, qvdisplay::createScale9Back2(kInside), {14, kFrame.h / 2}, kByLeft);
}

void AltarPanel::show(const Value& panel) {
    if (content_) content_->remove();
    content_ = add<Node>();
    addLevel(panel["u_data"]);
    addRefresh(panel["refresh"]);
}

void AltarPanel::addLevel(const Value& altar) {
    constexpr float kIcon = 126, kTexts = 226;  // beside the chat's button
    place<Sprite>(*content_, {kIcon, 82}, kByMiddle, "home/icon_jt.png");
    addBar(
        *content_, {kIcon, 30}, kByMiddle, "home/load_jz_0.png", "home/load_jz_1.png", altar["level"],
        altar["max_level"], "LV ");
    const Node* level = place(
        *content_, qvdisplay::newLabel2("LV" + altar["level"].text(), gameSys::fontSize24, gameSys::yellowColor),
        {kTexts, 84}, kByLeft);
    addBar(
        *content_, {kTexts + level->size().w + 20, 84}, kByLeft, "home/load_num_2.png", "home/load_num_3.png",
        altar["exp"], altar["total_exp"]);
    fit(*place(
            *content_, qvdisplay::newLabel2(altar["msg"], gameSys::fontSize18, gameSys::darkColor), {kTexts, 44},
            kByLeft),
        kInside.w - kTexts);
}

void AltarPanel::addRefresh(const Value& refresh) {
    const Value need = refresh["need"], scrolls = refresh["own_num"];
    refresh_ = content_->add<qvButton>(
        Vec2{kRefreshX, 68}, ButtonOptions{.normalPath = "home/btn_sx.png", .clickCallback = pressed_});
    refresh_->showRedDot(remindCount(gameSys::kREDDOT_RECRUIT_HERO), {.offset = {-8, -8}});
    setPrice(need);

    const Node* title = place(
        *content_, qvdisplay::newLabel2(I18N("刷新卷轴"), gameSys::fontSize18, gameSys::darkColor),
        {kRefreshX - 80, 23}, kByLeft);
    Node* icon =
        place<Sprite>(*content_, title->position() + Vec2{title->size().w + 4, 0}, kByLeft, pictureOf(scrolls));
    icon->setScale(0.5f);
    scrolls_ = place(
        *content_, qvdisplay::newLabel2("", gameSys::fontSize18), icon->position() + Vec2{icon->size().w * 0.5f + 4, 0},
        kByLeft);
    showScrolls(scrolls["num"].text("x0"));

    const int wait = refresh["next_refresh_time"].integer(), kind = need["button_type"].integer();
    if (wait <= 0 || (kind != kItem && kind != kMoney)) return;
    auto* time = place(*content_, qvdisplay::newLabel2("", gameSys::fontSize18, gameSys::redColor), {kRefreshX, 113});
    everySecond(*time, [this, time, end = Countdown(wait)] {
        if (!end.over()) return time->setText(qvdisplay::formatTime(end.left() - 1) + I18N("可免费刷新一次"));
        time->remove();
        setPrice({{"button_type", kFree}});
    });
}

void AltarPanel::showScrolls(const std::string& number) {
    if (!scrolls_) return;
    scrolls_->setText(number);
    fit(*scrolls_, kFrame.w - 18 - scrolls_->position().x);
}

void AltarPanel::setPrice(const Value& need) {
    if (price_) price_->remove();
    price_ = refresh_->add<Node>();
    const Vec2 middle{refresh_->size().w / 2, refresh_->size().h / 2};
    const int kind = need["button_type"].integer();
    if (kind == kFree) place(*price_, qvdisplay::newLabel2(I18N("免费刷新"), gameSys::fontSize24), middle);
    if (kind != kItem && kind != kMoney) return;
    auto word = qvdisplay::newLabel2(I18N("刷新"), gameSys::fontSize24);
    auto price = std::make_unique<AmountLine>(
        kind == kItem ? pictureOf(need) : moneyPicture(need["type"]), "x" + need["num"].text(),
        AmountLook{.iconScale = 0.65f});
    auto line = std::make_unique<Node>();
    addBeside(*line, std::move(word));
    addBeside(*line, std::move(price), 6);
    fit(*place(*price_, std::move(line), middle), refresh_->size().w - 20);
}

}  // namespace qv
