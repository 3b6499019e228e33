// The smithy: new equipment from materials, and old pieces and heroes broken up or set back to their beginning.
#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/isPlain.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Lists.h"
#include "practice/server/Stock.h"
#include "practice/server/army/GivenAway.h"
#include "practice/server/army/Teams.h"
#include "practice/server/city/Queues.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr double kRebirth = 50;                       // gems for each
constexpr int kMostAtOnce = 10, kNeedsBlueprint = 5;  // the last: a quality

const Value& rules() { return practiceData("forge"); }

struct Recipe {
    Value kind;                // of the piece; absent: nobody can make it
    std::vector<Value> goods;  // [material, number] …
    double iron = 0, seconds = 0, castle = 0;
};

Recipe recipeOf(int cid) {
    const Value kind = gearKind(cid),
                row = kind.at(2).num() < 1 ? Value() : rules()["recipes"].at(kind.at(2).integer() - 1);
    if (!row.present()) return {};
    Recipe recipe{kind, {}, row.at(2).num(), row.at(3).num(), row.at(4).num()};
    recipe.goods.push_back(Value::list({rules()["materials"][std::to_string(cid / 100)], row.at(0)}));
    if (row.at(1).num() > 0) recipe.goods.push_back(Value::list({rules()["fine"], row.at(1)}));
    if (kind.at(2).num() >= kNeedsBlueprint) recipe.goods.push_back(Value::list({kBlueprints + cid, 1}));
    return recipe;
}

int mostOf(const Value& lord, const Recipe& recipe) {
    int most = std::min(kMostAtOnce, static_cast<int>(moneyOf(lord, moneySys::kIron) / recipe.iron));
    for (const Value& need : recipe.goods)
        most = std::min(most, itemsOf(lord, need.at(0).integer()) / need.at(1).integer());
    return castleLevel(lord) < recipe.castle ? 0 : most;
}

Value asForged(const Value& cid) { return Value{{"cid", cid}, {"level", 1}, {"star", 0}}; }

Value shown(int cid) {
    Value row = gearRecord(asForged(cid));
    row.set("build_time", recipeOf(cid).seconds);
    return row;
}

std::vector<Value> lineupOf(const Value& lord) {
    std::vector<Value> heroes = entriesOf(lord["heroes"]);
    std::erase_if(heroes, [&](const Value& hero) { return !isInTeam(lord, hero["bid"]); });
    return heroes;
}

// Its first value beside that of the piece which it would replace, before either is strengthened: the best ones go to
// the heroes of the line-up who can wear them, and who is left with none gains all of it.
double advantageOf(const Value& lord, const std::vector<Value>& lineup, int cid) {
    const Value piece = asForged(cid), wearer = gearKind(cid).at(3);
    const Value value = practiceData("gear")["slots"][std::to_string(cid / 100)]["values"].at(0).at(0);
    std::vector<double> owned;
    for (const Value& own : entriesOf(lord["gear"]))
        if (slotOf(own) == slotOf(piece) && gearKind(own["cid"].integer()).at(3).same(wearer))
            owned.push_back(gearGives(asForged(own["cid"]), value.text()));
    std::ranges::sort(owned, std::greater());
    const auto wearers = static_cast<std::size_t>(std::ranges::count_if(lineup, [&](const Value& hero) {
        return wearer.is(0) || wearer.is(heroKind(hero["cid"].integer()).heroClass);
    }));
    const std::size_t last = std::max<std::size_t>(wearers, 1);
    return gearGives(piece, value.text()) - (owned.size() < last ? 0 : owned[last - 1]);
}

// Without a slot: what can be made now.
Value forgeList(Call& call) {
    const double slot = call.parm["sub_type"].num();
    Value rows = Value::list();
    const std::vector<Value> lineup = lineupOf(call.lord);
    const Value kinds = practiceData("gear")["kinds"];
    for (const Value& entry : kinds.rows()) {
        const int cid = entry.at(0).integer();
        const Recipe recipe = recipeOf(cid);
        if (!recipe.kind.present() || (slot > 0 && slot != cid / 100)) continue;
        Value row = shown(cid);
        const bool ready = mostOf(call.lord, recipe) > 0;
        if (!ready && slot == 0) continue;
        row.merge({{"status_forge", ready ? 1 : 0}, {"better", advantageOf(call.lord, lineup, cid) > 0 ? 1 : 0}});
        rows.push(row);
    }
    return reply({{"forge_data", rows}, {"msg", "现在的材料还不够打造装备，其他页里写着需要什么"}});
}

