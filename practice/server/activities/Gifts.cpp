// The activities page, what can be bought for money, and VIP levels. Gems that are spent bring the next VIP level, as
// no real money is paid in the practice world.
#include "practice/server/activities/Gifts.h"

#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/award.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Stock.h"
#include "practice/server/activities/Orders.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/items/Claims.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr std::string_view kContent = "/activity/content_";  // and the activity's number
constexpr std::string_view kSupply = "/activity/supply";
enum Activity { kLevels = 1, kFund, kSupplies, kWeek = 5 };  // by their numbers in the data

const Value& data() { return practiceData("activities"); }
int levelOf(const Call& call) { return call.lord["userdata"]["v_level"].integer(); }
int stateOf(const Claim& award) { return award.state() + 1; }  // 1 not yet, 2 open, 3 taken

// A week of logins -----------------------------------------------------------------------------------------------

Claim giftOfDay(const Call& call) {
    const Value marks = marksOf(call.lord), gift = data()["days"].at(marks["days"].integer());
    return {marks, "day", gift.present(), Value::list({gift}), dayOf(call.now)};
}

Value week(const Call& call) {
    Value days = Value::list();
    const auto taken = static_cast<std::size_t>(marksOf(call.lord)["days"].num());
    const bool waits = giftOfDay(call).state() == Claim::Open;
    const Value faces = awardFaces(data()["days"]);
    for (std::size_t i = 0; i < faces.size(); ++i)
        days.push({{"day", i + 1}, {"award", faces.at(i)}, {"status", i < taken ? 2 : i == taken && waits ? 1 : 0}});
    return Value{{"list", days}};
}

Value takeDay(Call& call) {
    if (const Value refusal = claim(call, giftOfDay(call)); refusal.present()) return refusal;
    Value marks = marksOf(call.lord);
    marks.set("days", marks["days"].num() + 1);
    return reply(week(call));
}

// Awards for levels, the fund, supplies -----------------------------------------------------------------------------

Claim awardOfLevel(const Call& call, const Value& row) {
    return {marksOf(call.lord), "level_" + row.at(0).text(), levelOf(call) >= row.at(0).num(), row.at(1)};
}

Value levels(const Call& call) {
    Value rows = Value::list();
    for (const Value& row : data()["levels"].rows()) {
        rows.push(
            {{"id", row.at(0)},
             {"title", "领主达到" + row.at(0).text() + "级"},
             {"award", awardFaces(row.at(1))},
             {"status", stateOf(awardOfLevel(call, row))}});
    }
    return Value{{"list", rows}};
}

Value takeLevel(Call& call) {
    for (const Value& row : data()["levels"].rows())
        if (row.at(0).sameText(call.parm["id"])) return claim(call, awardOfLevel(call, row));
    return refuse("没有这份奖励");
}

Claim fundOf(const Call& call) {
    return {marksOf(call.lord), "fund", vipLevel(call.lord) >= data()["fund"]["vip"].num()};
}
Claim returnOf(const Call& call, const Value& row) {  // of the fund, once its level is reached
    const bool reached = fundOf(call).state() == Claim::Taken && levelOf(call) >= row.at(0).num();
    return {marksOf(call.lord), "fund_" + row.at(0).text(), reached, Value::list({gems(row.at(1))})};
}

Value fund(const Call& call) {
    Value rows = Value::list();
    double sum = 0;
    const Value pays = data()["fund"]["pays"];
    const bool isHis = fundOf(call).state() == Claim::Taken;
    const std::string price = "基金售价" + data()["fund"]["price"].text() + "晶石，到级返还";
    for (const Value& row : pays.rows()) {
        const Value level = row.at(0), back = row.at(1);
        sum += back.num();
        rows.push(
            {{"level", level},
             {"title", "领主" + level.text() + "级"},
             {"face", awardFaces(Value::list({gems(back)})).at(0)},
             {"text", isHis ? "返还" + back.text() + "晶石" : price},
             {"button", stateOf(returnOf(call, row))}});
    }
    return Value{
        {"title", {{"num", sum}, {"vip_limit", data()["fund"]["vip"]}}},
        {"button", stateOf(fundOf(call))},
        {"list", rows}};
}

Value buyFund(Call& call) {
    const Claim fund = fundOf(call);
    if (fund.state() == Claim::Taken) return refuse("你已经有成长基金了");
    if (fund.state() == Claim::Shut) return refuse("VIP" + data()["fund"]["vip"].text() + "以上的领主才能购买");
    const double price = data()["fund"]["price"].num();
    if (const Value asked = askForGems(call, serverApi::licai_buy, price, "购买成长基金"); asked.present())
        return asked;
    pay(call.lord, moneySys::kGems, price);
    return claim(call, fund);
}

