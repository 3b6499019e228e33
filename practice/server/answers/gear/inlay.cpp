// Setting gems into equipment, and making better ones.
#include <algorithm>

#include "constant/serverApi/bag.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/gear/Gems.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

constexpr int kLevels = 9;

Value answer(Call& call, const Value& piece) {
    Value data = Value{{"card_info", gearCard(call.lord, piece)}};
    if (const Value hero = findHero(call.lord, piece["on"]); hero.present())
        data.set("hero_data", heroCard(call.lord, hero));
    return reply(data);
}

Value inBag(Call& call) {
    std::vector<Value> rows;
    for (const std::string& cid : call.lord["bag"].keys()) {
        if (!gem(std::atoi(cid.c_str())).present()) continue;
        Value row = itemRow(call.lord, std::atoi(cid.c_str()));
        row.set("func", "16");
        rows.push_back(row);
    }
    std::ranges::stable_sort(rows, std::greater(), [](const Value& row) { return row["cid"].integer() % 10; });
    Value data = paged(rows, call.parm["page"], 20);
    data.set("msg", "背包里没有宝石");
    return reply(data);
}

void free(Call& call, Value piece, const std::string& place) {
    if (const int number = piece["stones"][place].integer(); number > 0) {
        addItems(call.lord, number, 1);
        piece["stones"].erase(place);
    }
}

Value put(Call& call) {
    Value piece = findGear(call.lord, call.parm["position"]);
    const int place = call.parm["sub_position"].integer(), number = call.parm["stone_bid"].integer();
    if (!piece.present() || !isGemPlaceOpen(piece, place)) return refuse("这个宝石孔还没有开启");
    if (!gem(number).present() || itemsOf(call.lord, number) < 1) return refuse("没有这颗宝石");
    if (!piece["stones"].present()) piece.set("stones", Value::record());
    free(call, piece, std::to_string(place));
    addItems(call.lord, number, -1);
    piece["stones"].set(std::to_string(place), number);
    did(call, "gem");
    return answer(call, piece);
}

// A gem that is set has the number of its piece and its place behind it.
Value takeOut(Call& call) {
    const auto bid = static_cast<std::int64_t>(call.parm["bid"].num());
    const Value piece = findGear(call.lord, Value(bid / 10));
    if (!piece.present()) return refuse("这里没有宝石");
    free(call, piece, std::to_string(bid % 10));
    return answer(call, piece);
}

// The best of its kind from the bag takes its place.
Value better(Call& call) {
    const auto bid = static_cast<std::int64_t>(call.parm["bid"].num());
    Value piece = findGear(call.lord, Value(bid / 10));
    const std::string place = std::to_string(bid % 10);
    const int held = piece["stones"][place].integer();
    if (held == 0) return refuse("这里没有宝石");
    for (int number = held / 10 * 10 + kLevels; number > held; --number) {
        if (itemsOf(call.lord, number) == 0) continue;
        free(call, piece, place);
        addItems(call.lord, number, -1);
        piece["stones"].set(place, number);
        return answer(call, piece);
    }
    return refuse("背包里没有更好的同类宝石");
}

Value takeAllOut(Call& call) {
    const Value piece = findGear(call.lord, call.parm["bid"]);
    if (!piece.present()) return refuse("没有这件装备");
    for (int place = 1; place <= kGemPlaces; ++place) free(call, piece, std::to_string(place));
    Value row = gearRecord(piece);
    row.set("func", "2");
    return reply(row);
}

// Fusion -----------------------------------------------------------------------------------------------------------

int needed() { return practiceData("gems")["needs"].integer(); }

Value owned(const Call& call) {
    Value gems = Value::record();
    for (std::size_t kind = 1; kind <= practiceData("gems")["kinds"].size(); ++kind)
        for (int level = 1; level <= kLevels; ++level) {
            const int number = static_cast<int>(kind) * 10 + level;
            const bool can = level > 1 && itemsOf(call.lord, number - 1) >= needed();
            gems.set(std::to_string(number), Value{{"num", itemsOf(call.lord, number)}, {"btn_status", can ? 1 : 0}});
        }
    return gems;
}

Value fusion(Call& call) {
    Value kinds = Value::list();
    for (std::size_t kind = 1; kind <= practiceData("gems")["kinds"].size(); ++kind) {
        Value gems = Value::list();
        for (int level = 1; level <= kLevels; ++level) {
            Value row = itemRow(call.lord, static_cast<int>(kind) * 10 + level);
            row.erase("num");
            gems.push(row);
        }
        kinds.push({{"info", practiceData("gems")["kinds"].at(kind - 1).at(0)}, {"right", gems}});
    }
    Value data = Value{
        {"ser_ver", 1},
        {"my_stone", owned(call)},
        {"info", practiceData("gems")["needs"].text() + "颗低一级的同类宝石，可以合成一颗"}};
    if (call.parm["cli_ver"].num() != 1) data.set("list", kinds);
    return reply(data);
}

Value fuse(Call& call) {
    const int number = call.parm["cid"].integer();
    if (!gem(number).present() || number % 10 == 1) return refuse("这种宝石不能合成");
    if (itemsOf(call.lord, number - 1) < needed()) return refuse(gem(number - 1)["name"].text() + "不足");
    addItems(call.lord, number - 1, -needed());
    addItems(call.lord, number, 1);
    tell(call, "合成" + gem(number)["name"].text() + "×1");
    did(call, "fuse");
    return reply({{"my_stone", owned(call)}});
}

}  // namespace

void inlay(Server& server) {
    server.onKind(serverApi::choose_bag_list, 4, inBag);
    server.onKind(serverApi::card_do_active, 4, put);
    server.onKind(serverApi::card_do_off, 4, takeOut);
    server.on(serverApi::do_stone_better, better);
    server.on(serverApi::do_off_equip_stone, takeAllOut);
    server.on(serverApi::stone, fusion);
    server.on(serverApi::stone_combin, fuse);
}

}  // namespace qv
