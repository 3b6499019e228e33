#include "app/controller/city/UpgradeItem.h"

#include "app/constant/I18N.h"
#include "app/constant/gameSys.h"
#include "app/controller/city/BuildingPictures.h"
#include "app/controller/city/ServerButtons.h"
#include "app/mitlib/Backs.h"
#include "app/mitlib/Labels.h"
#include "app/view/Countdown.h"
#include "app/view/FaceButton.h"
#include "app/view/QueueView.h"
#include "app/view/TimeNode.h"
#include "engine/ScrollView.h"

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
    constexpr float kBar = 368, kPicture = 437;
    if (options_.isResearch) {
        auto* face = add<FaceButton>(now, FaceOptions{.noTips = true});
        face->setAnchor({0.5f, 0.5f});
        face->setPosition({70, kPicture});
        auto* name =
            add(qvdisplay::createNicknameLabel(static_cast<int>(now["sort"].num()), now["name"], gameSys::fontSize22));
        name->setAnchor({0, 0.5f});
        name->setPosition({130, kPicture + 20});
    } else {
        add(buildingPicture(static_cast<int>(now["build_id"].num()), {200, 100}))->setPosition({kMiddle, kPicture});
    }
    auto* caption = add(
        qvdisplay::newLabel2(I18N(options_.isResearch ? "研究等级" : "等级"), gameSys::fontSize18, gameSys::darkColor));
    caption->setAnchor({1, 0.5f});
    caption->setPosition({options_.isResearch ? 92.0f : 62.0f, kBar});
    auto* bar = add<Progress>("home/load_exp_0.png", "home/load_exp_2.png",
                              percent(now["level"].num(), now["max_level"].num()));
    bar->setAnchor({0, 0.5f});
    bar->setPosition({options_.isResearch ? 98.0f : 68.0f, kBar});
    if (options_.isResearch) bar->setScale(0.8f, 1);
    auto* level = add(qvdisplay::newLabel2(now["level"].text() + "/" + now["max_level"].text(), gameSys::fontSize16));
    level->setPosition({bar->position().x + bar->size().w * bar->scaleX() / 2, kBar});
    add<qvButton>(Vec2{278, kPicture + 36},
                  ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = options_.info})
        ->setScale(0.8f);
}

// Caption, value and gain. The first line has one row, all others two.
void UpgradeItem::addGains(const Value& lines) {
    auto* box = add(qvdisplay::createScale9Back2(kGains));
    box->setPosition({kMiddle, kGainsBottom + kGains.h / 2});
    constexpr float kRow = 24, kBetween = 5, kLeft = 12, kValue = 128, kGain = 196;
    float height = 10;
    for (std::size_t i = 0; i < lines.size(); ++i) height += (i == 0 ? kRow : 2 * kRow) + kBetween;

    Node* parent = box;
    float top = kGains.h;
    if (height >= kGains.h) {
        auto* scroll = box->add<ScrollView>(Size{kGains.w - 10, kGains.h - 10});
        scroll->setPosition({5, 5});
        scroll->setInnerSize({kGains.w - 10, height}, true);
        parent = &scroll->inner();
        top = height;
    }
    float y = top - 10 - kRow / 2;
    const auto text = [&](const Value& words, float x, Colour colour) {
        auto* label = parent->add(qvdisplay::newLabel2(words, gameSys::fontSize18, colour));
        label->setAnchor({0, 0.5f});
        label->setPosition({x, y});
    };
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Value line = lines.at(i);
        text(line.at(0), kLeft, gameSys::darkColor);
        if (i > 0) y -= kRow;
        text(line.at(1), kValue, gameSys::whiteColor);
        text(line.at(2), kGain, gameSys::greenColor);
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
    for (std::size_t i = 0; i < buttons.size() && buttons.size() <= 2; ++i) {
        const Value record = buttons.at(i);
        const float x = buttons.size() == 1 ? kMiddle : kMiddle - 68 + 136 * static_cast<float>(i);
        auto* button = addServerButton(*this, {x, kButtons}, record, [this, record] { options_.pressed(record); });
        if (!function_ && isFunction(record["func"])) function_ = button;
        if (i == 1) speed_ = button;
        if (buttons.size() == 1 && !record["title"].text().empty())
            add(qvdisplay::newLabel2(record["title"], gameSys::fontSize16, gameSys::redColor))
                ->setPosition({x, kButtons + 34});
    }
    if (panel["queue_type"].present() && panel["queue_id"].present()) {
        auto* bar = add<QueueBar>();
        bar->setAnchor({0.5f, 0.5f});
        bar->setPosition({kMiddle, kAbove});
        bar->setScale(0.88f, 1);
        bar->follow(panel["queue_type"].text(), panel["queue_id"]);
    } else if (panel["cfg_build_time"].present() && panel["build_time"].present()) {
        const auto time = [this](const char* caption, const Value& seconds, float x) {
            auto* label = add(qvdisplay::newLabel2(I18N(caption), gameSys::fontSize14, gameSys::darkColor));
            label->setAnchor({0, 0.5f});
            label->setPosition({x, kAbove + 12});
            auto* clock = add<TimeNode>(seconds);
            clock->setAnchor({0, 0.5f});
            clock->setPosition({x, kAbove - 8});
            clock->setScale(0.9f);
        };
        time("原始时间", panel["cfg_build_time"], 30);
        time("实际时间", panel["build_time"], 170);
    }
}

}  // namespace qv
