#include "app/controller/hero/HeroTab.h"

#include <utility>

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/parts/hero/HeroParts.h"
#include "constant/eventSys.h"
#include "constant/serverApi/card.h"
#include "kit/Backs.h"
#include "kit/Place.h"

namespace qv {

HeroTab::HeroTab(HeroFunctionCtrl& page, Value hero) : page_(page), hero_(std::move(hero)) {
    setSize(HeroFunctionCtrl::kContent);
}

void HeroTab::heroChanged(const Value& hero, const Value& details) {
    hero_ = hero;
    show(details["data"]);
}

Node& HeroTab::newLeft() {
    if (left_) left_->remove();
    left_ = add<Node>();
    left_->setSize(kHeroHalf);
    left_->setZ(1);
    return *left_;
}

Node& HeroTab::newRight() {
    if (right_) right_->remove();
    right_ = place(*this, qvdisplay::createWindowPaper(kFunctionHalf), {size().w, 0}, kByBottomRight);
    place(*right_, qvdisplay::createWindowFrame(1, kFunctionHalf), {kFunctionHalf.w / 2, kFunctionHalf.h / 2});
    qvdisplay::addCorner1(*right_);
    return *right_;
}

void HeroTab::requestInfo(std::string_view path, std::function<void(const Value&)> use) {
    Value whom = Value{{"bid", hero_["bid"]}};
    if (path != serverApi::card_qty_info) whom.set("type", hero_["type"]);  // only heroes have aptitudes
    page_.ask(path, whom, right_->scope().wrap(std::move(use)));
}

void HeroTab::addPrice(std::string_view picture, const Value& data, std::string_view path) {
    auto* price = place<CostLine>(
        *right_, {kFunctionHalf.w / 2, 112}, kByMiddle, picture, data["have_item_num"], data["need_item_num"]);
    price->scope().on(eventSys::KEY_SHOPBUY_EVENT, [this, price, path](const Value&) {
        requestInfo(path, [price](const Value& now) { price->setOwned(now["have_item_num"]); });
    });
}

}  // namespace qv
