// The arena: five rivals to challenge, a ladder to climb, and its ranking lists.
#include <algorithm>
#include <cmath>
#include <set>

#include "constant/serverApi.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/arena/Rivals.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/features.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr int kADay = 5, kPriceOfOne = 20, kRefreshGold = 500, kWin = 24, kLoss = -6, kOpponents = 5;
constexpr double kRest = 30;
constexpr const char* kTeam = "2";

// Gems for the best, every evening at nine in China.
constexpr struct {
    int last;  // place on the ladder
    const char* title;
    int gems;
} kPrizes[] = {{1, "第1名", 200}, {10, "第2-10名", 120}, {50, "第11-50名", 60}, {kRivals, "第51-200名", 30}};
constexpr double kEvening = 21 * 3600;

int scoreOf(const Value& lord) { return lord["arena"]["score"].integer(); }

int placeFor(int score, double now) {  // among the rivals
    const std::vector<int> ladder = ladderAt(now);
    return 1 + static_cast<int>(
                   std::ranges::count_if(ladder, [=](int number) { return scoreAt(rivalOf(number), now) > score; }));
}

int rankOf(const Call& call) {
    const int place = placeFor(scoreOf(call.lord), call.now);
    return place > kRivals ? 0 : place;
}

Value times(const Call& call) {
    const int allowed = kADay + doneToday(call.lord, "arena bought", call.now);
    return Value{{"fight_times", allowed - doneToday(call.lord, "arena", call.now)}, {"day_times", allowed}};
}

// Some who stand above him and one below, so that a win is always in reach.
void draw(Call& call) {
    const int place = placeFor(scoreOf(call.lord), call.now);
    const std::vector<int> ladder = ladderAt(call.now);
    Value rivals = Value::list();
    std::set<int> drawn;
    for (int i = 0; i < kOpponents; ++i) {
        int step = std::clamp(place + (i == 0 ? 3 : -1 - i * 2 - randomBelow(2)), 1, kRivals);
        while (!drawn.insert(step).second) ++step;  // at the top of the ladder they stand close together
        rivals.push({{"id", ladder[static_cast<std::size_t>(step) - 1]}, {"status", 0}});
    }
    call.lord["arena"].set("rivals", rivals);
}

Value page(Call& call) {
    Value rows = Value::list(), arena = call.lord["arena"];
    for (const Value& entry : arena["rivals"].rows()) {
        const Rival rival = rivalOf(entry["id"].integer());
        Value row = heroFace(heroKind(rival.leader));
        row.merge({{"id", rival.number},
                   {"uid", rival.uid()},
                   {"rank_score", scoreAt(rival, call.now)},
                   {"face", rivalFace(rival)},
                   {"t_atk", powerOf(rival)},
                   {"nickname", rival.name},
                   {"v_level", rival.level},
                   {"status", entry["status"]}});
        row.erase("name");
        rows.push(row);
    }
    Value own = Value{{"rank_score", scoreOf(call.lord)},
                      {"my_rank", rankOf(call)},
                      {"award_time", "每日21:00"},
                      {"lock_time", std::max(0.0, std::ceil(arena["rests"].num() - call.now))},
                      {"refresh_money", {{"type", 1}, {"num", kRefreshGold}}},
                      {"buy_money", {{"type", 3}, {"num", kPriceOfOne}}}};
    own.merge(times(call));
    return reply({{"arena_data", own}, {"list", rows}});
}

Value refresh(Call& call) {
    if (!pay(call.lord, moneySys::kGold, kRefreshGold)) return refuse("金币不足");
    draw(call);
    return page(call);
}

int killedBy(const Rival& rival) { return 60 + rival.level * rival.level * 9 + rival.number % 17 * 5; }

Value buyOne(Call& call) {
    if (!pay(call.lord, moneySys::kGems, kPriceOfOne)) return refuse("晶石不足");
    did(call, "arena bought");
    tell(call, "花费" + std::to_string(kPriceOfOne) + "晶石，今天多挑战一次");
    return reply(times(call));
}

Value opponentOf(const Call& call) {
    const Value rivals = call.lord["arena"]["rivals"];
    for (const Value& row : rivals.rows())
        if (row["id"].sameText(call.parm["id"])) return row;
    return {};
}

Value challenge(Call& call) {
    settleBattle(call);  // first, since who has lost rests
    const Value opponent = opponentOf(call);
    if (!opponent.present() || opponent["status"].is(1)) return refuse("他已经离开了擂台");
    if (call.lord["arena"]["rests"].num() > call.now) return refuse("冷却时间还没有结束");
    if (times(call)["fight_times"].num() <= 0) return refuse("今日挑战次数已用完");
    const Rival rival = rivalOf(opponent["id"].integer());
    Value answer = startBattle(call, kTeam,
                               {.kind = "arena",
                                .about = Value{{"id", rival.number}},
                                .stageType = 4,
                                .background = 2,
                                .enemy = rival.name,
                                .foes = fightersOf(rival)});
    if (!answer["fight"].present()) return answer;
    did(call, "arena");
    answer.set("data", times(call));
    return answer;
}

