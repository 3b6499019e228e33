#include "app/controller/activity/GrowthFund.h"

#include "app/controller/activity/ActivityRow.h"
#include "app/navigation/BaseCtrl.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kBox{358, 82};
constexpr Vec2 kBoxAt{10, 382}, kPurchase{450, 327};

}  // namespace

GrowthFund::GrowthFund(BaseCtrl& page, const Value& data) : page_(page), data_(data) {
    const Value title = data["title"];
    Node* box = place(*this, qvdisplay::createScale9Back2(kBox), kBoxAt, kByTopLeft);
    const std::string about = I18N(
        "              只需购买成长基金 \n    就会获得高达%d钻石的稳定返还~\n             VIP%d及以上玩家可购买",
        title["num"].integer(), title["vip_limit"].integer());
    place(*box, qvdisplay::newRichText({}, about, {.size = fontSize18}), {kBox.w / 2, kBox.h / 2});
    list_ = add<List>(Size{520, 295}, Rows{.height = ActivityRow::kHeight, .fill = [this](Node& cell, std::size_t row) {
                                               fill(cell, data_["list"].at(row));
                                           }});
    list_->setPosition({10, 0});
    showClaims(*list_, data["list"], "button");
    addPurchase();
}

void GrowthFund::addPurchase() {
    if (purchase_) purchase_->remove();
    purchase_ = add<Node>();
    purchase_->setPosition(kPurchase);
    const Value state = data_["button"];
    if (state.is(kTaken)) {
        place<Sprite>(*purchase_, {-50, 0}, kByMiddle, "home/checked.png")->setScale(0.7f);
        place(*purchase_, qvdisplay::newLabel2(I18N("已购买"), fontSize24, yellowColor), {-28, 0}, kByLeft);
        return;
    }
    if (!state.is(kShut) && !state.is(kOpen)) return;
    const auto bought = [this](const Value&) {
        data_.set("button", kTaken);
        for (Value payment : data_["list"].rows()) payment.set("button", kOpen);
        addPurchase();
        list_->refresh();
    };
    const auto buy = [this, bought] { page_.act(serverApi::licai_buy, {}, scope().wrap(bought)); };
    purchase_->add<qvButton>(Vec2{}, ButtonOptions{.look = Look::Go, .text = I18N("购 买"), .clickCallback = buy})
        ->setDarkEnabled(state.is(kShut));
}

void GrowthFund::fill(Node& cell, Value payment) {
    auto* row = cell.add<ActivityRow>(cell.size(), payment["title"], list_);
    row->addPrizes(Value::list({payment["face"]}), 0);
    constexpr float kText = 110, kButton = 140;
    fit(*place(*row, qvdisplay::newLabel2(payment["text"], fontSize18), {kText, 50}, kByLeft),
        cell.size().w - kText - kButton);
    row->addClaim(payment["button"], [this, payment] {
        const auto taken = [this, payment = payment](const Value&) mutable {
            payment.set("button", kTaken);
            list_->refresh();
        };
        page_.act(serverApi::licai_award, {{"level", payment["level"]}}, scope().wrap(taken));
    });
}

}  // namespace qv
