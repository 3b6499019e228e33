#include "app/controller/pay/PayCtrl.h"

#include <utility>

#include "app/controller/pay/GiftPack.h"
#include "app/controller/pay/ProductList.h"
#include "app/navigation/Screens.h"
#include "app/parts/RedDots.h"
#include "base/Loop.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "kit/AniSprite.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kContent = GiftPack::kSize;
constexpr float kColumn = 120, kCell = 84;
constexpr int kProducts = 1, kPack = 2;

}  // namespace

PayCtrl::PayCtrl() : PopCtrl("PayCtrl") {
    initView();
    showView<ProductList>(Value::list());  // with its way out, however long the answer takes
    requestData(Again::No);
}

void PayCtrl::requestData(Again again) {
    ask(
        serverApi::pay_pay_gift_list, {}, [this](const Value& data) { upDateTableView(data); },
        [this, again] {
            if (again == Again::No) closeSelf();  // nothing can be bought here
        });
}

void PayCtrl::initView() {
    const Vec2 middle{size().w / 2 + 40, size().h / 2};
    const float edge = (kContent.w + kColumn) / 2;
    left_ = place<Node>(*this, middle - Vec2{edge, 0}, kByLeft);
    left_->setSize(kContent);
    column_ = add<List>(Size{kColumn, kContent.h}, Rows{.height = kCell, .fill = [this](Node& cell, std::size_t row) {
                                                            fillOffer(cell, row);
                                                        }});
    column_->setPosition(middle + Vec2{edge - kColumn, -kContent.h / 2});
    addVipButton();
}

void PayCtrl::addVipButton() {
    constexpr Size kVip{82, 97};
    auto* vip = add<qvButton>(
        left_->position() + Vec2{kVip.w / 2 - 8, kContent.h / 2 - 36},
        ButtonOptions{.size = kVip, .clickCallback = [] { pushScreen("VipInfoCtrl"); }});
    vip->setZ(10);
    vip->add(newAniSprite("animation/vip_ani.plist", {.frameTime = 0.1, .opacity = 255}))
        ->setPosition({kVip.w / 2, kVip.h / 2});
    bindRedDots(scope(), {{vip, kREDDOT_AWARD_VIP, {.offset = {-12, -12}}}});
}

// The offers ---------------------------------------------------------------------------------------------------------

void PayCtrl::upDateTableView(const Value& data) {
    offers_ = data["list"];
    received_ = Loop::get().clock.steady();
    column_->refresh(offers_.size());
    if (content_) std::exchange(content_, nullptr)->remove();
    choose(selected_ < offers_.size() ? selected_ : 0);
}

void PayCtrl::fillOffer(Node& cell, std::size_t row) {
    const Value offer = offers_.at(row);
    const Vec2 middle{kColumn / 2, kCell / 2};
    const bool chosen = row == selected_;
    cell.add<qvButton>(
        middle, ButtonOptions{
                    .normalPath = "home/vip_btn_" + offer["bg"].text() + ".png",
                    .swallowTouches = false,
                    .boxNode = column_,
                    .isScale = false,
                    .clickCallback = [this, row] { choose(row); }});
    if (chosen) place<Sprite>(cell, middle, kByMiddle, "home/vip_btn_0.png");
    auto name = qvdisplay::newLabel2(offer["name"], fontSize18, chosen ? whiteColor : yellowColor);
    fit(*place(cell, std::move(name), middle), kColumn - 12);
}

void PayCtrl::choose(std::size_t row) {
    selected_ = row;
    column_->refresh();
    showOffer();
}

// The chosen one -----------------------------------------------------------------------------------------------------

template <class View, class... Arguments>
void PayCtrl::showView(Arguments&&... arguments) {
    if (content_) content_->remove();
    auto* view = left_->add<View>(std::forward<Arguments>(arguments)..., [this] { closeSelf(); });
    guildbackBtn = view->closeButton();
    content_ = view;
}

void PayCtrl::showOffer() {
    const Value offer = offers_.at(selected_);
    if (offer["show_type"].is(kPack))
        showView<GiftPack>(offer, received_, [this] { requestData(Again::Yes); });
    else if (offer["show_type"].is(kProducts) || !content_)
        showView<ProductList>(offer["list"]);  // empty for what this client does not know
}

}  // namespace qv