Value ended(Call& call, const Report& report) {
    Value arena = call.lord["arena"];
    const int gained = report.won ? kWin : std::max(kLoss, -scoreOf(call.lord));
    arena.set("score", scoreOf(call.lord) + gained);
    arena.set("rests", call.now + (report.won ? 0 : kRest));
    for (Value row : arena["rivals"].rows())
        if (report.won && row["id"].sameText(report.about["id"])) row.set("status", 1);
    if (report.won) did(call, "arena won");
    const int stars = report.won ? 20 : 5;
    addMoney(call.lord, moneySys::kWarStars, stars);
    Value award = Value::list({moneyFace("4", 3)});
    award.at(0).set("num", stars);
    return reply({{"stage_type", 4}, {"result", spoils(call, report, 0, 15, 0)}, {"award", award}});
}

bool isOwn(const Call& call, const Value& uid) { return uid.sameText(call.lord["userdata"]["uid"]); }

Value cellsOf(const std::vector<Fighter>& fighters) {
    std::vector<Value> cells;
    for (int cell = 1; cell <= kCells; ++cell) cells.push_back(Value{{"position", cell}, {"status", 1}});
    for (const Fighter& fighter : fighters) {
        Value slot = heroCard(fighter.lord, fighter.hero);
        slot.merge({{"position", fighter.cell},
                    {"bid", fighter.lord.present() ? fighter.hero["bid"] : fighter.hero["cid"]},
                    {"army", troopRecord(fighter.lord, troopKind(fighter.troop), fighter.number)}});
        cells[static_cast<std::size_t>(fighter.cell) - 1] = slot;
    }
    return Value::list(cells);
}

Value ownLineup(const Call& call) {
    const Value user = call.lord["userdata"];
    const std::vector<Fighter> team = fightersOf(call.lord, kTeam);
    Value shown = user["face"].copy();
    shown.merge({{"nickname", user["nickname"]}, {"t_atk", powerOf(team)}, {"v_level", user["v_level"]}});
    int chapter = 1;
    while (isPassed(call.lord, chapter)) ++chapter;
    return reply({{"uid", user["uid"]},
                  {"userdata", shown},
                  {"arena_data", {{"my_rank", rankOf(call)}, {"rank_score", scoreOf(call.lord)}}},
                  {"game_step", chapter > 1 ? "已通关第" + std::to_string(chapter - 1) + "章" : "刚刚启程"},
                  {"team_data", cellsOf(team)}});
}

Value lineupOf(Call& call) {
    if (isOwn(call, call.parm["uid"])) return ownLineup(call);
    const int number = rivalWithUid(call.parm["uid"]);
    if (number == 0) return refuse("找不到这位领主");
    const Rival rival = rivalOf(number);
    const int score = scoreAt(rival, call.now);
    Value user = rivalFace(rival);
    user.merge({{"nickname", rival.name}, {"t_atk", powerOf(rival)}, {"v_level", rival.level}});
    return reply({{"uid", rival.uid()},
                  {"id", rival.number},
                  {"userdata", user},
                  {"arena_data", {{"my_rank", placeFor(score, call.now)}, {"rank_score", score}}},
                  {"game_step", "已通关第" + std::to_string(1 + rival.level / 5) + "章"},
                  {"team_data", cellsOf(fightersOf(rival))}});
}

// A hero of such a team; a rival has one of each kind.
Value heroOf(Call& call) {
    if (isOwn(call, call.parm["uid"]))
        if (const Value hero = findHero(call.lord, call.parm["bid"]); hero.present())
            return reply({{"card_info", heroCard(call.lord, hero)}});
    const int number = rivalWithUid(call.parm["uid"]);
    if (number > 0)
        for (const Fighter& fighter : fightersOf(rivalOf(number)))
            if (fighter.hero["cid"].sameText(call.parm["bid"])) {
                Value card = heroCard({}, fighter.hero), wearer = fighter.hero.copy();
                wearer.set("bid", wearer["cid"]);
                card.set("equip", heroCard(wardrobeOf(rivalOf(number), wearer), wearer)["equip"]);
                return reply({{"card_info", card}});
            }
    return refuse("没有这位英雄");
}