Value forgeInfo(Call& call) {
    const int cid = call.parm["cid"].integer();
    const Recipe recipe = recipeOf(cid);
    if (!recipe.kind.present()) return refuse("铁匠不会打造这件装备");
    Value conditions = Value::list(), card = shown(cid);
    card["base"].push({{"title", "适用"}, {"content", wearersOf(cid)}});
    const double more = advantageOf(call.lord, lineupOf(call.lord), cid);
    card["base"].push({{"title", "同级比现有"}, {"content", (more < 0 ? "" : "+") + numberText(more)}});
    if (castleLevel(call.lord) < recipe.castle) {
        Value row = face(faceKind::kBuilding, gameSys::kBUILD_ID_CHENGBAO, "城堡" + numberText(recipe.castle) + "级");
        row.merge({{"cost_num", recipe.castle}, {"own_num", castleLevel(call.lord)}, {"btn_invis", 1}});
        conditions.push(row);
    }
    for (const Value& need : recipe.goods) {
        Value row = itemRow(call.lord, need.at(0).integer());
        row.merge({{"cost_num", need.at(1)}, {"own_num", row["num"]}});
        conditions.push(row);
    }
    Value iron = moneyFace("7");
    iron.merge({{"cid", 7}, {"cost_num", recipe.iron}, {"own_num", moneyOf(call.lord, moneySys::kIron)}});
    conditions.push(iron);
    card.set("num", std::max(1, mostOf(call.lord, recipe)));
    return reply({{"build_time", recipe.seconds}, {"card_info", card}, {"condition", conditions}});
}

Value forge(Call& call) {
    const int cid = call.parm["forge_id"].integer(), number = call.parm["num"].integer(1);
    const Recipe recipe = recipeOf(cid);
    if (!recipe.kind.present() || number < 1) return refuse("铁匠不会打造这件装备");
    if (castleLevel(call.lord) < recipe.castle) return refuse("需要城堡" + numberText(recipe.castle) + "级");
    if (number > mostOf(call.lord, recipe)) return refuse("材料不足");
    if (freePlaces(call.lord, kForgeQueue) == 0) return refuse("炉子都占着，等一件完成吧");
    for (const Value& need : recipe.goods) addItems(call.lord, need.at(0).integer(), -number * need.at(1).integer());
    pay(call.lord, moneySys::kIron, recipe.iron * number);
    const Value piece = shown(cid);
    Value ordered = piece.copy();
    ordered.set("num", number);
    startWork(
        call, kForgeQueue, "", recipe.seconds * number,
        Value{
            {"name", recipe.kind.at(1)},
            {"cid", cid},
            {"num", number},
            {"face", ordered},
            {"shows", {{"building", ordered}}}});
    did(call, "forge");
    Value listed = piece.copy();
    listed.merge(
        {{"status_forge", mostOf(call.lord, recipe) > 0 ? 1 : 0},
         {"better", advantageOf(call.lord, lineupOf(call.lord), cid) > 0 ? 1 : 0}});
    return reply({{"cur_forge", listed}});
}

// Half of everything comes back; of what cannot be halved, as a single blueprint, the larger part.
Value stopForging(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (work.type != kForgeQueue) return refuse("该队列已完成");
    const Recipe recipe = recipeOf(work.entry["cid"].integer());
    const int number = work.entry["num"].integer();
    for (const Value& need : recipe.goods)
        addItems(call.lord, need.at(0).integer(), (number * need.at(1).integer() + 1) / 2);
    addMoney(call.lord, moneySys::kIron, std::floor(recipe.iron * number / 2));
    endWork(call.lord, work);
    tell(call, "锻造取消，返还一半材料");
    return {};
}

void forged(Call& call, const Value& entry) {
    const Value made = Value::list({"gear", entry["cid"]});
    Value goods = Value::list();
    for (int i = 0; i < entry["num"].integer(); ++i) goods.push(made);
    giveGoods(call, goods);
}

// Breaking up and beginning anew -----------------------------------------------------------------------------------

bool isHero(const Call& call) { return call.parm["type"].num() == faceKind::kHero; }

Value recordOf(const Call& call, const Value& card) {
    return isHero(call) ? findHero(call.lord, card["bid"]) : findGear(call.lord, card["bid"]);
}

Value choices(const Call& call, const std::vector<Value>& offered) {
    Value rows = Value::list();
    for (const Value& card : offered) rows.push(card);
    Value data = Value{{"type", isHero(call) ? 1 : 3}, {"list", rows}, {"need_money", kRebirth}};
    if (offered.empty())
        data.set(
            "info", isHero(call) ? "没有可选的英雄：上阵和在外的英雄不能选" : "没有可选的装备：穿着的装备要先卸下");
    return reply(data);
}

// Cards of all that the lord could give.
std::vector<Value> candidates(const Call& call) {
    if (!isHero(call)) return gearToGive(call.lord);
    std::vector<Value> heroes = heroesToGive(call.lord);
    std::erase_if(heroes, [](const Value& card) { return card["used_msg"].present(); });
    return heroes;
}

