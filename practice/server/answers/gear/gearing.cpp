// Wearing and strengthening equipment.
#include "constant/faceKind.h"
#include "constant/isPlain.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/card.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/army/GivenAway.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

int classOf(const Value& hero) { return heroKind(hero["cid"].integer()).heroClass; }

void wear(const Value& lord, const Value& hero, Value piece) {
    if (Value old = wornBy(lord, hero, slotOf(piece)); old.present()) old.erase("on");
    piece.set("on", hero["bid"]);
}

Value heroReply(const Call& call, const Value& hero) { return reply({{"hero_data", heroCard(call.lord, hero)}}); }

Value putOn(Call& call) {
    const Value hero = findHero(call.lord, call.parm["hero_bid"]), piece = findGear(call.lord, call.parm["equip_bid"]);
    if (!hero.present() || !piece.present()) return refuse("没有这件装备");
    const Value wearer = gearKind(piece["cid"].integer()).at(3);
    if (!wearer.is(0) && !wearer.is(classOf(hero))) return refuse("这位英雄用不了这件装备");
    wear(call.lord, hero, piece);
    did(call, "wear");
    return heroReply(call, hero);
}

Value takeOff(Call& call) {
    Value piece = findGear(call.lord, call.parm["bid"]);
    const Value hero = findHero(call.lord, piece["on"]);
    if (!hero.present()) return refuse("没有这件装备");
    piece.erase("on");
    return heroReply(call, hero);
}

Value putOnBest(Call& call) {
    const Value hero = findHero(call.lord, call.parm["hero_bid"]);
    if (!hero.present()) return refuse("没有这位英雄");
    for (int slot = 1; slot <= kSlots; ++slot) {
        if (const Value better = betterThanWorn(call.lord, hero, slot, classOf(hero)); better.present())
            wear(call.lord, hero, better);
    }
    did(call, "wear");
    return heroReply(call, hero);
}

Value takeOffAll(Call& call) {
    const Value hero = findHero(call.lord, call.parm["hero_bid"]);
    for (int slot = 1; slot <= kSlots; ++slot)
        if (Value piece = wornBy(call.lord, hero, slot); piece.present()) piece.erase("on");
    return hero.present() ? heroReply(call, hero) : refuse("没有这位英雄");
}

Value choices(Call& call) {
    const Value hero = findHero(call.lord, call.parm["position"]);
    const int slot = call.parm["equip_type"].integer();
    const Value worn = gearRecord(wornBy(call.lord, hero, slot))["base"];
    Value rows = Value::list();
    for (const Value& piece : gearFor(call.lord, slot, classOf(hero))) {
        Value row = gearRecord(piece);
        row.set("func", "9");
        for (const Value& line : worn.rows()) row["base"].push(titled("现有" + line["title"].text(), line["content"]));
        rows.push(row);
    }
    return reply({{"list", rows}, {"page", 1}, {"page_num", 1}, {"msg", "背包里没有合适的装备"}});
}

Handler ofPiece(Value (*handler)(Call&, Value piece)) {
    return [handler](Call& call) {
        const Value piece = findGear(call.lord, call.parm["bid"]);
        return piece.present() ? handler(call, piece) : refuse("没有这件装备");
    };
}

void withWearer(const Call& call, const Value& piece, Value data) {
    if (const Value hero = findHero(call.lord, piece["on"]); hero.present())
        data.set("hero_data", heroCard(call.lord, hero));
}

Value detail(Call& call, Value piece) { return reply({{"card_info", gearCard(call.lord, piece)}, {"type", 1}}); }

Value strengthPanel(const Call& call, const Value& piece) {
    Value card = gearRecord(piece), next = piece.copy(), gains = Value::list();
    const bool full = piece["level"].num() >= kMostGearLevel;
    next.set("level", next["level"].num() + 1);
    const Value given = practiceData("gear")["slots"][std::to_string(slotOf(piece))]["values"];
    for (const Value& row : given.rows())
        gains.push(gearGives(next, row.at(0).text()) - gearGives(piece, row.at(0).text()));
    if (!full) card.set("up_base", gains);
    card.set("need_money1", full ? 0 : strengtheningPrice(piece));
    Value data = Value{{"card_info", card}};
    withWearer(call, piece, data);
    return data;
}

constexpr const char* kTooHigh = "装备最多比领主高5级";