// 1 by score, 2 by power, 3 by enemies killed.
Value ranking(Call& call) {
    constexpr std::size_t kShown = 30;
    constexpr int kOwn = 0;  // the lord's number among the rivals
    const std::string type = call.parm["type"].text("1");
    const char* field = type == "2" ? "t_atk" : type == "3" ? "kill_nums" : "rank_score";
    const auto valueOf = [&](int number) -> double {
        if (number == kOwn)
            return type == "2"   ? call.lord["userdata"]["t_atk"].num()
                   : type == "3" ? done(call.lord, kKilled)
                                 : scoreOf(call.lord);
        const Rival rival = rivalOf(number);
        return type == "2" ? powerOf(rival) : type == "3" ? killedBy(rival) : scoreAt(rival, call.now);
    };
    std::vector<std::pair<double, int>> all;
    for (int number = kRivals; number >= kOwn; --number) all.emplace_back(valueOf(number), number);
    std::ranges::stable_sort(all, std::greater(), &std::pair<double, int>::first);
    const auto own = std::ranges::find(all, kOwn, &std::pair<double, int>::second);
    const auto place = static_cast<int>(own - all.begin()) + 1;

    const Value user = call.lord["userdata"];
    Value rows = Value::list();
    for (const auto& [value, number] : all) {
        if (rows.size() == kShown) break;
        Value row = number == kOwn
                        ? Value{{"face", user["face"].copy()}, {"nickname", user["nickname"]}, {"uid", user["uid"]}}
                        : Value{{"face", rivalFace(rivalOf(number))},
                                {"nickname", rivalOf(number).name},
                                {"uid", rivalOf(number).uid()}};
        row.merge(Value::record({{"no", static_cast<int>(rows.size()) + 1}, {field, value}}));
        if (number == kOwn) row.set("isme", 1);
        rows.push(row);
    }
    return reply({{"list", rows},
                  {"arena_data", {{"my_rank", place > kRivals ? 0 : place}, {field, own->first}}},
                  {"tips", Value::list({Value{{"title", "荣誉之墙"},
                                              {"txt", "每张榜列出最强的三十位领主，你自己的名次写在下面"}}})}});
}

void payPrizes(Call& call) {
    constexpr int kMost = 7;  // evenings, for who stays away
    Value arena = call.lord["arena"];
    const int evening = dayOf(call.now - kEvening), before = arena["evening"].integer(evening);
    arena.set("evening", evening);
    if (before == evening) return;
    const int place = rankOf(call);
    const auto* prize = std::ranges::find_if(kPrizes, [=](const auto& one) { return place <= one.last; });
    if (place == 0 || prize == std::end(kPrizes) || done(call.lord, "arena") == 0) return;
    for (int i = std::max(before, evening - kMost); i < evening; ++i)
        put(call,
            Value::record({{"tab", kNews},
                           {"title", "擂台的晚钟"},
                           {"face", Value::list({9, 53})},
                           {"award", Value::list({Value::list({"3", prize->gems})})},
                           {"content", Value::list({Value{{"type", 4},
                                                          {"title", "竞技场管事"},
                                                          {"content", "九点的钟响时，你站在第" + std::to_string(place) +
                                                                          "位。这是属于你的那一份。"}}})}}));
}

Value rules(Call&) {
    const auto line = [](const char* title, const char* content) {
        return Value{{"title", title}, {"content", content}};
    };
    Value prizes = Value::list();
    for (const auto& [last, title, gems] : kPrizes)
        prizes.push({{"title", title}, {"money", {{"type", 3}, {"num", gems}}}});
    return reply(Value::list({Value{{"title", "规则"},
                                    {"content", "每天可以挑战五次，士兵不会在擂台上受伤"},
                                    {"list", Value::list({line("胜利", "+24积分"), line("失败", "-6积分")})}},
                              Value{{"title", "对手"}, {"content", "总有几位比你强，也总有一位能让你赢"}},
                              Value{{"title", "奖励"}, {"content", "每日21:00"}, {"list", prizes}}}));
}

}  // namespace

void arena(Server& server) {
    server.atLogin([](Call& call) {
        if (call.lord["arena"].present()) return;
        call.lord.set("arena", Value{{"score", 900}});
        draw(call);
    });
    server.afterTime(payPrizes);
    server.on(serverApi::arena_index, [](Call& call) { return settleBattle(call), page(call); });
    server.on(serverApi::arena_do_refresh_arena, refresh);
    server.on(serverApi::buy_arena_fight_once, buyOne);
    server.on(serverApi::fight_arena_fight, challenge);
    onReport(server, "arena", ended);
    server.on(serverApi::arena_team, lineupOf);
    server.on(serverApi::card_hero_info, heroOf);
    server.on(serverApi::top_rank_list, ranking);
    server.on(serverApi::arena_arena_tips, rules);
    server.on(serverApi::show_arena_reset_time, [](Call& call) {
        if (call.lord["arena"]["rests"].num() <= call.now) return Value();  // over already
        if (!pay(call.lord, moneySys::kGems, 5)) return refuse("晶石不足");
        call.lord["arena"].erase("rests");
        tell(call, "花费5晶石，马上可以再战");
        return Value();
    });
}

}  // namespace qv
