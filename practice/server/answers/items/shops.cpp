// The shop, where gems buy goods, and the black market, whose offers change every few hours.
#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/shop.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/activities/Gifts.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Moments.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr int kMostAtOnce = 99, kBlueprint = 23;
constexpr double kMuch = 500;  // nobody pays more by a slip of the finger

// The tabs of the shop.
int categoryOf(const Value& thing) {
    constexpr int kCommon = 100, kResources = 110, kBattle = 120, kHurry = 130, kPacks = 140;
    const Value use = thing["use"];
    if (use["seconds"].present() || use["way"].present()) return kHurry;
    if (use["money"].present()) return kResources;
    if (use["gains"].present()) return kBattle;
    return use["goods"].at(0).at(0).isText() && moneyName(use["goods"].at(0).at(0).text()) != "" ? kPacks : kCommon;
}

// What is needed for something: money comes in packs, blueprints from their pages.
Value wantedBy(Call& call) {
    const Value cid = call.parm["cid"];
    if (call.parm["type"].sameText(faceKind::kProp))
        for (const Value& entry : practiceData("items")["items"].rows())
            if (entry["use"]["money"].sameText(cid)) return entry;
    return item(cid.integer());
}

// To the shop, or to whoever else has it.
Value leadTo(Call& call) {
    const Value wanted = wantedBy(call);
    const int cid = wanted["cid"].integer();
    if (wanted.present() && !wanted["price"].present()) {
        const std::string where =
            wanted["kind"].is(kBlueprint)
                ? "五张残页可以在背包的“图纸”中拼成图纸。残页在竞技商店里用战星换，你现在有" +
                      std::to_string(itemsOf(call.lord, cid > kPages ? cid : cid - kBlueprints + kPages)) + "张。"
                : "商店里没有卖，可以从关卡、信件和活动里获得。";
        return Value{{"msg", {{"type", 0}, {"title", wanted["name"]}, {"content", where}}}};
    }
    call.lord.set("wanted", cid);
    return Value{{"c_action", jump(gameSys::kJump_Action_1)}};
}

// What brought the player here lies in front, wherever it belongs.
Value goods(Call& call) {
    Value rows = Value::list();
    const auto lay = [&](const Value& entry) {
        Value row = itemRow(call.lord, entry["cid"].integer());
        row.set("num", 1);
        rows.push(row);
    };
    const Value items = practiceData("items")["items"], wanted = item(call.lord["wanted"].integer());
    call.lord.erase("wanted");
    if (wanted["price"].present()) lay(wanted);
    for (const Value& entry : items.rows())
        if (entry["price"].present() && call.parm["cate"].sameText(categoryOf(entry)) && !entry.same(wanted))
            lay(entry);
    return reply({{"list", rows}});
}

// The shops by `from`: gems buy in the common one, war stars in the arena's, honour in the guild's,
// which is filled (8) from the guild's credit.
bool isGuildShop(const Call& call) { return call.parm["from"].text() == "8" || call.parm["from"].text() == "15"; }

Value priceOf(const Call& call, int cid) {
    const bool arena = call.parm["from"].text() == "5";
    if (!arena && !isGuildShop(call)) return item(cid)["price"];
    const Value rows = arena ? practiceData("market")["arena"] : practiceData("guilds")["shop"];
    for (const Value& row : rows.rows())
        if (row.at(0).is(cid))
            return Value::list({arena ? "4" : call.parm["from"].text() == "8" ? "51" : "50", row.at(1)});
    return {};
}

int mostOf(Call& call, int cid) {
    const bool shelf = call.parm["from"].text() == "15";
    return shelf ? std::min(kMostAtOnce, ownGuild(call)["stock"][std::to_string(cid)].integer()) : kMostAtOnce;
}

Value moneyRecord(const Value& price) { return Value{{"type", price.at(0)}, {"num", price.at(1)}}; }

