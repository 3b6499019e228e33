#include "app/controller/shop/ShopBuyCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/economy/qvGlobalManager.h"
#include "app/parts/items/Description.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/shop.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{553, 530}, kText{515, 213}, kCount{515, 100};
constexpr float kMiddle = kWindow.w / 2;
constexpr int kExchange = 8;  // the shop that barters

}  // namespace

ShopBuyCtrl::ShopBuyCtrl(const Value& goods, int from, bool isMin)
    : PopCtrl("ShopBuyCtrl", {.size = kWindow}), goods_(goods), from_(from), isMin_(isMin) {
    board_ = setBackGroundType(1, {}).content;
    ask(serverApi::shop_info, {{"from", from_}, {"shop_id", goods_["shop_id"]}},
        [this](const Value& data) { updateContentView(data, count_); });
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) {  // he may have bought gems
        if (!picker_) return;
        picker_->reset(most(), 1, count_);
        changed(picker_->count());
    });
}

void ShopBuyCtrl::updateContentView(const Value& data, int count) {
    if (content_) content_->remove();
    content_ = nullptr;
    picker_ = nullptr;
    number_ = nullptr;
    cost_ = nullptr;
    offer_ = data;
    from_ = data["from"].integer(from_);
    count_ = count;
    if (!data.present()) return;
    content_ = board_->add<Node>();
    content_->setSize(kWindow);
    const Value info = data["info"];
    addGoods(info, data["mynum"]);
    if (info["limit_status"].num() == 0) addCount(data, count);
    content_
        ->add<qvButton>(
            Vec2{kMiddle, 40},
            ButtonOptions{.text = I18N(from_ == kExchange ? "兑 换" : "购 买"), .clickCallback = [this] { buy(); }})
        ->setUsable(info["money"]["num"].present());
}

void ShopBuyCtrl::addGoods(const Value& info, const Value& owned) {
    constexpr float kFace = kWindow.h - 66, kLeft = 130;
    auto face = std::make_unique<FaceButton>(info["face"], FaceOptions{.noTips = true});
    face->setNumVisibleMethod(false);
    place(*content_, std::move(face), {70, kFace});
    auto* name = place(
        *content_, qvdisplay::createNicknameLabel(info["face"]["sort"].integer(), info["name"], fontSize24),
        {kLeft, kFace + 20}, kByLeft);
    fit(*name, kWindow.w - kLeft - 50);
    const Node* caption =
        place(*content_, qvdisplay::newLabel2(I18N("已拥有"), fontSize18, darkColor), {kLeft, kFace - 20}, kByLeft);
    place(
        *content_, qvdisplay::newLabel2(owned.text("0"), fontSize18, yellowColor),
        {kLeft + 10 + caption->size().w, kFace - 20}, kByLeft);
    Node* box = place(*content_, qvdisplay::createScale9Back2(kText), {kMiddle, kWindow.h - 126}, kByTop);
    addDescription(
        *box, info["desc"], {14, 10, kText.w - 28, kText.h - 20},
        {.size = fontSize18, .color = darkColor, .outline = 0});
}

void ShopBuyCtrl::addCount(const Value& data, int count) {
    constexpr float kLine = kCount.h - 24;
    const Value money = data["info"]["money"];
    Node* box = place(*content_, qvdisplay::createScale9Back2(kCount), {kMiddle, 76}, kByBottom);
    const auto caption = [&](const char* text, float left) {
        const Node* label =
            place(*box, qvdisplay::newLabel2(I18N(text), fontSize18, darkColor), {left, kLine}, kByLeft);
        return left + label->size().w + 10;
    };
    number_ = place(*box, qvdisplay::newLabel2("", fontSize20), {caption("购买数量", 20), kLine}, kByLeft);
    cost_ = place(
        *box, createMoneyText(money["type"], "", {.fontSize = fontSize20, .iconScale = 0.6f}),
        {caption("花费", 290), kLine}, kByLeft);
    const int most = this->most();
    picker_ = place<CountPicker>(
        *box, {kCount.w / 2, 30}, kByMiddle,
        CountPickerOptions{
            .maxNum = most, .defaultNum = std::min(count, most), .changed = [this](int chosen) { changed(chosen); }});
}

// What the shop sells at once and the player can pay, in the offer's own kind of money.
int ShopBuyCtrl::most() const {
    const Value money = offer_["info"]["money"];
    const double price = money["num"].num();
    double most = offer_["buylimit"].num(1);
    if (!isMin_ && price > 0)
        most = std::min(most, std::floor(gqvGlobalManager().getResValueByCid(money["type"]) / price));
    return static_cast<int>(std::clamp(most, 1.0, 1e6));
}

void ShopBuyCtrl::changed(int count) {
    const Value money = offer_["info"]["money"];
    count_ = count;
    number_->setText(std::to_string(count));
    cost_->setString(numberText(count * money["num"].num()));
}

void ShopBuyCtrl::buy() {
    const Value parm{{"from", from_}, {"num", count_}, {"shop_id", offer_["info"]["shop_id"]}};
    // Others show what the player owns: they hear of a purchase even when this pop-up has been closed meanwhile.
    const auto bought = [weak = Weak(this), count = count_](const Value& reply) {
        if (weak) weak.get()->updateContentView(reply["data"], count);
        Loop::get().events.dispatch(eventSys::KEY_SHOPBUY_EVENT, reply["data"]);
    };
    sendForGood(from_ == kExchange ? serverApi::shop_guild_shop_exec : serverApi::shop_buy, parm, bought);
}

}  // namespace qv
