#include "app/controller/lord/LordArtifacts.h"

#include "app/controller/lord/ArtifactBag.h"
#include "app/controller/lord/ArtifactCards.h"
#include "app/controller/lord/ArtifactPanel.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/main.h"

namespace qv {

namespace {

constexpr float kAside = 227;  // a worn artifact's card stands this far left of the middle
enum Status { kEmpty = 1 };

}  // namespace

LordArtifacts::LordArtifacts(BaseCtrl& page, std::function<void()> changeHead)
    : page_(page), changeHead_(std::move(changeHead)) {
    requestWorn();
    page.scope().on(eventSys::SENIOR_EQUIP_REFRESH, [this](const Value& data) { changed(data); });
    page.scope().on(eventSys::SENIOR_EQUIP, [this](const Value& data) {
        if (bag_) bag_.get()->merge(data["list"]);
        refined_ = true;
        if (isOnTop(*this)) cameBack();  // he has not waited for the answer
    });
}

void LordArtifacts::cameBack() {
    if (std::exchange(refined_, false)) requestWorn();
}

void LordArtifacts::requestWorn() {
    page_.ask(serverApi::main_master_info, {}, [this](const Value& data) { showWorn(data); });
}

std::unique_ptr<Node> LordArtifacts::createBag(Size size) {
    auto bag = std::make_unique<ArtifactBag>(
        size, ArtifactBag::Calls{
                  .tapped = [this](const Value& artifact) { compare(artifact); },
                  .better = [this](const Value& artifact) { return better(artifact); }});
    bag_ = Weak(bag.get());
    return bag;
}

void LordArtifacts::changed(const Value& data) {
    if (data["equip"].present()) showWorn(data);
    if (bag_ && data["list"].present()) bag_.get()->merge(data["list"]);
}

void LordArtifacts::showWorn(const Value& data) {
    refined_ = false;
    places_ = data["equip"];
    worst_ = data["remind"];
    if (panel_) panel_->remove();
    panel_ = add<ArtifactPanel>(
        places_,
        ArtifactPanel::Calls{.tapped = [this](const Value& place) { tapPlace(place); }, .changeHead = changeHead_});
    setSize(panel_->size());
    if (bag_) bag_.get()->refresh();
}

bool LordArtifacts::better(const Value& artifact) const {
    const Value worst = worst_[artifact["equip_type"].text()];
    return worst.present() && worst.num() < artifact["sort"].num();
}

void LordArtifacts::tapPlace(const Value& place) {
    if (!place["status"].present()) {
        if (!place["bid"].present()) return;
        showCards({{.artifact = place, .worn = true}}, page_.size().w / 2 - kAside);
        panel_->mark(place["equip_type"]);
    } else if (place["status"].is(kEmpty)) {
        const Value kind = place["equip_type"];
        pushScreen(
            "BagContentCtrl", Value{
                                  {"url", std::string(serverApi::choose_bag_list)},
                                  {"parm", {{"equip_type", kind}, {"type", kArtifactBag}}},
                                  {"wear", {{"type", kArtifactBag}, {"position", kind}}},
                                  {"title", I18N("装备穿戴")}});
    }
}

void LordArtifacts::compare(const Value& artifact) {
    const Value worn = places_[artifact["equip_type"].text()];
    const auto refineIt = [=, this] { refine(worn, artifact); };
    const auto wearIt = [=, this] { wear(artifact); };
    const auto sellIt = [=, this] { sell(artifact); };
    std::vector<ArtifactCard> cards;
    if (worn["bid"].present())
        cards.push_back({.artifact = worn, .worn = true, .buttons = {{I18N("洗 炼"), refineIt}}});
    cards.push_back(
        {.artifact = artifact, .buttons = {{I18N("装 备"), wearIt, better(artifact)}, {I18N("出 售"), sellIt}}});
    showCards(cards, page_.size().w / 2);
    if (worn["bid"].present()) panel_->mark(worn["equip_type"]);
}

void LordArtifacts::showCards(const std::vector<ArtifactCard>& cards, float middle) {
    if (cards_) cards_.get()->remove();
    const auto closed = [this] {
        if (panel_) panel_->mark({});
        if (bag_) bag_.get()->unmark();
    };
    cards_ = Weak(page_.add<ArtifactCards>(page_, cards, middle, closed));
}

void LordArtifacts::refine(const Value& worn, const Value& material) {
    if (material["is_lock"].num() == 1) return gqvAlertManager().createAlertView1(I18N("材料已锁定"));
    pushScreen("SeniorEquipCtrl", Value{{"worn", worn}, {"material", material}});
}

void LordArtifacts::wear(const Value& artifact) {
    const Value place = places_[artifact["equip_type"].text()]["position"];
    page_.act(
        serverApi::card_do_active_equip_master, Value{{"position", place}, {"equip_bid", artifact["bid"]}},
        [this](const Value& data) { changed(data); });
}

void LordArtifacts::sell(const Value& artifact) {
    const Value bid = artifact["bid"];
    page_.act(
        serverApi::bag_item_sale, Value{{"bids", bid.text() + "_1_" + std::to_string(kArtifactBag)}},
        [this, bid](const Value&) {
            if (bag_) bag_.get()->remove(bid);
        });
}

}  // namespace qv
