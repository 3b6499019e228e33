#include "practice/server/items/Goods.h"

#include <algorithm>
#include <stdexcept>

#include "constant/faceKind.h"
#include "constant/serverApi/shop.h"
#include "practice/server/Data.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/gear/Gems.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Relics.h"

namespace qv {
namespace {

int shownKind(const Value& thing) {
    const int kind = thing["kind"].integer(faceKind::kGoods);
    return kind == faceKind::kChest ? faceKind::kGoods : kind;
}

// Many of them make a hero.
Value fragment(int cid) {
    const HeroKind hero = heroKind(cid - kFragments);
    if (hero.heroClass == 0) return {};
    const int needed = 20 + 10 * hero.quality;
    return Value{
        {"cid", cid},
        {"ico", hero.cid},
        {"kind", faceKind::kFragment},
        {"sort", hero.quality},
        {"name", hero.name + "的碎片"},
        {"part_num", needed},
        {"sale", 100 * (hero.quality + 1)},
        {"desc", "集齐" + std::to_string(needed) + "片，可以唤来" + hero.name + "。"}};
}
Value shard(int cid) {
    const Value piece = gearKind(cid - kShards);
    if (!piece.present()) return {};
    const double quality = piece.at(2).num(), needed = 10 + 5 * quality;
    return Value{
        {"cid", cid},
        {"ico", piece.at(0)},
        {"kind", faceKind::kEquip},
        {"sort", quality},
        {"name", piece.at(1).text() + "碎片"},
        {"part_num", needed},
        {"sale", 100 * (quality + 1)},
        {"desc", "集齐" + numberText(needed) + "片，可以重新拼成" + piece.at(1).text() + "。小心，边缘还很锋利。"}};
}
// The best pieces cannot be forged without it.
Value blueprint(int cid) {
    constexpr int kNeeded = 5;
    const bool page = cid > kPages;
    const int number = cid - (page ? kPages : kBlueprints);
    const Value piece = gearKind(number);
    if (!piece.present()) return {};
    const double quality = piece.at(2).num();
    Value sheet = Value{{"cid", cid}, {"ico", number}, {"kind", faceKind::kItemImage}, {"sort", quality}};
    if (page)
        sheet.merge(
            {{"name", piece.at(1).text() + "图纸残页"},
             {"part_num", kNeeded},
             {"sale", 100 * (quality + 1)},
             {"desc", "集齐" + std::to_string(kNeeded) + "张残页，可以拼出" + piece.at(1).text() +
                          "的图纸。边角有烧过的痕迹。"}});
    else
        sheet.merge(
            {{"name", piece.at(1).text() + "图纸"},
             {"sale", 600 * (quality + 1)},
             {"desc", "铁匠照着它，就能打造出" + piece.at(1).text() + "。"}});
    return sheet;
}
// Of heroes and pieces the number tells which one, of all else how many.
Value awardFace(const Value& what, const Value& number) {
    const int which = number.integer();
    Value shown;
    if (what.sameText("hero")) {
        shown = heroFace(heroKind(which));
        shown.set("qty", aptitudeOf(heroKind(which)));
        return shown;
    }
    if (what.sameText("gear")) {
        shown = face(faceKind::kEquip, which, gearKind(which).at(1).text(), gearKind(which).at(2).integer());
        shown.set("num", 1);
    } else if (what.sameText("relic")) {
        shown = face(faceKind::kEquipMaster, 700 + std::max(1, which), "神器", 3);
        shown.set("num", 1);
    } else if (what.isText()) {
        shown = moneyFace(what.text(), 2);
        shown.set("num", number);
    } else {
        const Value thing = item(what.integer());
        shown = face(shownKind(thing), thing["ico"].integer(), thing["name"].text(), thing["sort"].integer());
        shown.merge({{"num", number}, {"tips", thing["desc"]}});
        if (const Value use = thing["use"]; use["money"].present()) shown.merge({{"attr", 1}, {"ui_num", use["num"]}});
    }
    return shown;
}

}  // namespace

Value item(int cid) {
    const Value items = practiceData("items")["items"];
    for (const Value& row : items.rows())
        if (row["cid"].is(cid)) return row;
    if (cid > kShards) return shard(cid);
    if (cid > kBlueprints) return blueprint(cid);
    return cid > kFragments ? fragment(cid) : gem(cid);
}

Value itemRow(const Value& lord, int cid) {
    const Value thing = item(cid), use = thing["use"];
    const double gives = use["seconds"].num(use["num"].num(use["stamina"].num()));
    Value row = Value{
        {"bid", cid},
        {"cid", cid},
        {"type", shownKind(thing)},
        {"ico", thing["ico"]},
        {"sort", thing["sort"]},
        {"name", thing["name"]},
        {"desc", thing["desc"]},
        {"tips", thing["desc"]},
        {"num", itemsOf(lord, cid)},
        {"ui_num", gives},
        {"attr", use["money"].present() ? 1 : 2},  // 1: the icon shows how much it gives
        {"btn_type", 2}};
    if (thing["part_num"].present()) row.set("part_num", thing["part_num"]);
    if (thing["kind"].is(faceKind::kItemImage))
        row.set("base", gearRecord(Value{{"cid", thing["ico"]}, {"level", 1}})["base"]);
    if (const Value gives = thing["gives"]; gives.present())
        row.merge(Value::record(
            {{"base", Value::list({gives})},
             {"mosaic_desc", Value::record({{"title", "各类装备"}, {"content", Value::list({"宝石孔"})}})}}));
    if (const Value price = thing["price"]; price.present()) {
        row.set("shop_id", cid);
        row.set("money", Value{{"type", price.at(0)}, {"num", price.at(1)}});
    }
    return row;
}

Value awardFaces(const Value& goods) {
    Value faces = Value::list();
    for (const Value& row : goods.rows()) faces.push(awardFace(row.at(0), row.at(1)));
    return faces;
}

void addGoods(Call& call, const Value& goods) {
    for (const Value& row : goods.rows()) {
        if (!row.isList()) throw std::logic_error("goods are a list of [what, how many], this is none: " + row.json());
        const Value what = row.at(0);
        const double number = row.at(1).num();
        if (what.text() == "hero")
            addHero(call, static_cast<int>(number));
        else if (what.text() == "relic")
            addRelic(call, static_cast<int>(number), -1);
        else if (what.text() == "gear")
            addGear(call, static_cast<int>(number));
        else if (what.isText())
            addMoney(call.lord, what.text(), number);
        else
            addItems(call.lord, what.integer(), static_cast<int>(number));
    }
}

void giveGoods(Call& call, const Value& goods) {
    Value faces = Value::list();
    for (const Value& row : goods.rows()) {
        if (row.at(0).text() == "relic") {  // only now it is known which one
            faces.push(relicRecord(addRelic(call, row.at(1).integer(), -1)));
            continue;
        }
        const Value one = Value::list({row});
        addGoods(call, one);
        faces.push(awardFaces(one).at(0));
    }
    showAward(call, faces);
}

Value refuseItem(int cid) {
    const Value wanted = Value{{"type", faceKind::kItem}, {"cid", cid}}, none = Value::record();
    const Value ways =
        Value::list({button("去购买", request(serverApi::shop_click_add_guide_source, wanted)), button("取 消", none)});
    return Value{{"ok", 0}, {"msg", {{"type", 0}, {"content", item(cid)["name"].text() + "不足"}, {"button", ways}}}};
}

}  // namespace qv
