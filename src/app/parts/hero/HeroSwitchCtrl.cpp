#include "app/parts/hero/HeroSwitchCtrl.h"

#include <algorithm>

#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/card.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr Size kStrip{335, 50};
constexpr float kFromEdge = 42;

}  // namespace

HeroSwitchCtrl::HeroSwitchCtrl(Value heroes, std::function<void()> changed)
    : heroes_(std::move(heroes)), changed_(std::move(changed)) {
    if (!heroes_["heroList"].present()) heroes_.set("heroList", Value::list());
    setSize(kStrip);
    const auto arrow = [this](float x, void (HeroSwitchCtrl::*step)()) {
        return add<qvButton>(
            Vec2{x, kStrip.h / 2}, ButtonOptions{
                                       .size = Size{60, 80},
                                       .normalPath = "home/btn_nx.png",
                                       .scale = 0.75f,
                                       .quick = true,
                                       .clickCallback = [this, step] { (this->*step)(); }});
    };
    previousBtn_ = arrow(kFromEdge, &HeroSwitchCtrl::previous);
    previousBtn_->setFlippedX(true);
    nextBtn_ = arrow(kStrip.w - kFromEdge, &HeroSwitchCtrl::next);
}

void HeroSwitchCtrl::setArrowVisible(bool visible) {
    previousBtn_->setVisible(visible);
    nextBtn_->setVisible(visible);
}

std::size_t HeroSwitchCtrl::index() const { return static_cast<std::size_t>(heroes_["curIndex"].integer(1) - 1); }
Value HeroSwitchCtrl::getCurHeroData() const { return list().at(index()); }

int HeroSwitchCtrl::find(const Value& bid) const {
    for (std::size_t i = 0; i < list().size(); ++i)
        if (list().at(i)["bid"].sameText(bid)) return static_cast<int>(i);
    return -1;
}

Value HeroSwitchCtrl::heroWith(const Value& bid) const {
    const int at = find(bid);
    return list().at(at);
}

void HeroSwitchCtrl::show(std::size_t index) {
    heroes_.set("curIndex", index + 1);
    if (changed_) changed_();
}

void HeroSwitchCtrl::next() {
    const Value pages = heroes_["extData"];
    const int page = pages["curPage"].integer();
    if (index() + 1 < list().size())
        show(index() + 1);
    else if (pages["selTag"].present() && page < pages["pageNum"].integer())
        askForMore(page + 1);
    else
        show(0);
}

void HeroSwitchCtrl::previous() { show(index() > 0 ? index() - 1 : std::max<std::size_t>(list().size(), 1) - 1); }

void HeroSwitchCtrl::askForMore(int page) {
    Value pages = heroes_["extData"];
    ask(*this, serverApi::hero_list, Value{{"role_type", pages["selTag"].integer() - 1}, {"page", page}},
        [this, pages, page](const Value& data) mutable {
            const Value more = data["hero_list"];
            // A page other than the one asked for would come again and again.
            const bool asked = data["page"].integer(page) == page;
            pages.set("curPage", page);
            pages.set("pageNum", asked ? data["page_num"].integer(1) : page);
            if (asked)
                for (const Value& hero : more.rows())
                    if (find(hero["bid"]) < 0) list().push(hero);
            next();
        });
}

void HeroSwitchCtrl::updateHeroData(const Value& card, const Value& usedUp) {
    if (!card.present()) return;
    const Value shown = getCurHeroData()["bid"];
    Value pages = heroes_["extData"];
    for (const Value& bid : usedUp.rows()) {
        const int at = find(bid), page = pages["curPage"].integer();
        if (at < 0) continue;
        list().eraseAt(at);
        if (page > 0 && page < pages["pageNum"].integer())
            pages.set("curPage", page - 1);  // somebody has moved up to it
    }
    for (std::size_t i = 0; i < list().size(); ++i)
        if (list().at(i)["bid"].sameText(card["bid"])) list().setAt(i, card);
    if (const int at = find(shown); at >= 0)
        heroes_.set("curIndex", at + 1);
    else  // he has been used up himself: whoever stands in his place now
        show(std::min(index(), std::max<std::size_t>(list().size(), 1) - 1));
}

}  // namespace qv
