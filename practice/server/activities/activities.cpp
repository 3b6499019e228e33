// The activities page, what can be bought for money, and VIP levels. Gems that are spent bring the next VIP level, as
// no real money is paid in the practice world.
#include <algorithm>
#include <cmath>

#include "app/constant/serverApi.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Stock.h"
#include "practice/server/features.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr std::string_view kContent = "/activity/content_";  // and the activity's number
constexpr std::string_view kSupply = "/activity/supply";
constexpr int kShut = 1, kOpen = 2, kTaken = 3;

const Value& data() { return practiceData("activities"); }
int levelOf(const Call& call) { return call.lord["userdata"]["v_level"].integer(); }
Value mark(const Call& call, const std::string& what) { return call.lord["taken"][what]; }
bool isTaken(const Call& call, const std::string& what) { return mark(call, what).present(); }
void take(Call& call, const std::string& what, const Value& mark = 1) {
    if (!call.lord["taken"].present()) call.lord.set("taken", Value::record());
    call.lord["taken"].set(what, mark);
}
int stateOf(const Call& call, const std::string& what, bool reached) {
    return isTaken(call, what) ? kTaken : reached ? kOpen : kShut;
}

// A week of logins -----------------------------------------------------------------------------------------------

bool dayWaits(const Call& call) {
    return mark(call, "days").num() < static_cast<double>(data()["days"].size()) &&
           !mark(call, "day").is(dayOf(call.now));
}

Value week(const Call& call) {
    Value days = Value::list();
    const auto taken = static_cast<std::size_t>(mark(call, "days").num());
    const Value faces = awardFaces(data()["days"]);
    for (std::size_t i = 0; i < faces.size(); ++i)
        days.push({{"day", static_cast<int>(i) + 1},
                   {"award", faces.at(i)},
                   {"status", i < taken                      ? 2
                              : i == taken && dayWaits(call) ? 1
                                                             : 0}});
    return Value{{"list", days}};
}

Value takeDay(Call& call) {
    if (!dayWaits(call)) return refuse("今天的礼物已经领过，明天见");
    const int day = mark(call, "days").integer();
    take(call, "days", day + 1);
    take(call, "day", dayOf(call.now));
    giveGoods(call, Value::list({data()["days"].at(static_cast<std::size_t>(day))}));
    return reply(week(call));
}

// Awards for levels, the fund, supplies -----------------------------------------------------------------------------

Value levels(const Call& call) {
    Value rows = Value::list();
    for (const Value& row : data()["levels"].rows()) {
        const std::string level = row.at(0).text();
        rows.push({{"id", row.at(0)},
                   {"title", "领主达到" + level + "级"},
                   {"award", awardFaces(row.at(1))},
                   {"status", stateOf(call, "level_" + level, levelOf(call) >= row.at(0).num())}});
    }
    return Value{{"list", rows}};
}

Value takeLevel(Call& call) {
    for (const Value& row : data()["levels"].rows()) {
        const std::string what = "level_" + row.at(0).text();
        if (!row.at(0).sameText(call.parm["id"])) continue;
        if (stateOf(call, what, levelOf(call) >= row.at(0).num()) != kOpen) return refuse("等级还不够，或者已经领过了");
        take(call, what);
        giveGoods(call, row.at(1));
        return {};
    }
    return refuse("没有这份奖励");
}

bool mayBuyFund(const Call& call) { return vipLevel(call.lord) >= data()["fund"]["vip"].num(); }

Value fund(const Call& call) {
    Value rows = Value::list();
    double sum = 0;
    const Value pays = data()["fund"]["pays"];
    for (const Value& row : pays.rows()) {
        const Value level = row.at(0), gems = row.at(1);
        sum += gems.num();
        const bool reached = isTaken(call, "fund") && levelOf(call) >= level.num();
        rows.push({{"level", level},
                   {"title", "领主" + level.text() + "级"},
                   {"face", awardFaces(Value::list({Value::list({"3", gems})})).at(0)},
                   {"text", "返还" + gems.text() + "晶石"},
                   {"button", stateOf(call, "fund_" + level.text(), reached)}});
    }
    return Value{{"title", {{"num", sum}, {"vip_limit", data()["fund"]["vip"]}}},
                 {"button", stateOf(call, "fund", mayBuyFund(call))},
                 {"list", rows}};
}