Value takeFund(Call& call) {
    for (const Value& row : data()["fund"]["pays"].rows()) {
        if (!row.at(0).sameText(call.parm["level"])) continue;
        const bool isEarly = fundOf(call).state() == Claim::Taken && returnOf(call, row).state() == Claim::Shut;
        return isEarly ? refuse("领主达到" + row.at(0).text() + "级时返还") : claim(call, returnOf(call, row));
    }
    return refuse("没有这笔返还");
}

// Some supplies come to everybody, others for so many days to whom has paid.
Claim supplyOf(const Call& call, const Value& supply) {
    const Value id = supply["productid"];
    const int today = dayOf(call.now), paid = dayPaid(call.lord, id);
    const bool comes = !id.present() || (paid > 0 && today < paid + supply["days"].num());
    return {marksOf(call.lord), "supply_" + id.text(), comes, supply["goods"], today};
}

Value supplies(const Call& call) {
    Value rows = Value::list();
    for (const Value& supply : data()["supply"]["list"].rows()) {
        Value row = supply.copy();
        row.merge({{"award", awardFaces(supply["goods"])}, {"name", supply["title"]}, {"body", supply["text"]}});
        row.erase("goods");
        const Claim claim = supplyOf(call, supply);
        if (claim.state() == Claim::Taken)
            row.set("btn_msg", "已领取");
        else if (claim.state() == Claim::Shut)
            row.set("btn", Value{{"btn_type", 1}, {"name", "￥" + supply["price"].text()}});
        else
            row.set(
                "btn", Value{
                           {"btn_type", 2},
                           {"name", "领 取"},
                           {"url", std::string(kSupply)},
                           {"param", {{"id", supply["productid"].text()}}}});
        rows.push(row);
    }
    return Value{{"title", data()["supply"]["title"]}, {"pay_list", rows}};
}

Value takeSupply(Call& call) {
    for (const Value& supply : data()["supply"]["list"].rows()) {
        if (supply["productid"].text() != call.parm["id"].text()) continue;
        const Value refusal = claim(call, supplyOf(call, supply));
        return refusal.present() ? refusal : reply(supplies(call));
    }
    return refuse("没有这份补给");
}

Value activities(Call&) {
    Value rows = data()["list"].copy();
    for (Value row : rows.rows()) row.set("url", std::string(kContent) + row["aid"].text());
    return reply({{"act_list", rows}});
}

// All that an activity of the data gives, whether it waits or not.
std::vector<Claim> giftsOf(const Call& call, const Value& activity) {
    using Gift = Claim (*)(const Call&, const Value& row);
    const auto ofRows = [&](const Value& rows, Gift gift) {
        std::vector<Claim> gifts;
        for (const Value& row : rows.rows()) gifts.push_back(gift(call, row));
        return gifts;
    };
    switch (activity["aid"].integer()) {
        case kLevels:
            return ofRows(data()["levels"], awardOfLevel);
        case kFund:
            return ofRows(data()["fund"]["pays"], returnOf);
        case kSupplies:
            return ofRows(data()["supply"]["list"], supplyOf);
        case kWeek:
            return {giftOfDay(call)};
        default:
            return {};
    }
}

// The name of the activity where a thing waits for him; empty: there is none.
std::string whereWaits(const Call& call, int cid) {
    for (const Value& activity : data()["list"].rows())
        for (const Claim& gift : giftsOf(call, activity))
            if (gift.brings(cid)) return activity["name"].text();
    return {};
}

// VIP and offers for money --------------------------------------------------------------------------------------

Value vipRow(int level) { return data()["vip"].at(level - 1); }
Claim giftOfVip(const Call& call, int level) {
    return {marksOf(call.lord), "vip_" + std::to_string(level), vipLevel(call.lord) >= level, vipRow(level)["goods"]};
}
bool vipWaits(const Call& call, int level) { return giftOfVip(call, level).state() == Claim::Open; }