// What pieces gain for this much gold, as far as the lord's own level allows: the lowest first, so that all grow
// evenly.
struct Growth {
    std::vector<int> levels;
    int sum = 0;
    double gold = 0;
};
Growth growthFor(const Value& lord, const std::vector<Value>& pieces, double purse) {
    Growth growth{.levels = std::vector<int>(pieces.size())};
    std::vector<Value> grown;
    for (const Value& piece : pieces) grown.push_back(piece.copy());
    const auto levelOf = [](const Value& piece) { return piece["level"].num(); };
    for (;;) {
        std::vector<std::size_t> payable;
        for (std::size_t i = 0; i < grown.size(); ++i)
            if (levelOf(grown[i]) < highestGearLevel(lord) && growth.gold + strengtheningPrice(grown[i]) <= purse)
                payable.push_back(i);
        if (payable.empty()) return growth;
        const std::size_t lowest = std::ranges::min(payable, {}, [&](std::size_t i) { return levelOf(grown[i]); });
        growth.gold += strengtheningPrice(grown[lowest]);
        grown[lowest].set("level", levelOf(grown[lowest]) + 1);
        ++growth.levels[lowest];
        ++growth.sum;
    }
}

void strengthen(Call& call, const std::vector<Value>& pieces, const Growth& growth) {
    pay(call.lord, moneySys::kGold, growth.gold);
    for (std::size_t i = 0; i < pieces.size(); ++i)
        Value(pieces[i]).set("level", pieces[i]["level"].num() + growth.levels[i]);
    did(call, "strengthen", growth.sum);
    if (growth.sum < 2) return;
    std::string told = "共强化" + std::to_string(growth.sum) + "级，花费" + numberText(growth.gold) + "金币";
    const double level = pieces.back()["level"].num();
    if (level >= highestGearLevel(call.lord) && level < kMostGearLevel) told.append("，").append(kTooHigh);
    tell(call, told);
}

// Who raises several levels at once hears first what they cost.
Value askForGold(Call& call, std::string_view path, const std::string& what, const Growth& growth) {
    if (growth.sum < 2) return {};
    return askFirst(
        call, path,
        what + "一共强化" + std::to_string(growth.sum) + "级，需要[color=#FFD65A]" + numberText(growth.gold) +
            "金币[/color]");
}

Value strengthenOne(Call& call, Value piece) {
    if (piece["level"].num() >= kMostGearLevel) return refuse("已强化到最高等级");
    if (piece["level"].num() >= highestGearLevel(call.lord)) return refuse(kTooHigh);
    const double gold = moneyOf(call.lord, moneySys::kGold), next = strengtheningPrice(piece);
    if (gold < next) return refuseMoney(moneySys::kGold);
    const Growth growth = growthFor(call.lord, {piece}, call.parm["auto"].sameText("1") ? gold : next);
    const std::string name = gearRecord(piece)["name"].text();
    if (const Value question = askForGold(call, serverApi::do_upequip, name, growth); question.present())
        return question;
    strengthen(call, {piece}, growth);
    return reply(strengthPanel(call, piece));
}

// Half of his gold stays in the purse.
Value strengthenWorn(Call& call) {
    const Value hero = findHero(call.lord, call.parm["bid"]);
    std::vector<Value> worn;
    for (int slot = 1; slot <= kSlots; ++slot)
        if (const Value piece = wornBy(call.lord, hero, slot); piece.present()) worn.push_back(piece);
    if (worn.empty()) return refuse("没有可以强化的装备");
    if (std::ranges::all_of(worn, [&](const Value& piece) { return piece["level"].num() >= kMostGearLevel; }))
        return refuse("已强化到最高等级");
    if (std::ranges::all_of(
            worn, [&](const Value& piece) { return piece["level"].num() >= highestGearLevel(call.lord); }))
        return refuse(kTooHigh);
    const Growth growth = growthFor(call.lord, worn, moneyOf(call.lord, moneySys::kGold) / 2);
    if (growth.sum == 0) return refuse("金币不足，一键强化会留下一半金币");
    const std::string all = heroKind(hero["cid"].integer()).name + "的装备";
    if (const Value question = askForGold(call, serverApi::card_do_upequip_auto, all, growth); question.present())
        return question;
    strengthen(call, worn, growth);
    Value grown = Value::list();
    for (std::size_t i = 0; i < worn.size(); ++i)
        if (growth.levels[i] > 0) grown.push({{"bid", worn[i]["bid"]}, {"success", 1}});
    return reply({{"hero_data", heroCard(call.lord, hero)}, {"up_msgs", grown}});
}