Value buyFund(Call& call) {
    if (isTaken(call, "fund")) return refuse("你已经有成长基金了");
    if (!mayBuyFund(call)) return refuse("VIP" + data()["fund"]["vip"].text() + "以上的领主才能购买");
    if (!pay(call.lord, "3", data()["fund"]["price"].num()))
        return refuse("需要" + data()["fund"]["price"].text() + "晶石");
    take(call, "fund");
    return {};
}

Value takeFund(Call& call) {
    const Value rows = fund(call)["list"], pays = data()["fund"]["pays"];
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (!rows.at(i)["level"].sameText(call.parm["level"])) continue;
        if (!rows.at(i)["button"].is(kOpen)) return refuse("还不能领取这笔返还");
        take(call, "fund_" + call.parm["level"].text());
        giveGoods(call, Value::list({Value::list({"3", pays.at(i).at(1)})}));
        return {};
    }
    return refuse("没有这笔返还");
}

bool supplyWaits(const Call& call) { return !mark(call, "supply").is(dayOf(call.now)); }

Value supplies(const Call& call) {
    const Value supply = data()["supply"], free = supply["free"];
    Value first = Value{{"title", free["title"]}, {"text", free["text"]}, {"award", awardFaces(free["goods"])}};
    if (supplyWaits(call))
        first.set("btn",
                  Value::record(
                      {{"btn_type", 2}, {"name", "领 取"}, {"url", std::string(kSupply)}, {"param", Value::record()}}));
    else
        first.set("btn_msg", "已领取");
    Value rows = Value::list({first});
    for (const Value& entry : supply["paid"].rows()) {
        Value row = entry.copy();
        row.merge({{"award", awardFaces(row["goods"])},
                   {"name", row["title"]},
                   {"body", row["text"]},
                   {"btn", {{"btn_type", 1}, {"name", "￥" + row["price"].text()}}}});
        row.erase("goods");
        rows.push(row);
    }
    return Value{{"title", supply["title"]}, {"pay_list", rows}};
}

Value takeSupply(Call& call) {
    if (!supplyWaits(call)) return refuse("车队明天再来");
    take(call, "supply", dayOf(call.now));
    giveGoods(call, data()["supply"]["free"]["goods"]);
    return reply(supplies(call));
}

Value activities(Call&) {
    Value rows = data()["list"].copy();
    for (Value row : rows.rows()) row.set("url", std::string(kContent) + row["aid"].text());
    return reply({{"act_list", rows}});
}

int openRows(const Value& list, const char* field) {
    int open = 0;
    for (const Value& row : list.rows()) open += row[field].is(kOpen) ? 1 : 0;
    return open;
}

// VIP and offers for money --------------------------------------------------------------------------------------

Value vipRow(int level) { return data()["vip"].at(static_cast<std::size_t>(level - 1)); }
int vipState(const Call& call, int level) {
    return stateOf(call, "vip_" + std::to_string(level), vipLevel(call.lord) >= level);
}

Value vipPage(Call& call, int shown) {
    const int most = static_cast<int>(data()["vip"].size()), own = vipLevel(call.lord);
    const int level = std::clamp(shown > 0 ? shown : std::max(1, own), 1, most);
    Value menu = Value::list(), lines = Value::list();
    for (int i = 1; i <= most; ++i) menu.push({{"vid", i}, {"remind", vipState(call, i) == kOpen ? 1 : 0}});
    const Value gains = vipRow(level)["gains"];
    for (const std::string& what : gains.keys())
        lines.push(practiceData("sciences")["gains"][what].text() + "+" + numberText(gains[what].num() * 100) + "%");
    const double lacking = own < most ? vipRow(own + 1)["needs"].num() - call.lord["spent"].num() : 0;
    const std::string head =
        own < most ? "再消费" + numberText(lacking) + "晶石，升到VIP" + std::to_string(own + 1) : "已是最高等级";
    return reply({{"info", Value::list({Value{{"type", 1}, {"content", "ico_vip" + std::to_string(own) + ".png"}},
                                        Value{{"type", 0}, {"content", head}}})},
                  {"menu", menu},
                  {"vip", level},
                  {"list",
                   {{"id", level},
                    {"text", lines},
                    {"btn_status", vipState(call, level)},
                    {"award", awardFaces(vipRow(level)["goods"])}}}});
}

