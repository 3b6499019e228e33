#include "app/parts/items/BatchFunctionCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/parts/items/Description.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/bag.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/FacePictures.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Size kWindow{450, 455}, kBox{407, 117};
constexpr float kMiddle = kWindow.w / 2;

int owned(const Value& item) { return item["num"].integer(); }
double each(const Value& item) { return std::max(1.0, item["ui_num"].num(1)); }  // what one piece gives

// Signs for time and money, the thing's own picture for everything else.
std::string needPicture(const BatchOptions& options) {
    const Value need = options.need;
    if (options.from == BatchUse::Time) return "home/icon_time.png";
    return need["type"].present() ? getCardPathByType(need["type"].integer(), need)
                                  : "home/ico_money_" + need["ico"].text() + ".png";
}

}  // namespace

CountRange timeItems(double secondsToPay, double each, int owned) {
    const double pieces = std::max(0.0, secondsToPay) / each, whole = std::floor(pieces);
    const int first = std::max(1, static_cast<int>(std::min<double>(whole, owned)));
    const bool rest = pieces != whole && whole > 0;
    return {first, rest ? std::max(first, std::min(first + 1, owned)) : first};
}

CountRange resourceItems(double lacking, double each, int owned) {
    const double pieces = std::max(1.0, std::ceil(std::max(0.0, lacking) / each));
    return {static_cast<int>(std::min<double>(pieces, owned)), std::max(1, owned)};
}

BatchFunctionCtrl::BatchFunctionCtrl(Value item, BatchOptions options)
    : PopCtrl("BatchFunctionCtrl", {.size = kWindow}), item_(std::move(item)), options_(std::move(options)) {
    content_ = setBackGroundType(1, {}).content;
    const bool hasNeed = options_.from == BatchUse::Time || options_.from == BatchUse::Resource;
    if (hasNeed) addNeed();
    addItem();
    if (!hasNeed) addText();
    addPicker(hasNeed ? 170 : 145);
    content_->add<qvButton>(
        Vec2{kMiddle, 42},
        ButtonOptions{
            .text = I18N(options_.from == BatchUse::Sell ? "出 售" : "使 用"), .clickCallback = [this] { send(); }});
    changed(number_);
}

void BatchFunctionCtrl::addItem() {
    const float y = options_.from == BatchUse::Time || options_.from == BatchUse::Resource ? 310 : 390;
    auto* face = content_->add<FaceButton>(item_, FaceOptions{.noTips = true});
    face->setNumVisibleMethod(false);
    face->setAnchor({0.5f, 0.5f});
    face->setPosition({74, y});
    auto* name =
        content_->add(qvdisplay::createNicknameLabel(item_["sort"].integer(), item_["name"], gameSys::fontSize24));
    name->setAnchor({0, 0.5f});
    name->setPosition({134, y + 22});
    fit(*name, kWindow.w - 134 - 16);
    place(
        *content_,
        qvdisplay::newRichText(
            {},
            "[color=#E7C67F]" + I18N("拥有") + "[/color][color=#FFFF00] " + std::to_string(owned(item_)) +
                "  [/color][color=#E7C67F]" + I18N("个") + "[/color]",
            {.size = gameSys::fontSize18}),
        {134, y - 18}, kByLeft);
}

void BatchFunctionCtrl::addText() {
    auto* box = place(*content_, qvdisplay::createScale9Back2(kBox), {kMiddle, 270});
    addDescription(
        *box, item_["desc"], {10, 6, kBox.w - 20, kBox.h - 12},
        {.size = gameSys::fontSize18, .color = gameSys::darkColor, .outline = 0});
}

void BatchFunctionCtrl::addPicker(float y) {
    auto* box = place(*content_, qvdisplay::createScale9Back2(kBox), {kMiddle, y});
    const bool sells = options_.from == BatchUse::Sell;
    auto* caption =
        box->add(qvdisplay::newLabel2(I18N(sells ? "出售数量" : "使用数量"), gameSys::fontSize18, gameSys::darkColor));
    caption->setAnchor({0, 0.5f});
    caption->setPosition({14, kBox.h - 24});
    count_ = place(*box, qvdisplay::newLabel2("", gameSys::fontSize20), {24 + caption->size().w, kBox.h - 24}, kByLeft);
    if (sells) {
        place(*box, qvdisplay::newLabel2(I18N("售价"), gameSys::fontSize18, gameSys::darkColor), {250, kBox.h - 24});
        auto* coin = box->add<Sprite>("home/ico_money_1.png");
        coin->setScale(0.7f);
        coin->setPosition({292, kBox.h - 24});
        price_ = place(*box, qvdisplay::newLabel2("", gameSys::fontSize20), {310, kBox.h - 24}, kByLeft);
    }
    const CountRange range = this->range();
    number_ = range.first;
    const auto chosen = [this](int count) {
        if (number_ > 0) changed(count);
    };
    auto* picker = place<CountPicker>(
        *box, {kBox.w / 2, 38}, kByMiddle,
        CountPickerOptions{.maxNum = range.most, .defaultNum = std::max(1, range.first), .changed = chosen});
    fit(*picker, kBox.w - 20);
}

