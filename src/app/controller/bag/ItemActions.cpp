#include "app/controller/bag/ItemActions.h"

#include <algorithm>

#include "app/controller/bag/BagContentCtrl.h"
#include "app/controller/bag/ComposeStoneCtrl.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/hero/HeroChange.h"
#include "app/parts/items/BatchFunctionCtrl.h"
#include "app/parts/items/ItemPanel.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/room.h"
#include "constant/serverApi/shop.h"

namespace qv {

namespace {

using Action = void (*)(BagContentCtrl&, const Value& item);

// What changes things ----------------------------------------------------------------------------------------------

// The answer's list of changed things; without one the whole list is asked for again.
Reply mergeInto(BagContentCtrl& bag) {
    return [&bag, ticket = bag.ticket()](const Value& reply) {
        if (reply["c_action"].present()) bag.leadsAway();
        const Value changed = reply["data"]["list"];
        if (changed.present())
            bag.merge(ticket, changed);
        else if (ticket == bag.ticket())
            bag.reload();
    };
}

void exchange(BagContentCtrl& bag, const Value& item, int type) {
    bag.sendRequest(serverApi::shop_exchange_card, Value{{"bid", item["bid"]}, {"type", type}}, mergeInto(bag));
}

void combinePieces(BagContentCtrl& bag, const Value& item) { exchange(bag, item, faceKind::kEquip); }
void callHero(BagContentCtrl& bag, const Value& item) { exchange(bag, item, faceKind::kHero); }

void combineBlueprint(BagContentCtrl& bag, const Value& item) {
    constexpr int kCombine = 103;
    bag.sendRequest(serverApi::bag_opt_bag, Value{{"btn_type", kCombine}, {"bid", item["bid"]}}, mergeInto(bag));
}

void takeGemsOut(BagContentCtrl& bag, const Value& item) {
    const auto taken = [&bag, ticket = bag.ticket()](const Value& data) { bag.replace(ticket, data); };
    bag.act(serverApi::do_off_equip_stone, Value{{"bid", item["bid"]}}, taken);
}

void choosePieces(BagContentCtrl& bag, const Value& item, BatchUse use) {
    const auto changed = [&bag, ticket = bag.ticket()](const Value& left) { bag.showLeft(ticket, left); };
    auto window =
        std::make_unique<BatchFunctionCtrl>(item, BatchOptions{.from = use, .callback = bag.scope().wrap(changed)});
    bag.asksAbout(*window);
    gqvLayerManager().push(std::move(window));
}

void sell(BagContentCtrl& bag, const Value& item) { choosePieces(bag, item, BatchUse::Sell); }

void useIt(BagContentCtrl& bag, const Value& item) {
    constexpr int kOpen = 15;  // the answer tells what has become of the things
    const bool atOnce = item["dis_panel"].present();
    if (!atOnce && !item["num"].is(1)) return choosePieces(bag, item, BatchUse::Props);
    // The record itself: a window that asks how many to sell counts from there.
    const auto used = [&bag, ticket = bag.ticket(), left = Value(item)](const Value&) mutable {
        left.set("num", std::max(0.0, left["num"].num() - 1));
        bag.showLeft(ticket, left);
    };
    bag.sendRequest(
        serverApi::bag_opt_bag,
        Value{{"btn_type", item["attr"]}, {"bid", item["bid"]}, {"item_id", item["cid"]}, {"num", 1}},
        atOnce && item["attr"].is(kOpen) ? mergeInto(bag) : Reply(used));
}

void sellArtifact(BagContentCtrl& bag, const Value& item) {
    const auto sold = [&bag, ticket = bag.ticket(), item](const Value&) {
        bag.showLeft(ticket, Value{{"bid", item["bid"]}});
    };
    bag.act(serverApi::bag_item_sale, Value::record({{"bids", item["bid"].text() + "_1_7"}}), sold);
}

// Where else it leads ----------------------------------------------------------------------------------------------

void fuse(BagContentCtrl& bag, const Value&) {
    const auto fused = [&bag, ticket = bag.ticket()] {
        if (ticket == bag.ticket()) bag.reload();
    };
    gqvLayerManager().push(std::make_unique<ComposeStoneCtrl>(bag.scope().wrap(fused)));
}

void split(BagContentCtrl&, const Value&) {
    const Value house = HOMEMAP_DATA[std::to_string(gameSys::kBUILD_ID_FENJIEWU)];
    if (house["is_open"].is(0)) return gqvAlertManager().createAlertView1(house["tips"]);
    gqvSceneManager().replaceSceneWithName("SplitRebornScene");
}

void forge(BagContentCtrl& bag, const Value&) {
    if (gqvSceneManager().getCureSceneName() == "BlackSmithScene") return bag.closeSelf();
    gqvSceneManager().replaceSceneWithName("BlackSmithScene");
}

void share(BagContentCtrl& bag, const Value& item) {
    constexpr int kThing = 205;
    bag.act(
        serverApi::room_do_share, Value{
                                      {"share_type", kThing},
                                      {"name", item["name"]},
                                      {"type", item["type"]},
                                      {"cid", item["cid"]},
                                      {"bid", item["bid"]}});
}

// To the place for which it was chosen -----------------------------------------------------------------------------

// What it changes counts also when the player has closed the chooser meanwhile.
void putThere(BagContentCtrl& bag, const Value& item, const char* field, std::function<void(const Value& data)> done) {
    Value parm = bag.choice()["wear"].copy();
    parm.set(field, item["bid"]);
    const auto worn = [chooser = Weak(&bag), done = std::move(done)](const Value& reply) {
        if (chooser) chooser.get()->closeSelf();
        done(reply["data"]);
    };
    bag.sendForGood(serverApi::card_do_active, parm, worn, {}, {.oneAtATime = true});
}

void wear(BagContentCtrl& bag, const Value& item) {
    putThere(bag, item, "equip_bid", [](const Value& data) {
        if (data["hero_data"].present()) announceHero(data["hero_data"]);
    });
}

void setGem(BagContentCtrl& bag, const Value& item) {
    putThere(bag, item, "stone_bid", [details = bag.choice()["details"]](const Value& data) {
        Value told = details.present() ? details.copy() : Value::record();
        told.set("data", data);
        announceHero(data["hero_data"], told);
    });
}

void joinTeam(BagContentCtrl& bag, const Value& hero) {
    putThere(bag, hero, "bid", [](const Value&) {});
}

void wearArtifact(BagContentCtrl& bag, const Value& item) {
    putThere(bag, item, "equip_bid", [](const Value& data) {
        Loop::get().events.dispatch(eventSys::SENIOR_EQUIP_REFRESH, data);
    });
}

// The views ---------------------------------------------------------------------------------------------------------

struct Deed {
    const char* text = nullptr;
    Action action = nullptr;
    bool main = true;
};

struct View {
    std::string_view func;
    ItemLook look;
    Deed left{}, right{};  // one alone stands in the middle
    bool shared = false;
};

using Line = ItemLook::Line;
using Body = ItemLook::Body;
constexpr bool kOther = false;  // not the main button

constexpr View kViews[] = {
    {"1", {Line::Owned, Body::Tips}, {"合 成", combinePieces}},
    {"2", {Line::Strength, Body::Equipment}, {"卸石", takeGemsOut, kOther}, {"分 解", split, kOther}, true},
    {"3", {Line::Owned, Body::Tips}, {"合 成", callHero}},
    {"4", {Line::None, Body::Gem}, {"合 成", fuse}},
    {"5|6", {Line::Owned, Body::Description, true}, {"使 用", useIt}, {"出 售", sell, kOther}},
    {"6", {Line::Owned, Body::Description, true}, {"出 售", sell, kOther}},
    {"9", {Line::Strength, Body::Equipment}, {"穿 戴", wear}},
    {"10", {Line::Level, Body::HerosEquipment}, {"上阵", joinTeam}},
    {"16", {Line::None, Body::Gem}, {"镶嵌", setGem}},
    {"23|6", {Line::Owned, Body::Product, true}, {"去锻造", forge}, {"出 售", sell, kOther}},
    {"24|6", {Line::Owned, Body::Tips, true}, {"合 成", combineBlueprint}, {"出 售", sell, kOther}},
    {"25", {Line::MainGainAndMost, Body::Artifact}, {"出 售", sellArtifact, kOther}, {}, true},
    {"25|9", {Line::MainGain, Body::Artifact}, {"穿 戴", wearArtifact}},
};

bool holdsGems(const Value& item) {
    return std::ranges::any_of(std::initializer_list<const char*>{"1", "2", "3", "4"}, [&](const char* place) {
        const Value slot = item["stone_list"][place];
        return slot.present() && slot["status"].num() == 0;
    });
}

}  // namespace

std::unique_ptr<ItemPanel> createItemPanel(BagContentCtrl& bag, const Value& item) {
    const auto* view = std::ranges::find(kViews, item["func"].text(), &View::func);
    if (view == std::end(kViews)) return nullptr;
    std::vector<ItemButton> buttons;
    for (const Deed& deed : {view->left, view->right}) {
        if (!deed.action || (deed.action == takeGemsOut && !holdsGems(item))) continue;
        buttons.push_back({I18N(deed.text), [&bag, item, action = deed.action] { action(bag, item); }, deed.main});
    }
    const auto shareIt = [&bag, item] { share(bag, item); };
    return std::make_unique<ItemPanel>(
        item, view->look, buttons, view->shared ? std::function<void()>(shareIt) : nullptr);
}

}  // namespace qv
