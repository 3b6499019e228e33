// Orders for real money. The till tells when one is paid; what was ordered is credited then, and once.
#include "practice/server/activities/Orders.h"

#include "base/Entries.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/items/Claims.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

constexpr std::string_view kNotify = "/pay/notify";

const Value& offers() { return practiceData("activities"); }

Value rowOf(const Value& rows, const Value& product) { return entryWith(rows, "productid", product); }

// Absent for what is handed out later, day by day.
Value goodsOf(const Value& product) {
    for (const Value& row : offers()["recharge"]["products"].rows())
        if (product.text() == gemProduct(row.at(1))) return Value::list({gems(row.at(0).num() + row.at(2).num())});
    for (const Value& row : practiceData("market")["packs"].rows())
        if (row.at(2).sameText(product)) return row.at(3);
    const Value pack = rowOf(offers()["packs"], product);
    if (!pack.present()) return {};
    Value goods = pack["goods"].copy();
    goods.push(gems(pack["bonus"]));
    return goods;
}

void sellStall(const Call& call, const Value& product) {
    for (Value offer : call.lord["market"]["offers"].rows()) {
        const Value row = practiceData("market")["packs"].at(offer["row"].integer());
        if (offer["kind"].text() == "packs" && row.at(2).sameText(product)) offer.set("sold", 1);
    }
}

Value placeOrder(Call& call) {
    const std::string id =
        call.lord["userdata"]["uid"].text() + "_" + std::to_string(call.server.world().number("order"));
    constexpr std::size_t kKept = 10;  // the newest; nobody waits longer at the till
    Value orders = recordIn(call.lord, "orders");
    orders.set(id, Value{{"product", call.parm["productid"]}});
    if (orders.size() > kKept) orders.erase(orders.keys().front());
    return reply({{"order_id", id}});
}

// Tills may tell it twice.
Value paid(Server& server, const Value& parm) {
    const std::string id = parm["outorderid"].text();
    const Value lord = server.world().lord(std::atoi(id.c_str()));
    Value order = lord["orders"][id];
    if (!order.present()) return Value{{"ok", 0}};
    if (order["paid"].is(1)) return Value{{"ok", 1}};
    order.set("paid", 1);
    server.happen(lord, [product = order["product"]](Call& call) {
        marksOf(call.lord).set("paid_" + product.text(), dayOf(call.now));
        sellStall(call, product);
        const Value goods = goodsOf(product);
        if (product.text().starts_with(gemProduct("")))
            addGoods(call, goods);  // he reads of them when he has paid; an award would come with his next request
        else if (goods.present())
            giveGoods(call, goods);
        return Value();
    });
    return Value{{"ok", 1}};
}

}  // namespace

std::string gemProduct(const Value& price) { return "gems" + price.text(); }

int dayPaid(const Value& lord, const Value& product) { return marksOf(lord)["paid_" + product.text()].integer(); }

void orders(Server& server) {
    server.on(serverApi::pay_place_order, placeOrder);
    server.onOpen(kNotify, [&server](const Value& parm) { return paid(server, parm); });
}

}  // namespace qv
