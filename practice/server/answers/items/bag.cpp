// Using, buying and selling goods, and the lists that offer them where something is lacking.
#include "constant/serverApi/bag.h"

#include <cmath>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/marchSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/shop.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Lists.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/activities/Gifts.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/guild/GuildBox.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Relics.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Marches.h"

namespace qv {
namespace {

constexpr int kOpen = 15, kCombinePages = 103;  // what a button of the bag asks for
constexpr int kMostBought = 9999;               // at once

// Names an army while it is on this way; on the next one it has another name.
std::string wayOf(const Value& march) { return march["id"].text() + "_" + march["begintime"].text(); }

// The army of the request, while it is on its way.
Value marchOf(const Call& call) {
    const std::string named = call.parm["queue_id"].text();
    for (const Value& march : entriesOf(call.lord["marches"]))
        if (isMoving(march["status"].integer()) && (named == march["id"].text() || named == wayOf(march))) return march;
    return {};
}

// Does to the lord what `number` pieces of a thing do. Empty: done; else why not.
std::string use(Call& call, const Value& thing, int number) {
    const Value effect = thing["use"];
    if (effect["seconds"].present() && call.parm["btn_type"].sameText(kHurriesBox)) {
        if (!hurryBox(call, effect["seconds"].num() * number)) return "宝箱已经装满";
    } else if (effect["seconds"].present()) {
        const Work work = findWork(call.lord, call.parm["queue_id"]);
        if (!work.entry.present()) return "没有需要加速的队列";
        shortenWork(call, work, effect["seconds"].num() * number);
    } else if (effect["way"].present()) {
        const Value march = marchOf(call);
        if (!march.present()) return "这支队伍已经到了";
        const double share = 1 - std::pow(1 - effect["way"].num(), number);
        if ((march["time"].num() - call.now) * share < 1) return "队伍马上就到了";
        hurryMarch(call, march, share);
        did(call, "hurry");
    } else if (effect["money"].present()) {
        addMoney(call.lord, effect["money"].text(), effect["num"].num() * number);
        tell(call, "获得" + moneyName(effect["money"].text()) + "x" + numberText(effect["num"].num() * number));
    } else if (effect["stamina"].present()) {
        addStamina(call, effect["stamina"].integer() * number);
        tell(call, "恢复" + numberText(effect["stamina"].num() * number) + "点体力");
    } else if (effect["gains"].present()) {
        Value charms = recordIn(call.lord, "charms");  // until when each works
        const std::string key = thing["cid"].text();
        charms.set(key, std::max(call.now, charms[key].num()) + effect["hours"].num() * 3600 * number);
        tell(call, thing["name"].text() + "生效了，在“增益”中可以看到剩余时间");
    } else if (effect["goods"].present()) {
        Value goods = Value::list();
        for (const Value& row : effect["goods"].rows())
            if (row.at(0).text() == "relic")
                for (int i = 0; i < number; ++i) goods.push(row);
            else
                goods.push(Value::list({row.at(0), row.at(1).num() * number}));
        giveGoods(call, goods);
    } else {
        return "这件物品不能直接使用";
    }
    return {};
}

// Where that work can be hurried which is under way in the city; absent: there is none.
Value wayToWork(const Value& lord) {
    if (const std::vector<Value> works = entriesOf(lord["queue"][kBuildQueue]); !works.empty()) {
        const Value build = works.front()["build_id"], plot = works.front()["pos"];
        if (plot.num() > 0) return jump(gameSys::kJump_Action_97, Value{{"build_id", build}, {"pos", plot}});
        return jump(gameSys::kJump_Action_91, Value{{"build_id", build}});
    }
    constexpr std::pair<std::string_view, int> kWays[] = {
        {kRecruitQueue, gameSys::kJump_Action_102},
        {kForgeQueue, gameSys::kJump_Action_103},
        {kResearchQueue, gameSys::kJump_Action_104}};
    for (const auto& [queue, way] : kWays)
        if (lord["queue"][queue].size() > 0) return jump(way);
    return {};
}

bool isUsedElsewhere(const Value& thing) { return thing["used"].present() || thing["use"]["seconds"].present(); }

// Such fragments would only bring him a second time: no red dot calls for that.
bool isOfHisHero(const Value& lord, const Value& thing) {
    return thing["kind"].is(faceKind::kFragment) && serves(lord, thing["ico"]);
}

// As the bag shows it: what can be done with it, and what it is worth.
Value bagRow(const Value& lord, int cid) {
    const Value thing = item(cid), effect = thing["use"];
    const int kind = thing["kind"].integer(faceKind::kGoods);
    const bool leads = isUsedElsewhere(thing), isUsable = effect.present() || leads;
    const char* functions = kind == faceKind::kEquip       ? "1"
                            : kind == faceKind::kFragment  ? "3"
                            : kind == faceKind::kStone     ? "4"
                            : isUsable                     ? "5|6"
                            : kind != faceKind::kItemImage ? "6"
                            : cid > kPages                 ? "24|6"
                                                           : "23|6";
    Value row = itemRow(lord, cid);
    row.merge({{"func", functions}, {"money", {{"num", thing["sale"]}}}});
    if (leads) row.merge({{"dis_panel", 1}, {"attr", kOpen}});
    if (isOfHisHero(lord, thing)) row.erase("part_num");
    return row;
}

// Such a thing's button in the bag leads to its use, and spends nothing.
Value leadTo(Call& call, const Value& thing) {
    const Value used = thing["used"];
    if (used.isText()) return refuse(used.text());
    const Value way = used.present() ? wayTo(used) : wayToWork(call.lord);
    if (!way.present()) return refuse("城里现在没有需要加速的工作");
    also(call, "c_action", way);
    Value shown = itemRow(call.lord, thing["cid"].integer());
    shown.erase("num");
    if (thing["hint"].present()) show(call, banner(shown, thing["hint"].text()));
    return reply({{"list", Value::list({bagRow(call.lord, thing["cid"].integer())})}});
}

Value combinePages(Call& call) {
    const int pages = call.parm["bid"].integer(), sheet = pages - kPages + kBlueprints;
    const int needed = item(pages)["part_num"].integer();
    if (pages < kPages || needed == 0) return refuse("这件物品不能合成");
    if (itemsOf(call.lord, pages) < needed) return refuse("残页不足，需要" + std::to_string(needed) + "张");
    addItems(call.lord, pages, -needed);
    giveGoods(call, Value::list({Value::list({sheet, 1})}));
    return reply({{"list", Value::list({bagRow(call.lord, pages), bagRow(call.lord, sheet)})}});
}

// Of the work or the guild's box that is to be hurried; 0: there is none.
double secondsToHurry(const Call& call) {
    if (call.parm["btn_type"].sameText(kHurriesBox)) return boxTimes(call)["refresh_time"]["finish_time"].num();
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    return work.entry.present() ? secondsLeft(work.entry, call.now) : 0;
}

// He may have chosen another number since.
std::string inNumbers(const Value& thing, int number) {
    return (number > 1 ? std::to_string(number) + "个" : "") + thing["name"].text();
}

// A long hourglass for the last minutes is mostly wasted.
Value askBeforeWaste(const Call& call, const Value& thing, int number) {
    constexpr double kLong = 15 * 60;
    const double gives = thing["use"]["seconds"].num() * number, left = secondsToHurry(call);
    if (left <= 0 || gives - left <= std::max(kLong, gives / 2)) return {};
    return askFirst(
        call, serverApi::bag_opt_bag,
        "剩下的时间不多了，" + inNumbers(thing, number) + "的大半会白白流走。确定使用吗？");
}

double priceOf(const Value& thing, int number) { return thing["price"].at(1).num() * number; }

// Absent: nothing keeps him from buying.
Value refusePurchase(const Call& call, const Value& thing, int number) {
    const double price = priceOf(thing, number);
    if (number > kMostBought) return refuse("一次最多购买" + std::to_string(kMostBought) + "个");
    if (price <= 0) return refuse("商店里没有这件物品");
    if (moneyOf(call.lord, moneySys::kGems) < price) return refuseMoney(moneySys::kGems);
    return askPastGifts(call, serverApi::bag_opt_bag, thing["cid"].integer());
}

// In the last seconds the work ends for nothing, and the hourglass stays whole.
bool endsForNothing(Call& call, const Value& thing) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (!thing["use"]["seconds"].present() || !work.entry.present() || !isFree(call.lord, work, call.now)) return false;
    shortenWork(call, work, secondsLeft(work.entry, call.now));
    tell(call, "只剩几秒，已经免费完成，沙漏还留着");
    return true;
}

Value useGoods(Call& call) {
    const Value& parm = call.parm;
    if (parm["btn_type"].sameText(kCombinePages)) return combinePages(call);
    const int cid = static_cast<int>(parm["bid"].num(parm["item_id"].num(parm["shop_id"].num())));
    const int number = parm["num"].integer(1);
    const Value thing = item(cid);
    if (!thing.present() || number < 1) return refuse("没有这件物品");
    const bool buys = parm["is_pay"].sameText("1") && !hasEnough(call, cid, number);
    const bool opens = parm["btn_type"].sameText(kOpen);
    if (!buys && itemsOf(call.lord, cid) < number) return refuse("数量不足");
    if (const Value refusal = buys ? refusePurchase(call, thing, number) : Value(); refusal.present()) return refusal;
    if (opens && isUsedElsewhere(thing)) return leadTo(call, thing);
    if (parm["queue_id"].present() && endsForNothing(call, thing))
        return reply({{"item", itemRow(call.lord, cid)}, {"status", 1}});
    if (const Value asked = askBeforeWaste(call, thing, number); asked.present()) return asked;
    const std::string deal = "购买并使用" + inNumbers(thing, number);
    if (const Value asked = buys ? askForGems(call, serverApi::bag_opt_bag, priceOf(thing, number), deal) : Value();
        asked.present())
        return asked;
    if (const std::string fault = use(call, thing, number); !fault.empty()) return refuse(fault);
    if (buys)
        pay(call.lord, thing["price"].at(0).text(), priceOf(thing, number));
    else
        addItems(call.lord, cid, -number);
    did(call, "use", number);
    Value row = opens ? bagRow(call.lord, cid) : itemRow(call.lord, cid);
    Value data = Value{{"item", row}, {"list", Value::list({row})}};
    if (parm["btn_type"].sameText(kHurriesBox)) {
        row.set("btn_type", kHurriesBox);  // the next one, too
        data.merge(boxTimes(call));
    }
    if (parm["queue_id"].present()) data.set("status", findWork(call.lord, parm["queue_id"]).entry.present() ? 0 : 1);
    return reply(data);
}

// Equipment and treasures are sold one at a time.
Value sellPiece(Call& call, const std::string& bid, bool gear) {
    Value all = call.lord[gear ? "gear" : "relics"];
    const Value piece = all[bid];
    if (!piece.present() || piece["on"].present() || piece["worn"].present()) return refuse("数量不足");
    if (piece["locked"].is(1)) return refuse("已锁定，不能出售");
    const Value quality = gear ? gearKind(piece["cid"].integer()).at(2) : piece["quality"];
    const double gold = practiceData("artifacts")["sale"].at(quality.integer()).num();
    const std::string name = (gear ? gearRecord(piece) : relicRecord(piece))["name"].text();
    const std::string question = "出售" + name + "，换取" + numberText(gold) + "金币？卖掉就拿不回来了。";
    if (const Value asked = askFirst(call, serverApi::bag_item_sale, question); asked.present()) return asked;
    all.erase(bid);
    addMoney(call.lord, moneySys::kGold, gold);
    tell(call, "出售获得" + numberText(gold) + "金币");
    return {};
}

// "9101_3_91": three pieces of 9101.
Value sell(Call& call) {
    const std::vector<std::string> what = parts(call.parm["bids"].text(), '_');
    if (what.size() == 3 && (what[2] == "3" || what[2] == "7")) return sellPiece(call, what[0], what[2] == "3");
    const int cid = what.empty() ? 0 : std::atoi(what[0].c_str());
    const int number = what.size() < 2 ? 1 : std::atoi(what[1].c_str());
    if (number < 1 || itemsOf(call.lord, cid) < number) return refuse("数量不足");
    addItems(call.lord, cid, -number);
    const double gold = item(cid)["sale"].num() * number;
    addMoney(call.lord, moneySys::kGold, gold);
    tell(call, "出售获得" + numberText(gold) + "金币");
    return {};
}

Value pieceRow(const Value& piece) {
    Value row = gearRecord(piece);
    row["base"].push({{"title", "适用"}, {"content", wearersOf(piece["cid"].integer())}});
    row["base"].push({{"title", "穿戴"}, {"content", "在“英雄”页"}});
    row.set("func", "2");
    return row;
}

Value askForSecond(const Call& call, const Value& thing) {
    if (!isOfHisHero(call.lord, thing)) return {};
    const std::string name = heroKind(thing["ico"].integer()).name;
    return askFirst(
        call, serverApi::shop_exchange_card, "你已经有" + name + "了，同一位英雄只能上阵一次。仍要再唤来一位吗？");
}

// Fragments become a hero, or a piece of equipment.
Value combine(Call& call) {
    const int cid = call.parm["bid"].integer();
    const Value thing = item(cid);
    const int needed = thing["part_num"].integer();
    const bool isGear = cid > kShards;
    if (needed == 0 || (cid > kBlueprints && !isGear)) return refuse("这件物品不能合成");
    if (itemsOf(call.lord, cid) < needed) return refuse("碎片不足，需要" + std::to_string(needed) + "片");
    if (const Value asked = askForSecond(call, thing); asked.present()) return asked;
    addItems(call.lord, cid, -needed);
    if (!isGear) giveGoods(call, Value::list({Value::list({"hero", cid - kFragments})}));
    Value changed = Value::list({bagRow(call.lord, cid)});
    if (isGear) {
        changed.push(pieceRow(addGear(call, cid - kShards)));
        showAward(call, awardFaces(Value::list({Value::list({"gear", cid - kShards})})));
    }
    return reply({{"list", changed}});
}

// Lays out the goods that help, owned or for gems.
Value offer(const Value& info, const Value& rows) {
    return Value::record({{"msg", {{"type", 6}, {"shop_data", {{"info", info}, {"list", rows}}}}}});
}

Value offerResource(Call& call) {
    const std::string money = call.parm["cid"].text();
    const Value items = practiceData("items")["items"];
    Value rows = Value::list();
    for (const Value& row : items.rows())
        if (row["use"]["money"].sameText(Value(money))) rows.push(itemRow(call.lord, row["cid"].integer()));
    if (rows.size() == 0) return refuse("暂时没有可以补充的途径");
    return offer(
        Value{
            {"head_title", moneyName(money) + "补给"},
            {"show_type", 1},
            {"ico", call.parm["cid"].integer()},
            {"need_num", call.parm["need_num"].num()}},
        rows);
}

Value offerHaste(Call& call) {
    const Value march = marchOf(call), items = practiceData("items")["items"];
    if (!march.present()) return refuse("这支队伍已经到了");
    Value rows = Value::list();
    for (const Value& row : items.rows()) {
        if (!row["use"]["way"].present()) continue;
        rows.push(itemRow(call.lord, row["cid"].integer()));
        rows.at(rows.size() - 1).set("is_single", 1);  // each takes its share of what the last one left
    }
    return offer(
        Value{
            {"head_title", "行军加速"},
            {"show_type", 2},
            {"id", wayOf(march)},
            {"txt", march["status"].is(kReturning) ? "队伍正在回城" : "队伍正前往" + march["about"].text()},
            {"queue_info", marchRecord(call, march)}},
        rows);
}

// Where such things come from.
const char* wordsForEmpty(int kind) {
    switch (kind) {
        case faceKind::kEquip:
            return "没有闲置的装备，可以去铁匠铺锻造";
        case faceKind::kStone:
            return "还没有宝石，竞技商店里可以换到";
        case faceKind::kItemImage:
            return "还没有图纸，竞技商店里可以换到残页";
        case faceKind::kFragment:
            return "还没有英雄碎片，竞技商店里可以换到";
        default:
            return "这里空空如也";
    }
}

// The bag's tabs ask by the kind of things.
Value tab(Call& call) {
    const int kind = call.parm["type"].integer();
    std::vector<Value> rows;
    if (kind == faceKind::kEquip)
        for (const Value& piece : gearFor(call.lord, 0, 0)) rows.push_back(pieceRow(piece));
    for (const std::string& cid : call.lord["bag"].keys()) {
        const Value thing = item(std::atoi(cid.c_str()));
        if (!thing.present() || thing["kind"].num(faceKind::kGoods) != kind) continue;
        rows.push_back(bagRow(call.lord, std::atoi(cid.c_str())));
    }
    Value data = paged(rows, call.parm["page"], 20);
    data.set("msg", wordsForEmpty(kind));
    return reply(data);
}

// How many things wait to be combined or opened.
void remindOfBag(Call& call) {
    int heroes = 0, sheets = 0, boxes = 0;
    for (const std::string& key : call.lord["bag"].keys()) {
        const int cid = std::atoi(key.c_str());
        const Value thing = item(cid);
        const bool complete = thing["part_num"].present() && itemsOf(call.lord, cid) >= thing["part_num"].num();
        if (thing["kind"].is(faceKind::kChest)) ++boxes;
        if (complete && thing["kind"].is(faceKind::kFragment) && !isOfHisHero(call.lord, thing)) ++heroes;
        if (complete && thing["kind"].is(faceKind::kItemImage)) ++sheets;
    }
    remind(call.lord, gameSys::kREDDOT_BGA_HERO, heroes);
    remind(call.lord, gameSys::kREDDOT_BAG_EQUIP, sheets);
    remind(call.lord, gameSys::kREDDOT_BOX, boxes);
    remind(call.lord, gameSys::kREDDOT_BAG, heroes + sheets + boxes);
}

Value storehouse(Call& call) {
    Value stores = Value::list(), kept = Value::record();
    std::string full;
    for (const char* money : kProduce) {
        if (isFull(call.lord, money)) full += (full.empty() ? "" : "、") + moneyName(money);
        Value shown = moneyFace(money, 2);
        shown.set("cid", std::stoi(money));
        stores.push({{"res_info", shown}});
        kept.set(money, keptOf(call.lord, money));
    }
    if (!full.empty()) tell(call, full + "已经装满，暂停生产");
    return reply({{"store_list", stores}, {"protects", kept}});
}

}  // namespace

void bag(Server& server) {
    server.atLogin([](Call& call) {
        call.lord.erase("agreed");  // what he said yes to holds for one visit
        if (call.lord["bag"].present()) return;
        call.lord.set("bag", practiceData("items")["start"].copy());
    });
    server.afterRequest(remindOfBag);
    server.on(serverApi::bag_list, tab);
    server.on(serverApi::bag_opt_bag, useGoods);
    server.on(serverApi::bag_item_sale, sell);
    server.on(serverApi::shop_exchange_card, combine);
    server.on(serverApi::bag_opt_item_panel, offerResource);
    server.on(serverApi::opt_item_panel, offerResource);
    server.on(kHurry, offerHaste);
    server.on(serverApi::store_list_panel, storehouse);
}

}  // namespace qv