Value splitChoices(Call& call) {
    std::vector<Value> offered = candidates(call);
    if (call.parm["auto_add"].text() != "1") return choices(call, offered);
    constexpr std::size_t kAtOnce = 4;
    std::erase_if(offered, [](const Value& card) { return !isPlain(card); });
    if (offered.empty()) return refuse("没有可以自动添加的");
    offered.resize(std::min(offered.size(), kAtOnce));
    return choices(call, offered);
}

// Nobody pays for what would change nothing.
Value rebirthChoices(Call& call) {
    std::vector<Value> offered = candidates(call);
    const bool isAnyFree = !offered.empty();
    std::erase_if(offered, [&](const Value& card) {
        const Value one = recordOf(call, card);
        const bool risen = isHero(call) && one["star"].num() > 1;
        return one["level"].num() <= 1 && one["exp"].num() <= 0 && one["stones"].size() == 0 && !risen;
    });
    Value answer = choices(call, offered);
    if (isAnyFree && offered.empty())
        answer["data"].set(
            "info", isHero(call) ? "空闲的英雄都还没有成长过，不需要重生" : "背包里的装备都还没有强化过，不需要重生");
    return answer;
}

void addHeroTo(Returned& returned, const Value& hero, bool splits) {
    returned.addHero(hero);
    if (!splits) return;
    returned.addLearning(hero);
    const HeroKind kind = heroKind(hero["cid"].integer());
    returned.goods[9600 + kind.heroClass] += practiceData("heroes")["soulPrice"].at(kind.quality).integer() / 2;
}

void addPieceTo(Returned& returned, const Value& piece, bool splits) {
    returned.addPiece(piece);
    if (!splits) return;
    const Value parts = rules()["split"].at(gearKind(piece["cid"].integer()).at(2).integer());
    returned.goods[rules()["materials"][std::to_string(slotOf(piece))].integer()] += parts.at(0).integer();
    returned.goods[rules()["fine"].integer()] += parts.at(1).integer();
}

// What a hero wore goes back to the bag as it is.
Value preview(const Call& call, const std::vector<Value>& chosen, const Value& goods, bool splits) {
    Value faces = awardFaces(goods);
    for (const Value& one : chosen)
        for (int slot = 1; splits && isHero(call) && slot <= kSlots; ++slot)
            if (const Value piece = wornBy(call.lord, one, slot); piece.present()) faces.push(gearRecord(piece));
    return reply(faces);
}

Value submit(Call& call, bool splits) {
    const std::string named =
        call.parm["choose_list"].present() ? call.parm["choose_list"].text() : call.parm["bid"].text();
    const std::vector<std::string> names = parts(named, ',');
    std::vector<Value> chosen;
    std::string missed;  // once they are gone
    for (const Value& card : candidates(call)) {
        if (std::ranges::count(names, card["bid"].text()) == 0) continue;
        chosen.push_back(recordOf(call, card));
        if (!isPlain(card)) missed += (missed.empty() ? "" : "、") + card["name"].text();
    }
    if (chosen.empty()) return refuse("请先选择");
    Returned returned;
    for (const Value& one : chosen) (isHero(call) ? addHeroTo : addPieceTo)(returned, one, splits);
    const Value goods = returned.list();
    if (call.parm["preview"].text() == "1") return preview(call, chosen, goods, splits);
    if (splits && !missed.empty()) {
        const std::string question = "分解后，" + missed + "不再回来。确定分解吗？";
        if (const Value asked = askFirst(call, serverApi::split_submit, question); asked.present()) return asked;
    }
    if (!splits && !pay(call.lord, moneySys::kGems, kRebirth * static_cast<double>(chosen.size())))
        return refuseMoney(moneySys::kGems);
    for (Value one : chosen) {
        if (!splits)
            one.merge({{"level", 1}, {"exp", 0}, {"star", isHero(call) ? Value(1) : one["star"]}});
        else if (isHero(call))
            dismissHero(call.lord, one);
        else
            call.lord["gear"].erase(one["bid"].text());
        one.erase(isHero(call) ? "companions" : "stones");
    }
    did(call, splits ? "split" : "rebirth");
    giveGoods(call, goods);
    return {};
}

}  // namespace

void forging(Server& server) {
    server.whenDone(kForgeQueue, forged);
    server.onKind(kStopWork, 3, stopForging);
    server.on(serverApi::build_forge_list_panel, forgeList);
    server.on(serverApi::building_equip_forge_info, forgeInfo);
    server.on(serverApi::build_do_forge_queue, forge);
    server.on(serverApi::card_split, splitChoices);
    server.on(serverApi::card_rebirth, rebirthChoices);
    server.on(serverApi::split_submit, [](Call& call) { return submit(call, true); });
    server.on(serverApi::rebirth_submit, [](Call& call) { return submit(call, false); });
}

}  // namespace qv
