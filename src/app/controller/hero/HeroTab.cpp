#include "app/controller/hero/HeroTab.h"

#include <utility>

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/parts/hero/HeroParts.h"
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
    const Value whom = Value{{"type", hero_["type"]}, {"bid", hero_["bid"]}};
    page_.ask(path, whom, right_->scope().wrap(std::move(use)));
}

}  // namespace qv
