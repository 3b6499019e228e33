// The guild's shop: leading members fill it from the guild's credit, and everybody buys with his own honour.
#include <algorithm>

#include "constant/serverApi/guild.h"
#include "constant/serverApi/shop.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

constexpr int kHonour = 50, kCredit = 51, kMayProvide = 4;

const Value& rules() { return practiceData("guilds"); }

Value goodsOf(Call& call, const Value& guild, bool provides) {
    const int money = provides ? kCredit : kHonour;
    const double owned = provides ? guild["credit"].num() : moneyOf(call.lord, moneySys::kCredit);
    Value rows = Value::list();
    for (const Value& offer : rules()["shop"].rows()) {
        const Value left = guild["stock"][offer.at(0).text()];
        if (!provides && left.num() < 1) continue;
        const bool locked = guildLevel(guild) < offer.at(2).num();
        Value row = itemRow(call.lord, offer.at(0).integer());
        row.merge({{"num", 1}, {"shop_id", offer.at(0)}, {"money_en", owned < offer.at(1).num() ? 1 : 0}});
        row.set("money", Value{{"type", money}, {"num", offer.at(1)}});
        row.set("lev_en", Value{{"status", locked ? 1 : 0}, {"msg", "公会" + offer.at(2).text() + "级"}});
        rows.push(row);
    }
    Value data = Value{{"list", rows}};
    data.set(provides ? "guild_credit" : "v_money50", Value{{"type", money}, {"num", owned}});
    if (provides) also(call, "userdata", Value{{"v_money51", owned}});  // whoever spends it has it in his hands
    if (rows.size() == 0) data.set("msg", "货架空了，等待高阶会员补货");
    return data;
}

Value goods(Call& call, Value guild) { return reply(goodsOf(call, guild, call.parm["type"].text() == "1")); }

Value trade(Call& call, Value guild) {
    const bool provides = call.parm["from"].text() == "8";
    const int number = call.parm["num"].integer(1);
    const std::string thing = call.parm["shop_id"].text();
    for (const Value& offer : rules()["shop"].rows()) {
        if (offer.at(0).text() != thing || number < 1) continue;
        const double price = offer.at(1).num() * number, left = guild["stock"][thing].num();
        if (guildLevel(guild) < offer.at(2).num()) return refuse("公会等级不足");
        if (provides) {
            if (rankOf(call, guild) < kMayProvide) return refuse("需要" + rankFrom(guild, kMayProvide));
            if (guild["credit"].num() < price) return refuse("公会信用不足");
            guild.set("credit", guild["credit"].num() - price);
        } else {
            if (left < number) return refuse("货架上没有这么多");
            if (!pay(call.lord, moneySys::kCredit, price)) return refuseMoney(moneySys::kCredit);
            addItems(call.lord, offer.at(0).integer(), number);
            did(call, "buy");
        }
        guild["stock"].set(thing, left + (provides ? number : -number));
        noteTrade(
            guild, provides ? Trade::Provided : Trade::Bought, call.lord["userdata"]["nickname"].text(),
            offer.at(0).integer(), call.now);
        const std::string name = item(offer.at(0).integer())["name"].text();
        tell(call, (provides ? "已兑换" : "已购买") + name + "×" + std::to_string(number));
        Value answer = reply(goodsOf(call, guild, provides));
        answer["data"].merge(call.server.passOn(serverApi::shop_info, call)["data"]);
        return answer;
    }
    return refuse("这件商品已经下架");
}

Value log(Call& call, Value guild) {
    const Value trades = guild["log"][call.parm["type"].text("1")];
    Value rows = Value::list();
    for (std::size_t i = trades.size(); i > 0; --i) {
        const Value row = trades.at(i - 1);
        const int minutes = static_cast<int>(std::max(0.0, call.now - row["at"].num()) / 60);
        rows.push(
            {{"time", minutes < 60 ? std::to_string(minutes) + "分钟前" : std::to_string(minutes / 60) + "小时前"},
             {"name", row["who"]},
             {"item_name", item(row["thing"].integer())["name"]}});
    }
    return rows.size() > 0 ? reply({{"list", rows}}) : reply({{"list", rows}, {"msg", "还没有记录"}});
}

}  // namespace

void guildShop(Server& server) {
    server.on(serverApi::shop_market_guild, inGuild(goods));
    server.on(serverApi::shop_guild_shop_exec, inGuild(trade));
    server.on(serverApi::guild_guild_exec_buy_log, inGuild(log));
}

}  // namespace qv
