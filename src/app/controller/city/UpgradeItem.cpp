#include "app/controller/city/UpgradeItem.h"

#include <algorithm>

#include "app/controller/city/BuildingPictures.h"
#include "app/parts/QueueView.h"
#include "app/parts/ServerButtons.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/ScrollView.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

namespace {

constexpr Size kSize{302, 500}, kGains{268, 227};
constexpr float kMiddle = kSize.w / 2, kGainsBottom = 122;

bool isFunction(const Value& func) { return func.is(1) || func.is(5) || func.is(2) || func.is(6); }

}  // namespace

UpgradeItem::UpgradeItem(const Value& panel, Options options) : options_(std::move(options)) {
    setSize(kSize);
    addHeader(panel["curr"]);
    addGains(panel["next"]["desc"]);
    addActions(panel);
}

void UpgradeItem::addHeader(const Value& now) {
    constexpr float kLevel = 368, kPicture = 437;
    const std::string level = now["level"].text() + "/" + now["max_level"].text();
    const auto caption = [this](const char* text) {
        const Node* label = place(
            *this, qvdisplay::newLabel2(I18N(text), gameSys::fontSize18, gameSys::darkColor), {24, kLevel}, kByLeft);
        return 24 + label->size().w + 8;
    };
    if (options_.isResearch) {
        place<FaceButton>(*this, {70, kPicture}, kByMiddle, now, FaceOptions{.noTips = true});
        constexpr float kName = 130, kInfo = 262;
        auto name = qvdisplay::createNicknameLabel(now["sort"].integer(), now["name"], gameSys::fontSize22);
        fit(*place(*this, std::move(name), {kName, kPicture + 20}, kByLeft), kInfo - kName);
        place(*this, qvdisplay::newLabel2(level, gameSys::fontSize18), {caption("研究等级"), kLevel}, kByLeft);
    } else {
        const int id = now["build_id"].integer();
        add(buildingPicture(id, {200, 100}))->setPosition({kMiddle, kPicture - (isOfFields(id) ? 10 : 0)});
        auto* bar = place<Progress>(
            *this, {caption("等级"), kLevel}, kByLeft, "home/load_exp_0.png", "home/load_exp_2.png",
            percent(now["level"].num(), now["max_level"].num()));
        place(*this, qvdisplay::newLabel2(level, gameSys::fontSize16), bar->box().middle());
    }
    add<qvButton>(
        Vec2{278, kPicture + 36},
        ButtonOptions{.normalPath = "home/btn_info.png", .scale = 0.8f, .clickCallback = options_.info});
}

// Caption, value and gain: of the first line in one row, of the others the caption has its own.
void UpgradeItem::addGains(const Value& lines) {
    auto* box = place(*this, qvdisplay::createScale9Back2(kGains), {kMiddle, kGainsBottom + kGains.h / 2});
    constexpr float kRow = 24, kBetween = 5, kTop = 10, kLeft = 12, kValue = 132, kGain = 200, kRight = kGains.w - 14,
                    kApart = 8;
    const auto count = static_cast<float>(lines.size());
    const float height = kTop + count * (2 * kRow + kBetween) - kRow;
    Node* parent = box;
    float y = kGains.h - kTop - kRow / 2;
    if (height >= kGains.h) {
        auto* scroll = box->add<ScrollView>(Size{kGains.w - 10, kGains.h - 10});
        scroll->setPosition({5, 5});
        scroll->setInnerSize({kGains.w - 10, height}, true);
        parent = &scroll->inner();
        y = height - kTop - kRow / 2;
    }
    const auto text = [&](const Value& words, float x, Colour colour) {
        return place(*parent, qvdisplay::newLabel2(words, gameSys::fontSize18, colour), {x, y}, kByLeft);
    };
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Value line = lines.at(i);
        Node* caption = text(line.at(0), kLeft, gameSys::darkColor);
        fit(*caption, kRight - kLeft);
        const float left = i > 0 ? kValue : std::max(kValue, kLeft + caption->size().w + kApart);
        if (i > 0) y -= kRow;
        Node* value = text(line.at(1), left, gameSys::whiteColor);
        Node* gain = text(line.at(2), left, gameSys::greenColor);
        const float behind = value->size().w + kApart;
        const float scale = std::min(1.f, (kRight - left) / (behind + gain->size().w));  // of both: they are compared
        value->setScale(scale);
        gain->setScale(scale);
        gain->setPosition({std::min(std::max(kGain, left + behind * scale), kRight - gain->size().w * scale), y});
        y -= kRow + kBetween;
    }
}

void UpgradeItem::addActions(const Value& panel) {
    const Value buttons = panel["btn"];
    constexpr float kButtons = 38, kAbove = 92;
    if (buttons.size() == 0) {
        add(qvdisplay::newLabel2(panel["btn_msg"], gameSys::fontSize20, gameSys::redColor))->setPosition({kMiddle, 60});
        return;
    }
    const bool titled = buttons.size() == 1 && !buttons.at(0)["title"].text().empty();  // needs the lower row
    for (std::size_t i = 0; i < buttons.size() && buttons.size() <= 2; ++i) {
        const Value record = buttons.at(i);
        const float x = buttons.size() == 1 ? kMiddle : kMiddle - 68 + 136 * static_cast<float>(i);
        auto* button = addServerButton(*this, {x, kButtons}, record, [this, record] { options_.pressed(record); });
        if (!function_ && isFunction(record["func"])) function_ = button;
        if (i == 1 && panel["queue_id"].present()) watchFree(*button, panel);
        if (titled)
            add(qvdisplay::newLabel2(record["title"], gameSys::fontSize16, gameSys::redColor))
                ->setPosition({x, kButtons + 34});
    }
    if (panel["queue_type"].present() && panel["queue_id"].present()) {
        auto* bar = place<QueueBar>(*this, {kMiddle, kAbove}, kByMiddle);
        bar->setScale(0.88f, 1);
        bar->follow(panel["queue_type"].text(), panel["queue_id"]);
    } else if (panel["cfg_build_time"].present() && panel["build_time"].present()) {
        const auto time = [this, titled](const char* caption, const Value& seconds, float x) {
            place(
                *this, qvdisplay::newLabel2(I18N(caption), gameSys::fontSize14, gameSys::darkColor), {x, kAbove + 12},
                kByLeft);
            const Vec2 below{x, kAbove - 8}, beside{x + 60, kAbove + 12};
            auto* clock = place<TimeNode>(*this, titled ? beside : below, kByLeft, seconds);
            fit(*clock, titled ? 78 : 130, titled ? 0.7f : 0.9f);  // days are long
        };
        time("原始时间", panel["cfg_build_time"], titled ? 14 : 30);
        time("实际时间", panel["build_time"], titled ? 156 : 170);
    }
}

}  // namespace qv
