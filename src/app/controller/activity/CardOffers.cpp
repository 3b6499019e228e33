#include "app/controller/activity/CardOffers.h"

#include "app/controller/activity/ActivityRow.h"
#include "app/navigation/BaseCtrl.h"
#include "app/parts/Purchase.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Size kBox{358, 100};
constexpr int kForMoney = 1, kByRequest = 2;

}  // namespace

CardOffers::CardOffers(BaseCtrl& page, const Value& data, std::string url) : page_(page), url_(std::move(url)) {
    box_ = place(*this, qvdisplay::createScale9Back2(kBox), {265, 376}, kByTop);
    list_ = add<List>(Size{520, 270}, Rows{.height = ActivityRow::kHeight, .fill = [this](Node& cell, std::size_t row) {
                                               fill(cell, offers_.at(row));
                                           }});
    list_->setPosition({10, 0});
    show(data);
}

void CardOffers::show(const Value& data) {
    if (title_) title_->remove();
    title_ = place(
        *box_, qvdisplay::newRichText({kBox.w - 20, 0}, data["title"], {.size = gameSys::fontSize18}),
        {kBox.w / 2, kBox.h / 2});
    offers_ = data["pay_list"];
    list_->refresh(offers_.size());
}

void CardOffers::fill(Node& cell, const Value& offer) {
    auto* row = cell.add<ActivityRow>(cell.size(), offer["title"], list_);
    row->addPrizes(offer["award"], 82);
    row->addNote(offer["text"]);
    if (!offer["btn"].present()) return row->addDone(offer["btn_msg"].text());
    qvButton* button = row->addButton(offer["btn"]["name"].text(), [this, offer] { press(offer); });
    if (offer["btn"]["btn_type"].is(kForMoney)) button->setPosition(button->position() + Vec2{0, 8});
}

void CardOffers::press(const Value& offer) {
    const Value button = offer["btn"];
    const auto answered = [this](const Value& data) { show(data); };
    if (button["btn_type"].is(kForMoney))
        buyWithMoney(*this, offer, [this, answered] { ask(*this, url_, {}, answered); });
    else if (button["btn_type"].is(kByRequest) && button["url"].present())
        page_.act(button["url"].text(), button["param"], scope().wrap(answered), {}, {.oneAtATime = true});
}

}  // namespace qv