Value vipPage(Call& call, int shown) {
    const int most = static_cast<int>(data()["vip"].size()), own = vipLevel(call.lord);
    const int level = std::clamp(shown > 0 ? shown : std::max(1, own), 1, most);
    Value menu = Value::list(), lines = Value::list();
    for (int i = 1; i <= most; ++i) menu.push({{"vid", i}, {"remind", vipWaits(call, i) ? 1 : 0}});
    const Value gains = vipRow(level)["gains"];
    for (const std::string& what : gains.keys()) lines.push(gainText(what, gains[what].num()));
    const double lacking = own < most ? vipRow(own + 1)["needs"].num() - call.lord["spent"].num() : 0;
    const std::string head =
        own < most ? "再消费" + numberText(lacking) + "晶石，升到VIP" + std::to_string(own + 1) : "已是最高等级";
    return reply(
        {{"info", Value::list(
                      {Value{{"type", 1}, {"content", "ico_vip" + std::to_string(own) + ".png"}},
                       Value{{"type", 0}, {"content", head}}})},
         {"menu", menu},
         {"vip", level},
         {"list",
          {{"id", level},
           {"text", lines},
           {"btn_status", stateOf(giftOfVip(call, level))},
           {"award", awardFaces(vipRow(level)["goods"])}}}});
}

Value takeVip(Call& call) {
    const int level = call.parm["id"].integer();
    if (level < 1 || level > static_cast<int>(data()["vip"].size())) return refuse("没有这个VIP等级");
    const Value refusal = claim(call, giftOfVip(call, level));
    return refusal.present() ? refusal : vipPage(call, level);
}

Value offers(Call& call) {
    const Value recharge = data()["recharge"];
    Value products = Value::list();
    for (const Value& row : recharge["products"].rows()) {
        const Value number = row.at(0), price = row.at(1), bonus = row.at(2);
        Value award = awardFaces(Value::list({gems(number)}));
        if (bonus.num() > 0) {
            Value onTop = awardFaces(Value::list({gems(bonus)})).at(0);
            onTop.set("name", "另送晶石");
            award.push(onTop);
        }
        Value product = face(
            faceKind::kProp, moneySys::kGems, number.text() + "晶石",
            static_cast<int>(std::min<std::size_t>(5, products.size())));
        product.merge(
            {{"title", number.text() + "晶石"},
             {"price", price},
             {"productid", gemProduct(price)},
             {"body", ""},
             {"award", award}});
        products.push(product);
    }
    Value list =
        Value::list({Value{{"show_type", 1}, {"name", recharge["name"]}, {"bg", recharge["bg"]}, {"list", products}}});
    for (const Value& row : data()["packs"].rows()) {
        if (dayPaid(call.lord, row["productid"]) > 0) continue;  // there is only one
        Value pack = row.copy();
        const double period = pack["hours"].num() * 3600;
        pack.merge(
            {{"show_type", 2},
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
    int all = 0, ofVip = 0;
    for (const Value& activity : data()["list"].rows()) {
        const auto waiting = static_cast<int>(std::ranges::count(giftsOf(call, activity), Claim::Open, &Claim::state));
        remind(call.lord, activity["remind_key"].text(), waiting);
        all += waiting;
    }
    remind(call.lord, gameSys::kREDDOT_ACTIVITY, all);
    for (int i = 1; i <= vipLevel(call.lord); ++i) ofVip += vipWaits(call, i) ? 1 : 0;
    remind(call.lord, gameSys::kREDDOT_AWARD_VIP, ofVip);
    if (Value face = call.lord["userdata"]["face"]; !face["vip"].is(vipLevel(call.lord)))
        face.set("vip", vipLevel(call.lord));
}

}  // namespace

Value askPastGifts(const Call& call, std::string_view path, int cid) {
    const bool mayGo = !isLocked(call.lord, gameSys::kBUILD_ID_GAME_ACTIVITY);
    const std::string where = itemsOf(call.lord, cid) > 0 || !mayGo ? "" : whereWaits(call, cid);
    if (where.empty()) return {};
    return askFirst(
        call, path, "活动“" + where + "”里有" + item(cid)["name"].text() + "等你领取，不用花钱。仍要购买吗？");
}

void activity(Server& server) {
    server.afterRequest(follow);
    server.on(serverApi::normal_activity_list, activities);
    const auto content = [&](Activity number, Value (*make)(const Call&)) {
        server.on(std::string(kContent) + std::to_string(number), [make](Call& call) { return reply(make(call)); });
    };
    content(kLevels, levels);
    content(kFund, fund);
    content(kSupplies, supplies);
    content(kWeek, week);
    server.on(serverApi::award_get_days_award, takeDay);
    server.on(serverApi::get_award_level, takeLevel);
    server.on(serverApi::licai_buy, buyFund);
    server.on(serverApi::licai_award, takeFund);
    server.on(kSupply, takeSupply);
    server.on(serverApi::award_vip_award_list, [](Call& call) { return vipPage(call, call.parm["vip"].integer()); });
    server.on(serverApi::award_get_award_vip, takeVip);
    server.on(serverApi::pay_pay_gift_list, offers);
}

}  // namespace qv
