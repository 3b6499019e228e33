// Wearing, locking and refining the lord's treasures.
#include <algorithm>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/isPlain.h"
#include "constant/moneySys.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/main.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Relics.h"

namespace qv {
namespace {

constexpr std::size_t kMostLines = 6;

std::vector<Value> unworn(const Value& lord, int kind) {
    std::vector<Value> relics;
    for (const Value& relic : entriesOf(lord["relics"]))
        if (!relic["worn"].is(1) && (kind == 0 || relic["kind"].is(kind))) relics.push_back(relic);
    std::ranges::stable_sort(relics, std::greater(), [](const Value& relic) { return relic["quality"].num(); });
    return relics;
}

Value panel(const Value& lord) {
    Value places = Value::record(), worse = Value::record();
    for (int kind = 1; kind <= kRelicKinds; ++kind) {
        const Value worn = wornRelic(lord, kind);
        const int status = unworn(lord, kind).empty() ? 0 : 1;  // a plus only where something fits
        Value shown = worn.present()
                          ? relicRecord(worn)
                          : Value{{"status", status}, {"type", faceKind::kEquipMaster}, {"equip_type", kind}};
        shown.set("position", kind);
        places.set(std::to_string(kind), shown);
        worse.set(std::to_string(kind), worn.present() ? worn["quality"] : Value(-1));
    }
    return Value{{"equip", places}, {"remind", worse}};
}

constexpr std::string_view kSells = "25";  // what can be done in the bag

Value list(Call& call, std::string_view functions) {
    std::vector<Value> rows;
    for (const Value& relic : unworn(call.lord, call.parm["equip_type"].integer())) {
        rows.push_back(relicRecord(relic));
        rows.back().erase("num");  // no two are alike
        rows.back().set("func", std::string(functions));
        if (functions == kSells) rows.back().set("tips", "点头像，在“神器”页佩戴");
    }
    Value data = paged(rows, call.parm["page"], 25);
    data.set("msg", "还没有神器，商店里的遗珍匣能开出一件");
    return reply(data);
}

Value find(const Call& call, const char* field) { return call.lord["relics"][call.parm[field].text()]; }

Value gone(const Value& relic) {
    Value row = relicRecord(relic);
    row.set("num", 0);
    return row;
}

Value wear(Call& call) {
    Value relic = find(call, "equip_bid");
    if (!relic.present()) return refuse("没有这件神器");
    Value changed = Value::list({gone(relic)});
    if (Value old = wornRelic(call.lord, relic["kind"].integer()); old.present()) {
        old.erase("worn");
        changed.push(relicRecord(old));
    }
    relic.set("worn", 1);
    did(call, "relic");
    Value data = panel(call.lord);
    data.set("list", changed);
    return reply(data);
}

Value lock(Call& call) {
    Value relic = find(call, "bid");
    if (!relic.present()) return refuse("没有这件神器");
    relic.set("locked", call.parm["type"].text() == "1" ? Value() : Value(1));
    return reply({{"bid", relic["bid"]}, {"is_lock", relic["locked"].is(1) ? 1 : 0}});
}

// One line of the other piece, which is used up, takes the place of the chosen one; 0: a new place.
Value refine(Call& call) {
    Value relic = find(call, "bid");
    const Value used = find(call, "stuff_bid");
    const double place = call.parm["pos"].num();
    if (!relic.present() || !used.present() || relic.same(used) || !relic["kind"].sameText(used["kind"]))
        return refuse("需要一件同类神器作为材料");
    if (used["locked"].is(1)) return refuse("材料已锁定");
    if (place > static_cast<double>(relic["lines"].size()) || (place < 1 && relic["lines"].size() >= kMostLines))
        return refuse("选择一条属性进行洗炼");
    const Value material = relicRecord(used), before = relicRecord(relic);
    const double gold = material["replace_cost_money"]["num"].num();
    if (moneyOf(call.lord, moneySys::kGold) < gold) return refuseMoney(moneySys::kGold);
    const std::string line = place < 1 ? "" : before["base"].at(place - 1)["title"].text(),
                      question = material["name"].text() + "会为此用掉，不再回来。确定洗炼" + line + "吗？";
    if (!isPlain(material))
        if (const Value asked = askFirst(call, serverApi::card_do_replace_equip_master, question); asked.present())
            return asked;
    pay(call.lord, moneySys::kGold, gold);
    const auto drawn = static_cast<std::size_t>(randomBelow(static_cast<int>(used["lines"].size())));
    relic.set("before", place < 1 ? Value() : relic["lines"].copy());
    const std::size_t at = place < 1 ? relic["lines"].size() : static_cast<std::size_t>(place) - 1;
    if (place < 1)
        relic["lines"].push(used["lines"].at(drawn));
    else
        relic["lines"].setAt(at, used["lines"].at(drawn));
    call.lord["relics"].erase(used["bid"].text());
    const Value after = relicRecord(relic), old = before["base"].at(at),
                price{{"type", moneySys::kGems}, {"num", practiceData("artifacts")["restoring"]}};
    return reply(
        {{"list", Value::list({gone(used)})},
         {"main_attr", after["main_attr"]},
         {"replace",
          {{"chose_stuff_position", drawn + 1},
           {"old_attr", old.present() ? old : Value{{"title", "空"}, {"content", ""}}},
           {"new_attr", after["base"].at(at)},
           {"need_money", old.present() ? price : Value()}}}});
}

Value decide(Call& call) {
    Value relic = find(call, "bid");
    if (call.parm["type"].text() == "1") {
        if (!relic["before"].present()) return refuse("没有可以恢复的属性");
        if (!pay(call.lord, moneySys::kGems, practiceData("artifacts")["restoring"].num()))
            return refuseMoney(moneySys::kGems);
        relic.set("lines", relic["before"]);
    }
    relic.erase("before");
    return reply(panel(call.lord));
}

}  // namespace

void treasury(Server& server) {
    server.afterRequest([](Call& call) {
        int better = 0;
        for (const Value& relic : unworn(call.lord, 0)) {
            const Value worn = wornRelic(call.lord, relic["kind"].integer());
            better += !worn.present() || worn["quality"].num() < relic["quality"].num() ? 1 : 0;
        }
        remind(call.lord, gameSys::kREDDOT_SENIOR_EQUIP, better);
    });
    server.on(serverApi::main_master_info, [](Call& call) { return reply(panel(call.lord)); });
    server.onKind(serverApi::bag_list, 7, [](Call& call) { return list(call, kSells); });
    server.onKind(serverApi::choose_bag_list, 7, [](Call& call) { return list(call, "25|9"); });
    server.onKind(serverApi::card_do_active, 7, wear);
    server.on(serverApi::card_do_active_equip_master, wear);
    server.on(serverApi::card_do_lock_equip_master, lock);
    server.on(serverApi::card_do_replace_equip_master, refine);
    server.on(serverApi::card_do_replace_equip_master_op, decide);
}

}  // namespace qv
