// Heroes in office: the council of the council hall and the defenders of the wall.
#include "practice/server/heroes/Posts.h"

#include <algorithm>
#include <set>

#include "base/Entries.h"
#include "base/Utf8.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr std::string_view kAppoint = "/master/do_appoint";
constexpr int kPutsOut = 500;  // gold
constexpr int kPoorest = 1;    // a hero's quality

PlacedBuilding hallOf(const std::string& name) {
    return buildingOf(name == "wall" ? gameSys::kBUILD_ID_CHENGQIANG : gameSys::kBUILD_ID_NEIZHENGTING, {});
}

// 0 while it is closed.
int hallLevel(const Value& lord, const std::string& hall) {
    return isLocked(lord, hallOf(hall).id) ? 0 : levelOf(lord, hallOf(hall));
}

// It is free, and somebody without an office could take it.
bool waitsForHero(const Value& lord, const std::string& hall, const Post& post) {
    if (holderOf(lord, post).present() || hallLevel(lord, hall) < post.kind["opens"].num()) return false;
    std::set<std::string> busy;
    for (int i = 1; i <= static_cast<int>(practiceData("posts")[hall]["posts"].size()); ++i)
        if (const Value holder = holderOf(lord, postOf(hall, i)); holder.present()) busy.insert(holder["bid"].text());
    const int wanted = post.kind["class"].integer();
    return std::ranges::any_of(entriesOf(lord["heroes"]), [&](const Value& hero) {
        return !busy.contains(hero["bid"].text()) &&
               (wanted == 0 || wanted == heroKind(hero["cid"].integer()).heroClass);
    });
}

bool waitsForHero(const Value& lord, const std::string& hall) {
    for (int i = 1; i <= static_cast<int>(practiceData("posts")[hall]["posts"].size()); ++i)
        if (waitsForHero(lord, hall, postOf(hall, i))) return true;
    return false;
}

Value page(const Value& lord, const std::string& hall) {
    const Value& data = practiceData("posts")[hall];
    Value posts = Value::list(), gains = Value::list();
    for (std::size_t i = 1; i <= data["posts"].size(); ++i) {
        const Post post = postOf(hall, static_cast<int>(i));
        const Value holder = holderOf(lord, post);
        const bool open = hallLevel(lord, hall) >= post.kind["opens"].num();
        const double share = holder.present() ? holderGives(lord, post) : officeGives(post, kPoorest);
        Value row = holder.present() ? heroCard(lord, holder) : Value::record();
        row.merge(
            {{"position", post.number},
             {"reach", holder.present() ? 0
                       : open           ? 1
                                        : 2},
             {"groove",
              {{"ico", post.kind["ico"]},
               {"name", post.kind["name"]},
               {"role_type", post.kind["class"]},
               {"content", Value::list({gainText(post.kind["gain"], share)})}}}});
        if (!open) {  // the wall shows a locked face instead
            const std::string need = post.kind["opens"].text() + "级开启";
            row.merge(
                {{"need_level", hallOf(hall).kind["name"].text() + need},
                 {"type", faceKind::kHero},
                 {"ico", 0},
                 {"status", 2},
                 {"title", need}});
        }
        if (holder.present()) {
            Value skill = heroSkill(holder);
            skill.set("light", 1);
            row.merge({{"skill_info", Value::list({skill})}, {"skill_info_msg", ""}});
            gains.push({{"title", gainName(post.kind["gain"])}, {"content", "+" + numberText(share * 100) + "%"}});
        }
        posts.push(row);
    }
    Value result = Value{{"wall_lev", hallLevel(lord, hall)}, {"member_data", posts}, {"msg2", data["note"]}};
    result.set(gains.size() > 0 ? "info" : "msg1", gains.size() > 0 ? gains : Value("还没有英雄任职"));
    return result;
}