Value takeVip(Call& call) {
    const int level = call.parm["id"].integer();
    if (level < 1 || level > static_cast<int>(data()["vip"].size()) || vipState(call, level) != kOpen)
        return refuse("VIP等级还不够，或者已经领过了");
    take(call, "vip_" + std::to_string(level));
    giveGoods(call, vipRow(level)["goods"]);
    return vipPage(call, level);
}

Value offers(Call& call) {
    const Value recharge = data()["recharge"];
    Value products = Value::list();
    for (const Value& row : recharge["products"].rows()) {
        const Value gems = row.at(0), price = row.at(1);
        Value product = face(99, 3, gems.text() + "晶石", 3);
        product.merge({{"title", gems.text() + "晶石"},
                       {"price", price},
                       {"productid", "gems" + price.text()},
                       {"body", ""},
                       {"award", awardFaces(Value::list({Value::list({"3", gems})}))}});
        products.push(product);
    }
    Value list =
        Value::list({Value{{"show_type", 1}, {"name", recharge["name"]}, {"bg", recharge["bg"]}, {"list", products}}});
    for (const Value& row : data()["packs"].rows()) {
        Value pack = row.copy();
        const double period = pack["hours"].num() * 3600;
        pack.merge({{"show_type", 2},
                    {"title", pack["name"]},
                    {"body", ""},
                    {"need_money", pack["price"]},
                    {"total_time", period},
                    {"time", std::floor(period - std::fmod(call.now, period))},
                    {"award", awardFaces(pack["goods"])}});
        pack.erase("goods");
        list.push(pack);
    }
    return reply({{"list", list}});
}

void follow(Call& call) {
    const int days = dayWaits(call) ? 1 : 0, supply = supplyWaits(call) ? 1 : 0;
    const int reached = openRows(levels(call)["list"], "status"), returns = openRows(fund(call)["list"], "button");
    remind(call.lord, "act_days", days);
    remind(call.lord, "act_levels", reached);
    remind(call.lord, "act_fund", returns);
    remind(call.lord, "act_supply", supply);
    remind(call.lord, "activity", days + supply + reached + returns);
    int gifts = 0;
    for (int i = 1; i <= vipLevel(call.lord); ++i) gifts += vipState(call, i) == kOpen ? 1 : 0;
    remind(call.lord, "award_vip", gifts);
    if (Value face = call.lord["userdata"]["face"]; !face["vip"].is(vipLevel(call.lord)))
        face.set("vip", vipLevel(call.lord));
}

}  // namespace

void activity(Server& server) {
    server.afterRequest(follow);
    server.on(serverApi::normal_activity_list, activities);
    const auto content = [&](int number, Value (*make)(const Call&)) {
        server.on(std::string(kContent) + std::to_string(number), [make](Call& call) { return reply(make(call)); });
    };
    content(1, levels);
    content(2, fund);
    content(3, supplies);
    content(5, week);
    server.on(serverApi::award_get_days_award, takeDay);
    server.on(serverApi::get_award_level, takeLevel);
    server.on(serverApi::licai_buy, buyFund);
    server.on(serverApi::licai_award, takeFund);
    server.on(kSupply, takeSupply);
    server.on(serverApi::award_vip_award_list, [](Call& call) { return vipPage(call, call.parm["vip"].integer()); });
    server.on(serverApi::award_get_award_vip, takeVip);
    server.on(serverApi::pay_pay_gift_list, offers);
    server.on(serverApi::pay_place_order, [](Call& call) {
        return reply({{"order_id", "p" + std::to_string(call.server.world().number("order"))}});
    });
}

}  // namespace qv