// A star costs another piece of the same slot.
Value starPanel(const Call& call, const Value& piece) {
    Value data = Value{{"card_info", gearRecord(piece)}};
    withWearer(call, piece, data);
    if (piece["star"].num() >= kMostGearStars) {
        data.set("info", "已达到最高星级");
        return data;
    }
    Value next = piece.copy();
    next.set("star", next["star"].num() + 1);
    const double gold = goldForStar(piece);
    data.merge(Value::record(
        {{"card_info_next", gearRecord(next)},
         {"stuff",
          {{"props",
            Value::list({Value::record({{"type", faceKind::kEquip}, {"status", 1}, {"num", 0}, {"need_num", 1}})})},
           {"info",
            Value::list({Value{{"title", "任意一件同部位装备"}}, Value{{"title", "材料的宝石和强化费用会返还"}}})},
           {"money", {{"type", 1}, {"need_money", gold}}}}}}));
    return data;
}

Value materials(Call& call, Value piece) {
    Value rows = Value::list();
    for (const Value& card : gearToGive(call.lord, slotOf(piece)))
        if (!card["bid"].sameText(piece["bid"])) rows.push(card);
    return rows.size() > 0 ? reply({{"list", rows}}) : reply({{"info", "没有可以作为材料的装备"}});
}

Value rise(Call& call, Value piece) {
    const Value used = findGear(call.lord, call.parm["stuff_bid"]);
    if (piece["star"].num() >= kMostGearStars) return refuse("已达到最高星级");
    if (!used.present() || used.same(piece) || used["on"].present() || slotOf(used) != slotOf(piece))
        return refuse("请选择一件同部位装备");
    if (moneyOf(call.lord, moneySys::kGold) < goldForStar(piece)) return refuseMoney(moneySys::kGold);
    for (const Value& card : gearToGive(call.lord, slotOf(used)))
        if (card["bid"].same(used["bid"]) && !isPlain(card)) {
            const std::string question =
                card["name"].text() + "会为此用掉，不再回来。让" + gearRecord(piece)["name"].text() + "升星吗？";
            if (const Value asked = askFirst(call, serverApi::card_do_evolve, question); asked.present()) return asked;
        }
    pay(call.lord, moneySys::kGold, goldForStar(piece));
    Returned returned;
    returned.addPiece(used);
    call.lord["gear"].erase(used["bid"].text());
    piece.set("star", piece["star"].num() + 1);
    if (const Value goods = returned.list(); goods.size() > 0) giveGoods(call, goods);
    return reply(starPanel(call, piece));
}

}  // namespace

void gearing(Server& server) {
    server.atLogin([](Call& call) {
        if (call.lord["gear"].present()) return;
        const Value first = practiceData("gear")["start"][call.lord["userdata"]["race"].text("1")];
        for (const Value& row : first.rows()) addGear(call, row.integer());
    });
    server.onKind(serverApi::card_do_active, 3, putOn);
    server.onKind(serverApi::card_do_off, 3, takeOff);
    server.on(serverApi::card_do_active_equip_auto, putOnBest);
    server.on(serverApi::card_do_off_equip_auto, takeOffAll);
    server.onKind(serverApi::choose_bag_list, 3, choices);
    server.onKind(serverApi::cardinfo, 3, ofPiece(detail));
    server.onKind(serverApi::card_equip_info, 3, ofPiece(detail));
    server.on(serverApi::card_upequip_info, ofPiece([](Call& call, Value piece) {
                  return reply(strengthPanel(call, piece));
              }));
    server.on(serverApi::do_upequip, ofPiece(strengthenOne));
    server.on(serverApi::card_do_upequip_auto, strengthenWorn);
    server.onKind(
        serverApi::card_evolve_info, 3, ofPiece([](Call& call, Value piece) { return reply(starPanel(call, piece)); }));
    server.onKind(serverApi::card_evolve_choose_stuff, 3, ofPiece(materials));
    server.onKind(serverApi::card_do_evolve, 3, ofPiece(rise));
}

}  // namespace qv
