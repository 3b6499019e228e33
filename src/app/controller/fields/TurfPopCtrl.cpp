#include "app/controller/fields/TurfPopCtrl.h"

#include <algorithm>

#include "app/message/qvTipManager.h"
#include "app/navigation/Screens.h"
#include "constant/I18N.h"
#include "constant/bookKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kBox{770, 475};
constexpr float kHeading = 40, kBonus = 75, kBetween = 5;

}  // namespace

TurfPopCtrl::TurfPopCtrl() : PopCtrl("TurfPopCtrl") {
    Node& content = *setBackGroundType(2, {.title = I18N("领地强化效果")}).content;
    Node* box = place(content, qvdisplay::createScale9Back2(kBox), {content.size().w / 2, content.size().h / 2});
    list_ = place<List>(
        *box, {kBox.w / 2, kBox.h / 2}, kByMiddle, Size{kBox.w - 10, kBox.h - 10},
        Rows{
            .fill = [this](Node& cell, std::size_t row) { fill(cell, groups_.at(row)); },
            .heightOf =
                [this](std::size_t row) {
                    return kHeading + (kBonus + kBetween) * static_cast<float>(groups_.at(row)["content"].size());
                }});
    load();
    everySecond(*this, [this] {
        if (std::ranges::count_if(ends_, &Countdown::ended) > 0) load();
    });
}

void TurfPopCtrl::load() {
    ask(serverApi::master_master_addition, {}, [this](const Value& data) {
        groups_ = data["list"];
        ends_.clear();
        for (const Value& group : groups_.rows())
            for (Value bonus : group["content"].rows()) {
                if (!bonus["time"].present()) continue;
                bonus.set("end", ends_.size());
                ends_.emplace_back(bonus["time"].num());
            }
        list_->refresh(groups_.size());
    });
}

void TurfPopCtrl::fill(Node& cell, const Value& group) {
    const Size size = cell.size();
    auto* heading = place<Sprite>(cell, {size.w / 2, size.h - kHeading / 2}, kByMiddle, "home/pa_btframe_1.png");
    heading->setSize({size.w, kHeading - 4});
    place(cell, qvdisplay::newLabel2(group["title"], fontSize20, yellowColor2), {size.w / 2, size.h - kHeading / 2});
    float top = size.h - kHeading;
    for (const Value& bonus : group["content"].rows()) {
        Node* row = place(cell, qvdisplay::createStripe({size.w, kBonus}), {size.w / 2, top}, kByTop);
        addBonus(*row, bonus);
        top -= kBonus + kBetween;
    }
}

void TurfPopCtrl::addBonus(Node& row, const Value& bonus) {
    constexpr float kFace = 46, kText = 90;
    const float middle = kBonus / 2, right = row.size().w;
    place<FaceButton>(row, {kFace, middle}, kByMiddle, bonus, FaceOptions{.noTips = true, .touchStatus = false})
        ->setScale(0.7f);
    const bool runsOut = bonus["time"].present() && bonus["total_time"].present();
    const float end = runsOut ? addTime(row, bonus) : right - (bonus["button"].present() ? 180 : 60);
    const auto text = [&](const char* field, float y) {
        place(row, qvdisplay::newRichText({end - kText, 30}, bonus[field], {.size = fontSize18}), {kText, y}, kByLeft);
    };
    text("title", middle + 15);
    text("content", middle - 15);
    if (bonus["tips"].present())
        row.add<qvButton>(
            Vec2{right - 34, middle}, ButtonOptions{
                                          .normalPath = "home/btn_info.png",
                                          .boxNode = list_,
                                          .clickCallback = [tips = bonus["tips"]](qvButton& button) {
                                              gqvTipManager().showTips(button, tips, qvTipManager::kTurfTips);
                                          }});
    if (const Value button = bonus["button"]; button.present())
        row.add<qvButton>(
            Vec2{right - 120, middle},
            ButtonOptions{
                .text = button["title"].text(), .boxNode = list_, .clickCallback = [this, button] { press(button); }});
}

float TurfPopCtrl::addTime(Node& row, const Value& bonus) {
    constexpr int kGlow = 150;
    constexpr float kAround = 14;  // the glow reaches beyond the bar
    auto* bar =
        place<Progress>(row, {row.size().w - 200, kBonus / 2}, kByRight, "home/load_num_2.png", "home/load_num_3.png");
    bar->setScale(0.8f, 1);
    auto* glow = place<Sprite>(*bar, {bar->size().w / 2, bar->size().h / 2}, kByMiddle, "home/jdt_03.png");
    glow->setSize({bar->size().w + 2 * kAround, bar->size().h + 2 * kAround});
    glow->setZ(-1);
    glow->setOpacity(0);
    glow->run(forever(seq(fadeIn(0.6), fadeTo(kGlow, 0.6))));
    auto* left = place(row, qvdisplay::newLabel2("", fontSize16), {bar->box().middle().x, kBonus / 2});
    everySecond(
        *bar, [bar, left, end = ends_.at(static_cast<std::size_t>(bonus["end"].integer())),
               total = bonus["total_time"].num()] {
            bar->setPercent(percent(total - end.left(), total));
            left->setText(I18N("效果结束时间    ") + qvdisplay::formatTime(end.left()));
        });
    return bar->box().x - kAround;
}

void TurfPopCtrl::press(const Value& button) {
    constexpr int kSecondTab = 2;
    if (button["action"].is(1)) act(button["url"].text(), button["parm"]);
    if (button["action"].is(2) && button["url"].is(bookKind::kOpensLibrary)) pushScreen("SkillBookCtrl", kSecondTab);
}

}  // namespace qv
