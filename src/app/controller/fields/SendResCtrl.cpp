#include "app/controller/fields/SendResCtrl.h"

#include <algorithm>
#include <cstdio>

#include "app/economy/qvGlobalManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/world.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kGoods{575, 460}, kReceiver{195, 460};
constexpr float kRow = 92, kEdge = 10, kAmount = 66, kColumn = 150;

}  // namespace

SendResCtrl::SendResCtrl(const Value& transport)
    : PopCtrl("SendResCtrl"),
      transport_(transport),
      load_(transport["base"]["support_weight"].integer(), transport["base"]["r_support_tax"].num()),
      capacity_(transport["base"]["support_weight"].integer()) {
    Node& content = *setBackGroundType(2, {.title = I18N("发送资源")}).content;
    const float middle = content.size().h / 2;
    addReceiver(*place(content, qvdisplay::createScale9Back2(kReceiver), {content.size().w - kEdge, middle}, kByRight));
    addGoods(*place(content, qvdisplay::createScale9Back2(kGoods), {kEdge, middle}, kByLeft));
}

void SendResCtrl::addGoods(Node& column) {
    constexpr float kIcon = 46, kPicker = 84;
    for (std::size_t i = 0; i < kFieldResources.size(); ++i) {
        const float middle = kGoods.h - kRow * (static_cast<float>(i) + 0.5f);
        if (i % 2 == 1) place(column, qvdisplay::createStripe({kGoods.w - 10, kRow}), {kGoods.w / 2, middle});
        const double stock = gqvGlobalManager().getResValueByCid(kFieldResources[i].id);
        place<Sprite>(column, {kIcon, middle + 12}, kByMiddle, kFieldResources[i].icon);
        place(column, qvdisplay::newLabel2(qvdisplay::formatNumber(stock), fontSize18), {kIcon, middle - 24});
        constexpr Size kBox{kAmount + 6, 36};
        Node* box = place(column, qvdisplay::createScale9Back4(kBox), {kGoods.w - 12, middle}, kByRight);
        amounts_[i] = place(*box, qvdisplay::newLabel2("0", fontSize20), {kBox.w / 2, kBox.h / 2});
        pickers_[i] = place<CountPicker>(
            column, {kPicker, middle}, kByLeft,
            CountPickerOptions{
                .maxNum = static_cast<int>(std::min<double>(stock, capacity_)),
                .minNum = 0,
                .defaultNum = 0,
                .changed = [this, i](int amount) { change(i, amount); }});
        pickers_[i]->setScale(0.92f);
    }
}

void SendResCtrl::addReceiver(Node& column) {
    constexpr float kMiddle = kReceiver.w / 2, kLine = 30;
    constexpr Size kBox{kReceiver.w - 14, 4 * kLine + 8};
    const Value face = transport_["face"], base = transport_["base"];
    place<FaceButton>(column, {kMiddle, kReceiver.h - 64}, kByMiddle, face, FaceOptions{.noTips = true});
    fit(*place(
            column, qvdisplay::createNicknameLabel(face["sort"].integer(), face["nickname"], fontSize18),
            {kMiddle, kReceiver.h - 128}),
        kBox.w);
    Node* box = place(column, qvdisplay::createScale9Back4(kBox), {kMiddle, kReceiver.h - 150}, kByTop);
    const auto line = [&](int number, std::unique_ptr<Label> text) {
        const float y = kBox.h - 4 - kLine * (static_cast<float>(number) + 0.5f);
        if (number % 2 == 0) place(*box, qvdisplay::createStripe({kBox.w - 8, kLine}), {kBox.w / 2, y});
        return place(*box, std::move(text), {kBox.w / 2, y});
    };
    char rate[16];
    std::snprintf(rate, sizeof rate, " %.1f%%", base["r_support_tax"].num() * 100);
    line(0, qvdisplay::newLabel2(I18N("税率") + rate, fontSize18, darkColor));
    tax_ = line(1, qvdisplay::newLabel2("0", fontSize18, redColor));
    line(2, qvdisplay::newLabel2(I18N("资源运输量"), fontSize18, darkColor));
    arriving_ = line(3, qvdisplay::newLabel2("0", fontSize18));
    place<TimeNode>(column, {kMiddle, 112}, kByMiddle, base["marching_time"], 4.0f);
    column.add<qvButton>(
        Vec2{kMiddle, 56},
        ButtonOptions{.normalPath = "home/btn_b_zd_0.png", .text = I18N("出 发"), .clickCallback = [this] { send(); }});
}

void SendResCtrl::change(std::size_t good, int amount) {
    if (amount == load_.amounts()[good]) return;
    load_.set(good, amount);
    showAmounts();
}

void SendResCtrl::showAmounts() {
    for (std::size_t i = 0; i < pickers_.size(); ++i) {
        amounts_[i]->setText(std::to_string(load_.amounts()[i]));
        fit(*amounts_[i], kAmount);
        if (pickers_[i]->count() != load_.amounts()[i]) pickers_[i]->setCount(load_.amounts()[i]);
    }
    tax_->setText((load_.taxed() > 0 ? "-" : "") + std::to_string(load_.taxed()));
    arriving_->setText(std::to_string(load_.arriving()) + "/" + std::to_string(capacity_));
    fit(*arriving_, kColumn);
}

void SendResCtrl::send() {
    act(serverApi::world_build_team,
        {{"id", transport_["id"]}, {"type", transport_["type"]}, {"support", load_.text()}},
        [this](const Value&) { closeSelf(); }, {}, {.oneAtATime = true});
}

}  // namespace qv
