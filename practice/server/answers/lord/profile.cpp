// The lord's own pages: his territory in numbers, portrait, name, gifts, and what strengthens him.
#include <cmath>

#include "constant/faceKind.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Stock.h"
#include "practice/server/arena/Rivals.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/control/Control.h"
#include "practice/server/items/Goods.h"
#include "practice/server/research/Library.h"

namespace qv {
namespace {

constexpr int kNameCard = 9301;

Value territory(Call& call) {
    const Value user = call.lord["userdata"];
    const auto row = [](int kind, const char* title, std::vector<Value> lines) {
        return Value{{"ico", kind}, {"title", title}, {"content", Value::list(std::move(lines))}};
    };
    Value rows = Value::list(
        {row(1, "城防", {titled("守军防御", numberText(100 * gain(call.lord, "garrison")) + "%")}),
         row(2, "兵力",
             {titled("兵力上限", numberText(limitOf(call.lord, "troops"))),
              titled("单次招募", numberText(limitOf(call.lord, "drill")))})});
    for (const std::string kind : kProduce) {
        const std::string made = numberText(user["r_money" + kind]["spd"].num()) + "/小时";
        rows.push(
            row(std::stoi(kind), moneyName(kind).c_str(),
                {titled("产量", isFull(call.lord, kind) ? "仓库已满，暂停生产" : made)}));
    }
    return reply({{"list", rows}});
}

Value chronicle(Call& call) {
    const auto count = [&](const char* deed) { return std::to_string(done(call.lord, deed)); };
    int soldiers = 0;  // whoever was called off again does not count
    for (int troopClass = 1; troopClass <= 4; ++troopClass)
        soldiers += done(call.lord, "drilled " + std::to_string(troopClass));
    const double days = std::floor((call.now - call.lord["born"].num()) / 86400) + 1;
    const auto section = [](const char* title, std::vector<Value> lines) {
        return Value{{"title", title}, {"content", Value::list(std::move(lines))}};
    };
    return reply(
        {{"list",
          Value::list(
              {section("体力", {titled("体力（闯关）", "6分钟恢复1点"), titled("行动力（出征）", "10分钟恢复1点")}),
               section(
                   "领主生涯", {titled("执掌领地", numberText(days) + "天"), titled("动工次数", count("build")),
                                titled("加速次数", count("hurry")), titled("打开神秘宝箱", count("box")),
                                titled("使用物品", count("use"))}),
               section(
                   "战绩", {titled("关卡挑战", count("stage")), titled("竞技场挑战", count("arena")),
                            titled("招募士兵", std::to_string(soldiers))}),
               section("学识", {titled("研究科技", count("research")), titled("考试答题", count("exam"))})})}});
}

Value portrait(Call& call) {
    const Value user = call.lord["userdata"], present = user["face"]["ico"];
    Value all = Value::list();
    const int own = user["race"].integer(1);
    for (const int people : {own, 3 - own})
        for (int i = 1; i <= 4; ++i) all.push(people * 100 + i);
    if (call.parm["is_disp"].present()) return reply({{"all_ico", all}, {"cur_ico", present}});
    for (const Value& row : all.rows()) {
        if (!row.sameText(call.parm["ico"])) continue;
        Value changed = user["face"].copy();
        changed.set("ico", row);
        call.lord["userdata"].set("face", changed);
        return {};
    }
    return refuse("还没有获得这个头像");
}

Value nameCards(const Value& lord) {
    return Value{{"item_num", itemsOf(lord, kNameCard)}, {"need_money", item(kNameCard)["price"].at(1)}};
}

Value rename(Call& call) {
    const std::string name = call.parm["name"].text();
    if (call.lord["userdata"]["nickname"].sameText(name)) return refuse("你现在就叫" + name);
    if (const std::string fault = nameFault(call.server.world(), name); !fault.empty()) return refuse(fault);
    if (itemsOf(call.lord, kNameCard) > 0) {
        const Value asked = askFirst(call, serverApi::bag_rename, "花费1张改名卡，改名为" + name + "？");
        if (asked.present()) return asked;
        useItems(call, kNameCard, 1);
    } else {
        const double price = item(kNameCard)["price"].at(1).num();
        const Value asked = askForGems(call, serverApi::bag_rename, price, "改名为" + name);
        if (asked.present()) return asked;
        pay(call.lord, moneySys::kGems, price);
    }
    call.lord["userdata"].set("nickname", name);
    tell(call, "从今往后，人们称你为" + name);
    return reply(nameCards(call.lord));
}

Value gift(Call& call) {
    const std::string code = call.parm["cardno"].text();
    if (isCommand(code)) return obey(call, code);
    const Value goods = practiceData("gifts")["codes"][code];
    if (!goods.present()) return refuse("礼包码无效");
    if (done(call.lord, "gift " + code) > 0) return refuse("这个礼包已经领取过了");
    did(call, "gift " + code);
    giveGoods(call, goods);
    return {};
}

// What the city's buildings and the lord's spells add to his strength.
Value bonuses(Call& call) {
    Value rows = Value::list();
    for (const Value& kind : practiceData("buildings")["city"].rows())
        for (const Value& gift : kind["gives"].rows()) {
            if (gift.at(3).text() != "%") continue;
            const double share = givenAt(gift, levelOf(call.lord, buildingOf(kind["id"], 0)));
            Value row = face(faceKind::kBuilding, kind["id"].integer(), "");
            row.merge(titled(
                "[color=#FFD65A]" + gainName(gift.at(0)).text() + "[/color]",
                kind["name"].text() + "带来[color=#7CE86A]+" + numberText(share) + "%[/color]"));
            row.set("tips", kind["info"]);
            rows.push(row);
        }
    Value groups = Value::list();
    if (const Value spells = spellRows(call); spells.size() > 0)
        groups.push(Value{{"title", "魔法书与战旗"}, {"content", spells}});
    groups.push(Value{{"title", "城中建筑"}, {"content", rows}});
    return reply({{"list", groups}});
}

}  // namespace

void profile(Server& server) {
    server.on(serverApi::main_master_manor_info, territory);
    server.on(serverApi::main_master_more_info, chronicle);
    server.on(serverApi::main_update_user_info, portrait);
    server.on(serverApi::bag_rename_panl, [](Call& call) { return reply(nameCards(call.lord)); });
    server.on(serverApi::bag_rename, rename);
    server.on(serverApi::get_gifts, gift);
    server.on(serverApi::master_master_addition, bonuses);
}

}  // namespace qv