CountRange BatchFunctionCtrl::range() const {
    const Value& need = options_.need;
    const double free = USER_DATA["queue_speed_free_time"][need["queue_type"].text()].num();
    if (options_.from == BatchUse::Time) return timeItems(need["finish_time"].num() - free, each(item_), owned(item_));
    if (options_.from == BatchUse::Resource)
        return resourceItems(need["need_num"].num() - need["num"].num(), each(item_), owned(item_));
    return {1, std::max(1, owned(item_))};
}

void BatchFunctionCtrl::addNeed() {
    const std::string picture = needPicture(options_);
    const float scale = options_.from == BatchUse::Time ? 1 : options_.need["type"].present() ? 0.4f : 0.6f;
    const AmountLook look{.fontSize = gameSys::fontSize22, .iconScale = scale};
    reached_ = place<AmountLine>(*content_, {}, kByLeft, picture, "", look);
    needed_ = place(*content_, qvdisplay::newLabel2("", look.fontSize), {}, kByLeft);
    auto* rule = content_->add<Sprite>("home/line0_3.png");
    rule->setSize({kBox.w, rule->size().h});
    rule->setPosition({kMiddle, 386});
    total_ = place<AmountLine>(*content_, {kMiddle, 88}, kByMiddle, picture, "", look);
}

void BatchFunctionCtrl::changed(int count) {
    number_ = count;
    if (count_) count_->setText(std::to_string(number_));
    if (price_) {
        price_->setText(numberText(item_["money"]["num"].num() * number_));
        fit(*price_, 88);
    }
    if (options_.from == BatchUse::Time) showTime(number_);
    if (options_.from == BatchUse::Resource) showResource(number_);
}

void BatchFunctionCtrl::showTime(int count) {
    const double whole = options_.need["build_time"].num(), gained = each(item_) * count;
    const double reached = whole - options_.need["finish_time"].num() + gained;
    const bool enough = reached >= whole;
    showReached(qvdisplay::formatTime(reached), "/" + qvdisplay::formatTime(whole), enough);
    total_->setString(I18N("总计 ") + qvdisplay::formatTime(gained) + (enough ? I18N(" 已超过需求") : ""));
    total_->setTextColor(enough ? gameSys::redColor : gameSys::whiteColor);
}

void BatchFunctionCtrl::showResource(int count) {
    const double need = options_.need["need_num"].num(), have = options_.need["num"].num(),
                 gained = each(item_) * count;
    total_->setVisible(need > 0);
    if (need <= 0) return showReached(qvdisplay::stringFormatUnit(have), "", true);
    const bool enough = have + gained >= need;
    showReached(qvdisplay::stringFormatUnit(have + gained), "/" + qvdisplay::stringFormatUnit(need), enough);
    total_->setString(I18N("总计 ") + qvdisplay::stringFormatUnit(gained) + (enough ? I18N(" 已超过需求") : ""));
    total_->setTextColor(enough ? gameSys::redColor : gameSys::whiteColor);
}

void BatchFunctionCtrl::showReached(const std::string& now, const std::string& needed, bool enough) {
    constexpr float kLine = 412;
    reached_->setString(now);
    reached_->setTextColor(enough ? gameSys::whiteColor : gameSys::redColor);
    needed_->setText(needed);
    const float end = reached_->size().w - 2 * needed_->style().outline;  // the outlines of neighbours overlap
    const float left = (kWindow.w - end - needed_->size().w) / 2;
    reached_->setPosition({left, kLine});
    needed_->setPosition({left + end, kLine});
}

Value BatchFunctionCtrl::parameters() const {
    if (options_.from == BatchUse::Sell)
        return Value::record(
            {{"bids", item_["bid"].text() + "_" + std::to_string(number_) + "_" + item_["type"].text()}});
    if (options_.from == BatchUse::Time)
        return Value{
            {"btn_type", item_["btn_type"]},
            {"queue_id", options_.need["queue_id"]},
            {"shop_id", item_["shop_id"]},
            {"bid", item_["bid"]},
            {"num", number_}};
    return Value::record(
        {{"btn_type", item_["attr"]}, {"bid", item_["bid"]}, {"item_id", item_["cid"]}, {"num", number_}});
}

void BatchFunctionCtrl::send() {
    if (number_ <= 0) return;
    const bool sells = options_.from == BatchUse::Sell, ownRecord = sells || options_.from == BatchUse::Props;
    // The caller's list must follow whatever becomes of this pop-up.
    const auto used = [weak = Weak(this), item = item_, count = number_, ownRecord,
                       done = options_.callback](const Value& reply) mutable {
        if (ownRecord && item["num"].present()) item.set("num", std::max(0.0, item["num"].num() - count));
        if (weak) weak.get()->closeSelf();
        if (done) done(ownRecord ? item : reply);
    };
    sendForGood(sells ? serverApi::bag_item_sale : serverApi::bag_opt_bag, parameters(), used);
}

}  // namespace qv