Value arenaGoods(Call& call) {
    Value rows = Value::list();
    const Value goods = practiceData("market")["arena"];
    for (const Value& entry : goods.rows()) {
        Value row = itemRow(call.lord, entry.at(0).integer());
        row.merge({{"num", 1}, {"shop_id", entry.at(0)}});
        row.set("money", moneyRecord(Value::list({"4", entry.at(1)})));
        rows.push(row);
    }
    return reply({{"list", rows}, {"star_num", moneyOf(call.lord, moneySys::kWarStars)}});
}

Value offer(Call& call) {
    const int cid = call.parm["shop_id"].integer();
    const Value price = priceOf(call, cid);
    if (!price.present()) return refuse("这件商品已经下架");
    openLettersWith(call, cid);
    const Value row = itemRow(call.lord, cid);
    Value info = Value{{"limit_status", 0}, {"face", row}, {"shop_id", cid}, {"money", moneyRecord(price)}};
    for (const char* field : {"cid", "name", "desc"}) info.set(field, row[field]);
    return reply(
        {{"from", call.parm["from"].num(1)},
         {"mynum", itemsOf(call.lord, cid)},
         {"buylimit", mostOf(call, cid)},
         {"info", info}});
}

Value buy(Call& call) {
    const int cid = call.parm["shop_id"].integer(), number = call.parm["num"].integer(1);
    if (isGuildShop(call)) return call.server.passOn(serverApi::shop_guild_shop_exec, call);
    const Value price = priceOf(call, cid);
    if (!price.present() || number < 1 || number > kMostAtOnce) return refuse("这件商品已经下架");
    if (const Value asked = askPastGifts(call, serverApi::shop_buy, cid); asked.present()) return asked;
    const std::string money = price.at(0).text();
    const double sum = price.at(1).num() * number;
    if (moneyOf(call.lord, money) < sum) return refuseMoney(money);
    const std::string question = "花费" + numberText(sum) + moneyName(money) + "，购买" + std::to_string(number) +
                                 "个" + item(cid)["name"].text() + "？";
    if (const Value asked = sum > kMuch ? askFirst(call, serverApi::shop_buy, question) : Value(); asked.present())
        return asked;
    pay(call.lord, money, sum);
    addItems(call.lord, cid, number);
    did(call, "buy");
    tell(call, "已购买" + item(cid)["name"].text() + "×" + std::to_string(number));
    return offer(call);
}

// The black market ------------------------------------------------------------------------------------------------

const Value& stalls() { return practiceData("market"); }

// Three things to barter for and one pack; what the player has locked stays.
void fillStalls(Call& call) {
    const Value old = call.lord["market"]["offers"];
    Value offers = Value::list(), kept = Value::list();
    for (const Value& offer : old.rows())
        if (offer["lock"].is(1)) kept.push(offer);
    for (std::size_t i = 0; i < 4; ++i) {
        const char* kind = i < 3 ? "barter" : "packs";
        if (old.at(i)["lock"].is(1) && !old.at(i)["sold"].present()) {
            offers.push(old.at(i));
            continue;
        }
        int row = randomBelow(static_cast<int>(stalls()[kind].size()));
        const auto isThere = [&](const Value& list) {
            for (const Value& offer : list.rows())
                if (offer["kind"].text() == kind && offer["row"].is(row)) return true;
            return false;
        };
        while (isThere(offers) || isThere(kept)) row = (row + 1) % static_cast<int>(stalls()[kind].size());
        offers.push(Value{{"id", call.server.world().number("offer")}, {"kind", kind}, {"row", row}, {"lock", 0}});
    }
    call.lord["market"].set("offers", offers);
    call.lord["market"].set("until", call.now + stalls()["hours"].num() * 3600);
    callAt(call.lord, "market", call.lord["market"]["until"].num());
}

Value rowOf(const Value& offer) { return stalls()[offer["kind"].text()].at(offer["row"].integer()); }

// What is paid for with real money.
Value packOn(const Value& offer) {
    const Value row = rowOf(offer);
    return Value{
        {"name", row.at(0)},
        {"price", row.at(1)},
        {"is_buy", offer["sold"].present() ? 1 : 0},
        {"lock", offer["lock"]},
        {"star", 3},
        {"shop_id", offer["id"]},
        {"productid", row.at(2)},
        {"title", row.at(0)},
        {"body", ""},
        {"item", awardFaces(row.at(3))}};
}

