#include "app/controller/bag/BagContentCtrl.h"

#include <utility>

#include "app/controller/bag/ItemActions.h"
#include "app/guide/Guide.h"
#include "app/parts/items/ItemPanel.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/ItemGrid.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kContent{800, 500}, kGrid{484, 485};
constexpr std::size_t kColumns = 5;

std::size_t placeOf(const Value& things, const Value& id, std::size_t otherwise, std::string_view field = "bid") {
    for (std::size_t i = 0; id.present() && i < things.size(); ++i)
        if (things.at(i)[field].sameText(id)) return i;
    return otherwise;
}

bool canBeCombined(const Value& thing) {
    return thing["part_num"].present() && thing["num"].num() >= thing["part_num"].num();
}

}  // namespace

BagContentCtrl::BagContentCtrl(const Value& choice)
    : BagContentCtrl(choice["url"].text(), choice["parm"], {.title = choice["title"].text()}) {
    choice_ = choice;
}

// Tasks and tutorial know the bag and its choosers by one name.
BagContentCtrl::BagContentCtrl(std::string_view api, const Value& parm, WindowOptions options)
    : PopCtrl("BagContentCtrl"), api_(api), parm_(parm), options_(std::move(options)) {}

void BagContentCtrl::onQVEnter() {
    const bool tabs = !options_.tabs.textArray.empty();
    window_ = setBackGroundType(2, options_);
    Node& content = *window_.content;
    detail_ = place<Node>(content, {4, 5}, kByBottomLeft);
    detail_->setSize(ItemPanel::kSize);
    place<ColourBox>(content, {305, kContent.h / 2}, kByMiddle, Colour{52, 75, 94}, Size{1, kContent.h - 20});
    grid_ = place<ItemGrid>(
        content, {kContent.w - 9, kContent.h / 2}, kByRight, kGrid,
        ItemGridOptions{
            .columns = kColumns,
            .tapped =
                [this](std::size_t, const Value& thing) {
                    if (thing["bid"].sameText(chosen_)) return;
                    chosen_ = thing["bid"];
                    showChosen();
                },
            .dotted = canBeCombined,
            .lastShown =
                [this] {
                    if (const int next = things_.nextPage()) load(next);
                }});
    grid_->show(things_.items());
    if (!tabs) show(parm_);
}

// The list ----------------------------------------------------------------------------------------------------------

void BagContentCtrl::show(const Value& parm) {
    parm_ = parm;
    things_.restart();
    chosen_ = {};
    message_.clear();
    grid_->show(things_.items());
    detail_->removeChildren();
    load(1);
}

// The chosen thing stays it, as long as there is one left.
void BagContentCtrl::reload() {
    const Value chosen = chosen_;
    show(parm_);
    chosen_ = chosen;
}

void BagContentCtrl::topCallback() {
    if (std::exchange(isAway_, false)) reload();
}

void BagContentCtrl::load(int page) {
    Value parm = parm_.copy();
    parm.set("page", page);
    const int ticket = things_.ticket();
    const auto come = [this, ticket](const Value& data) {
        const Value shown = lookedAt();
        if (things_.accept(ticket, data)) accept(data, shown);
    };
    const auto failed = [this, ticket] {
        things_.failed(ticket);
        grid_->missedPage();
    };
    ask(api_, parm, come, failed);
}

void BagContentCtrl::accept(const Value& data, const Value& shown) {
    message_ = data[data["msg"].present() ? "msg" : "info"].text();
    if (things_.page() <= 1) return refresh(0);
    grid_->refresh(things_.items());
    if (!lookedAt().same(shown)) showChosen();  // this page tells it anew; else what is looked at stays as it is
}

Value BagContentCtrl::lookedAt() const {
    const Value things = things_.items();
    return things.at(placeOf(things, chosen_, 0));
}

void BagContentCtrl::refresh(std::size_t otherwise) {
    const Value things = things_.items();
    if (otherwise >= things.size()) otherwise = 0;
    const bool isGone = placeOf(things, chosen_, things.size()) == things.size();
    const std::size_t at = placeOf(things, chosen_, otherwise);
    chosen_ = things.at(at)["bid"];
    grid_->choose(at);
    grid_->refresh(things);
    showChosen();
    if (isGone && question_) question_.get()->closeSelf();
}

void BagContentCtrl::merge(int ticket, const Value& changed) {
    if (ticket != things_.ticket()) return;
    const std::size_t before = placeOf(things_.items(), chosen_, 0);
    things_.merge(changed);
    refresh(before / kColumns * kColumns);
}

void BagContentCtrl::replace(int ticket, const Value& record) {
    if (ticket != things_.ticket()) return;
    things_.replace(record);
    refresh(0);
}

void BagContentCtrl::showLeft(int ticket, const Value& record) {
    if (ticket != things_.ticket()) return;
    record["num"].num() > 0 ? things_.replace(record) : things_.remove(record["bid"]);
    refresh(0);
}

// The chosen one ----------------------------------------------------------------------------------------------------

void BagContentCtrl::showChosen() {
    constexpr float kWrap = 250;
    detail_->removeChildren();
    if (things_.items().size() == 0) {
        auto text = qvdisplay::newLabel2(message_, gameSys::fontSize18, gameSys::darkColor);
        text->setBox({kWrap, 0}, AlignX::Middle);
        place(*detail_, std::move(text), {ItemPanel::kSize.w / 2, ItemPanel::kSize.h / 2});
        return;
    }
    if (auto panel = createItemPanel(*this, lookedAt())) panel_ = Weak(detail_->add(std::move(panel)));
}

Node* BagContentCtrl::getTaskButton(int step, const Value& task) {
    if (!grid_) return nullptr;
    const Value things = things_.items(), wanted = task["card_id"];
    const bool isChosen = !wanted.present() || lookedAt()["cid"].sameText(wanted);
    if (step == kDoIt) return panel_ && isChosen ? panel_.get()->mainButton() : nullptr;
    if (step != kWanted) return BaseCtrl::getTaskButton(step, task);
    const std::size_t place = placeOf(things, wanted, things.size(), "cid");
    if (isChosen || place == things.size()) return nullptr;
    Node* thing = grid_->face(place);
    return thing ? thing : grid_;
}

void BagContentCtrl::bringIntoView(int step, const Value& task) {
    if (step == kWanted) grid_->reveal(placeOf(things_.items(), task["card_id"], 0, "cid"));
}

}  // namespace qv