// Who could hold an office, with the button that makes it so. Those who would have to leave another one come last.
Value candidates(Call& call, const std::string& hall) {
    const Post post = postOf(hall, call.parm["pid"]);
    if (!post.kind.present() || hallLevel(call.lord, hall) < post.kind["opens"].num())
        return refuse("这个职位尚未开放");
    std::vector<Value> rows, busy;
    for (const Value& hero : heroesOf(call.lord)) {
        const HeroKind kind = heroKind(hero["cid"].integer());
        const int wanted = call.parm["role_type"].integer();
        if ((post.kind["class"].num() > 0 && !post.kind["class"].is(kind.heroClass)) ||
            (wanted > 0 && wanted != kind.heroClass))
            continue;
        const bool holds = holderOf(call.lord, post).same(hero);
        Value change = button(holds ? "卸 任" : "任 命", Value{{"url", std::string(kAppoint)}}, holds ? 1 : 2);
        change.set("param", Value{{"hall", hall}, {"pid", post.number}, {"bid", holds ? Value(0) : hero["bid"]}});
        const std::string office = holds ? "" : officeOf(call.lord, hall, hero);
        Value card = heroCard(call.lord, hero);
        card.merge(
            {{"func", 1},
             {"op_status", holds ? 1 : 0},
             {"info",
              {{"title", office.empty() ? post.kind["name"] : Value("现任" + getSubUtf8Str(office, 2))},
               {"content", gainText(post.kind["gain"], officeGives(post, kind.quality))}}},
             {"skill_info", Value::list({heroSkill(hero)})},
             {"button", change}});
        (office.empty() ? rows : busy).push_back(card);
    }
    rows.insert(rows.end(), busy.begin(), busy.end());
    Value data = paged(rows, call.parm["page"], 6);
    data.set("hero_list", data["list"]);
    data.erase("list");
    if (rows.empty()) data.set("info", Value::list({"没有合适的英雄"}));
    return reply(data);
}

Value appoint(Call& call) {
    const std::string hall = call.parm["hall"].text() == "wall" ? "wall" : "council";
    const Post post = postOf(hall, call.parm["pid"]);
    if (!post.kind.present() || hallLevel(call.lord, hall) < post.kind["opens"].num())
        return refuse("这个职位尚未开放");
    const Value hero = findHero(call.lord, call.parm["bid"]);
    if (hero.present() && post.kind["class"].num() > 0 &&
        !post.kind["class"].is(heroKind(hero["cid"].integer()).heroClass))
        return refuse("这位英雄不能担任该职位");
    if (!call.lord["posts"].present())
        call.lord.set("posts", Value{{"council", Value::record()}, {"wall", Value::record()}});
    Value holders = call.lord["posts"][hall];
    for (const std::string& number : holders.keys())
        if (hero.present() && holders[number].sameText(hero["bid"]))
            holders.erase(number);  // he holds one office at a time
    holders.set(std::to_string(post.number), hero.present() ? hero["bid"] : Value());
    if (hero.present()) did(call, "appoint");
    return reply(page(call.lord, hall));
}

Value putOutFire(Call& call) {
    Value wall = call.lord["userdata"]["wall_defence"];
    const double lacking = wall["max"].num() - wall["value"].num();
    if (lacking <= 0) return refuse("城墙完好无损");
    if (moneyOf(call.lord, moneySys::kGold) < kPutsOut) return refuseMoney(moneySys::kGold);
    const std::string question = "花费" + std::to_string(kPutsOut) + "金币，扑灭城墙上的火吗？";
    if (const Value asked = askFirst(call, serverApi::master_put_out_fire, question); asked.present()) return asked;
    pay(call.lord, moneySys::kGold, kPutsOut);
    wall.set("value", wall["max"]);
    tell(call, "火势已经扑灭");
    return {};
}

}  // namespace

void posts(Server& server) {
    server.afterRequest([](Call& call) {
        remind(call.lord, gameSys::kREDDOT_PARLIAMENT, waitsForHero(call.lord, "council") ? 1 : 0);
        remind(call.lord, gameSys::kREDDOT_WALL_HERO, waitsForHero(call.lord, "wall") ? 1 : 0);
    });
    server.on(serverApi::master_parliament_index, [](Call& call) { return reply(page(call.lord, "council")); });
    server.on(serverApi::master_wall_index, [](Call& call) { return reply(page(call.lord, "wall")); });
    server.on(serverApi::master_appoint_hero, [](Call& call) { return candidates(call, "council"); });
    server.on(serverApi::master_wall_choose_hero_panel, [](Call& call) { return candidates(call, "wall"); });
    server.on(kAppoint, appoint);
    server.on(serverApi::master_put_out_fire, putOutFire);
}

}  // namespace qv