Value goodsOn(const Value& lord, const Value& offer) {
    const Value row = rowOf(offer);
    const std::string money = row.at(2).text();
    Value thing = itemRow(lord, row.at(0).integer());
    thing.merge(
        {{"num", row.at(1)},
         {"star", row.at(4)},
         {"exchange", offer["sold"].present() ? 1 : 0},
         {"lock", offer["lock"]},
         {"reach", moneyOf(lord, money) >= row.at(3).num() ? 1 : 0},
         {"shop_id", offer["id"]},
         {"money", {{"type", std::stoi(money)}, {"num", row.at(3)}}}});
    return thing;
}

Value market(Call& call) {
    did(call, "browse");
    Value rows = Value::list();
    const Value table = call.lord["market"];
    for (const Value& offer : table["offers"].rows()) {
        const bool isPack = offer["kind"].sameText("packs");
        rows.push({{"type", isPack ? 2 : 1}, {"data", isPack ? packOn(offer) : goodsOn(call.lord, offer)}});
    }
    const int refreshed = doneToday(call.lord, "market", call.now), most = stalls()["refreshes"].integer();
    return reply(
        {{"list", rows},
         {"refresh",
          {{"wait_time", std::max(0.0, std::ceil(table["until"].num() - call.now))},
           {"times", {{"cur_num", most - refreshed}, {"total_num", most}}}}},
         {"info", {{"type", moneySys::kGems}, {"need_num", stalls()["refreshPrice"]}}}});
}

Value refresh(Call& call) {
    if (call.parm["refresh"].sameText("1")) {
        if (doneToday(call.lord, "market", call.now) >= stalls()["refreshes"].num())
            return refuse("今日刷新次数已用完");
        const double price = stalls()["refreshPrice"].num();
        const Value asked = askForGems(call, serverApi::shop_do_war_market_x_refresh, price, "换一批新的商品");
        if (asked.present()) return asked;
        pay(call.lord, moneySys::kGems, price);
        did(call, "market");
        fillStalls(call);
    }
    return market(call);
}

// What the player has touched: another offer may lie in its place by now.
Value touched(const Call& call) { return entryWith(call.lord["market"]["offers"], "id", call.parm["shop_id"]); }

Value lock(Call& call) {
    Value offer = touched(call);
    if (!offer.present()) return refuse("这个摊位已经收了");
    offer.set("lock", offer["lock"].is(1) ? 0 : 1);
    return reply({{"lock", offer["lock"]}});
}

Value barter(Call& call) {
    Value offer = touched(call);
    if (!offer.present() || offer["sold"].present() || offer["kind"].text() != "barter")
        return refuse("这件商品已经换走了");
    const Value row = rowOf(offer);
    if (!pay(call.lord, row.at(2).text(), row.at(3).num())) return refuseMoney(row.at(2).text());
    offer.set("sold", 1);
    did(call, "barter");
    giveGoods(call, Value::list({Value::list({row.at(0), row.at(1)})}));
    return market(call);
}

}  // namespace

void shops(Server& server) {
    server.afterTime([](Call& call) {
        if (!call.lord["market"].present()) call.lord.set("market", Value::record());
        if (call.lord["market"]["until"].num() > call.now) return;
        fillStalls(call);
        remind(call.lord, gameSys::kREDDOT_BLACK_MARKET, 1);
    });
    server.on(serverApi::shop_product, goods);
    server.on(serverApi::shop_info, offer);
    server.on(serverApi::shop_buy, buy);
    server.on(serverApi::shop_market_arena, arenaGoods);
    server.on(serverApi::shop_war_market_x, [](Call& call) {
        remind(call.lord, gameSys::kREDDOT_BLACK_MARKET, 0);
        return market(call);
    });
    server.on(serverApi::shop_do_war_market_x_refresh, refresh);
    server.on(serverApi::shop_war_market_lock, lock);
    server.on(serverApi::shop_war_market_exchange, barter);
    server.on(serverApi::shop_click_add_guide_source, leadTo);
}

}  // namespace qv
