// The arena: five rivals to challenge, a ladder to climb, and its ranking lists.
#include "constant/serverApi/arena.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/others.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/arena/Contenders.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr int kADay = 5, kPriceOfOne = 20, kPriceOfRest = 5, kRefreshGold = 500, kWin = 24, kLoss = -6, kOpponents = 5;
constexpr double kRest = 10;

// Gems for the best, every evening at nine in China.
constexpr struct {
    int last;  // place on the ladder
    const char* title;
    int gems;
} kPrizes[] = {{1, "第1名", 200}, {10, "第2-10名", 120}, {50, "第11-50名", 60}, {kRivals, "第51-200名", 30}};
constexpr double kEvening = 21 * 3600;

int scoreOf(const Value& lord) { return lord["arena"]["score"].integer(); }

int rankOf(const Call& call) { return placeOf(call, call.lord["userdata"]["uid"].integer()); }

Value times(const Call& call) {
    const int allowed = kADay + doneToday(call.lord, "arena bought", call.now);
    return Value{{"fight_times", allowed - doneToday(call.lord, "arena", call.now)}, {"day_times", allowed}};
}

// One below him, so that a win is always in reach, the others above, and lords of this world who are about as good.
// None of them is there already, and each place is for several, by lot.
void draw(Call& call) {
    constexpr std::size_t kMostLords = 2;
    constexpr int kEach = 3, kBelow = 3;
    const Value present = call.lord["arena"]["rivals"];
    const auto isPresent = [&](const Value& id) { return entryWith(present, "id", id).present(); };
    std::vector<Value> lords = matchesOf(call);
    std::erase_if(lords, [&](const Value& lord) { return isPresent(lord["userdata"]["uid"]); });
    lords.resize(std::min(lords.size(), kMostLords));
    std::vector<int> ladder = ladderAt(call.now);
    std::erase_if(ladder, isPresent);
    const auto above = static_cast<int>(std::ranges::count_if(
        ladder, [&](int number) { return scoreAt(rivalOf(number), call.now) > scoreOf(call.lord); }));
    const int own = std::clamp(above, kEach * (kOpponents - 1), static_cast<int>(ladder.size()) - kBelow - kEach);
    Value rivals = Value::list();
    for (int i = 0; i < kOpponents - static_cast<int>(lords.size()); ++i) {
        const int step = own + (i == 0 ? kBelow : -kEach * i) + randomBelow(kEach);
        rivals.push({{"id", ladder[static_cast<std::size_t>(step)]}, {"status", 0}});
    }
    for (const Value& lord : lords) rivals.push({{"id", lord["userdata"]["uid"]}, {"status", 0}});
    call.lord["arena"].set("rivals", rivals);
}

Value page(Call& call) {
    Value rows = Value::list(), arena = call.lord["arena"];
    for (const Value& entry : arena["rivals"].rows()) {
        const Contender rival = contenderOf(call, entry["id"]);
        Value row = rival.team.empty() ? Value::record() : heroFace(heroKind(rival.team.front().hero["cid"].integer()));
        row.merge(
            {{"id", rival.id},
             {"uid", rival.uid},
             {"rank_score", rival.score},
             {"face", rival.face},
             {"t_atk", powerOf(rival.team)},
             {"nickname", rival.name},
             {"v_level", rival.level},
             {"status", entry["status"]}});
        row.erase("name");
        rows.push(row);
    }
    Value own = Value{
        {"rank_score", scoreOf(call.lord)},
        {"my_rank", rankOf(call)},
        {"award_time", "每日21:00"},
        {"lock_time", std::max(0.0, std::ceil(arena["rests"].num() - call.now))},
        {"refresh_money", {{"type", moneySys::kGold}, {"num", kRefreshGold}}}};
    own.merge(times(call));
    return reply({{"arena_data", own}, {"list", rows}});
}

Value refresh(Call& call) {
    if (!pay(call.lord, moneySys::kGold, kRefreshGold)) return refuseMoney(moneySys::kGold);
    draw(call);
    return page(call);
}

Value buyOne(Call& call) {
    const Value asked = askForGems(call, serverApi::buy_arena_fight_once, kPriceOfOne, "今天多挑战一次");
    if (asked.present()) return asked;
    pay(call.lord, moneySys::kGems, kPriceOfOne);
    did(call, "arena bought");
    return reply(times(call));
}

Value opponentOf(const Call& call) { return entryWith(call.lord["arena"]["rivals"], "id", call.parm["id"]); }

// What his line-up lacks: some of his men may be on the march or wounded, or a new hero has not joined it yet.
std::string lackOf(const Value& lord) {
    for (int place = 1; place <= kCells; ++place)
        if (const Cell cell = cellOf(lord, kArenaTeam, place);
            cell.hero.present() && cell.wanted > 0 && cell.number == 0)
            return "有英雄身边一个士兵也没有";
    return idleHero(lord, kArenaTeam).present() ? "还有英雄没有上阵，阵容里有空位" : "";
}

// A fight of the day would be lost for nothing.
Value warning(const Call& call, const std::string& rival) {
    const std::string lack = lackOf(call.lord);
    if (lack.empty()) return {};
    return askFirst(call, serverApi::fight_arena_fight, lack + "。\n仍要挑战" + rival + "吗？", "挑 战");
}

Value challenge(Call& call) {
    settleBattle(call);  // first, since who has lost rests
    const Value opponent = opponentOf(call);
    if (!opponent.present() || opponent["status"].is(1)) return refuse("对手已经离开了竞技场");
    if (call.lord["arena"]["rests"].num() > call.now) return refuse("冷却时间还没有结束");
    if (times(call)["fight_times"].num() <= 0) return refuse("今日挑战次数已用完");
    const Contender rival = contenderOf(call, opponent["id"]);
    if (rival.team.empty()) return refuse("对手还没有安排阵容");
    if (const Value asks = warning(call, rival.name); asks.present()) return asks;
    Value answer = startBattle(
        call, kArenaTeam,
        {.kind = "arena",
         .about = Value{{"id", rival.id}},
         .stageType = gameSys::kFIGHT_ARENA,
         .background = 2,
         .enemy = rival.name,
         .foes = rival.team});
    if (!answer["fight"].present()) return answer;
    did(call, "arena");
    answer.set("data", times(call));
    return answer;
}

Value ended(Call& call, const Report& report) {
    Value arena = call.lord["arena"];
    const bool lostBefore = report.won && report.left;
    const int gained = report.won ? kWin : std::max(kLoss, -scoreOf(call.lord));
    arena.set("score", scoreOf(call.lord) + gained + (lostBefore ? arena["taken"].integer() : 0));
    arena.set("taken", report.won ? 0 : -gained);
    const bool mayFight = times(call)["fight_times"].num() > 0;  // else there is nothing to rest for
    arena.set("rests", call.now + (report.won || !mayFight ? 0 : kRest));
    for (Value row : arena["rivals"].rows())
        if (report.won && row["id"].sameText(report.about["id"])) row.set("status", 1);
    if (report.won) did(call, "arena won");
    constexpr int kConsolation = 5;
    const int stars = report.won ? 20 : kConsolation;
    addMoney(call.lord, moneySys::kWarStars, stars - (lostBefore ? kConsolation : 0));
    Value award = moneyFace("4", 3);
    award.set("num", stars);
    const Value score{{"name", "积分"}, {"num", (gained > 0 ? "+" : "") + std::to_string(gained)}};
    return reply(
        {{"stage_type", gameSys::kFIGHT_ARENA},
         {"result", spoils(call, report, 0, 15, 0)},
         {"award", Value::list({score, award})}});
}

Value cellsOf(const std::vector<Fighter>& fighters) {
    std::vector<Value> cells;
    for (int cell = 1; cell <= kCells; ++cell) cells.push_back(Value{{"position", cell}, {"status", 1}});
    for (const Fighter& fighter : fighters) {
        Value slot = heroCard(fighter.lord, fighter.hero);
        slot.merge(
            {{"position", fighter.cell},
             {"bid", fighter.lord.present() ? fighter.hero["bid"] : fighter.hero["cid"]},
             {"army", troopRecord(fighter.lord, troopKind(fighter.troop), fighter.number)}});
        cells[static_cast<std::size_t>(fighter.cell) - 1] = slot;
    }
    return Value::list(cells);
}

Value lineupOf(Call& call) {
    const Contender shown = contenderOf(call, call.parm["uid"]);
    if (shown.name.empty()) return refuse("找不到这位领主");
    Value user = shown.face;
    user.merge({{"nickname", shown.name}, {"t_atk", powerOf(shown.team)}, {"v_level", shown.level}});
    const std::string passed = "已通关第" + std::to_string(shown.chapters) + "章";
    return reply(
        {{"uid", shown.uid},
         {"id", shown.id},
         {"userdata", user},
         {"arena_data", {{"my_rank", placeOf(call, shown.id)}, {"rank_score", shown.score}}},
         {"game_step", shown.chapters > 0 ? passed : "刚刚启程"},
         {"team_data", cellsOf(shown.team)}});
}

// A hero of such a team; a rival has one of each kind.
Value heroOf(Call& call) {
    const Value lord = call.server.world().lord(call.parm["uid"]);
    if (const Value hero = findHero(lord, call.parm["bid"]); hero.present())
        return reply({{"card_info", heroCard(lord, hero)}});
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

Value rankingList(Call& call) {
    constexpr std::size_t kShown = 30;
    const int type = call.parm["type"].integer(1);
    const char* field = type == 2 ? "t_atk" : type == 3 ? "kill_nums" : "rank_score";
    const std::vector<std::pair<double, int>> all = ranking(call, type);
    const Value user = call.lord["userdata"];
    const auto own = std::ranges::find(all, user["uid"].integer(), &std::pair<double, int>::second);
    const auto place = static_cast<int>(own - all.begin()) + 1;

    Value rows = Value::list();
    for (const auto& [value, id] : all) {
        if (rows.size() == kShown) break;
        const Contender shown = contenderOf(call, id);
        Value row{{"no", rows.size() + 1}, {"face", shown.face}, {"nickname", shown.name}, {"uid", shown.uid}};
        row.set(field, value);
        if (id == own->second) row.set("isme", 1);
        rows.push(row);
    }
    return reply(
        {{"list", rows},
         {"arena_data", {{"my_rank", place > kRivals ? Value("未上榜") : Value(place)}, {field, own->first}}},
         {"tips",
          Value::list({Value{{"title", "排行榜"}, {"txt", "每张榜列出最强的三十位领主，你自己的名次写在下面"}}})}});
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
            Value::record(
                {{"tab", kNews},
                 {"title", "擂台的晚钟"},
                 {"face", Value::list({9, 53})},
                 {"award", Value::list({gems(prize->gems)})},
                 {"content",
                  Value::list({Value{
                      {"type", 4},
                      {"title", "竞技场管事"},
                      {"content", "九点的钟响时，你站在第" + std::to_string(place) + "位。这是属于你的那一份。"}}})}}));
}

Value rules(Call&) {
    Value prizes = Value::list();
    for (const auto& [last, title, gems] : kPrizes)
        prizes.push({{"title", title}, {"money", {{"type", moneySys::kGems}, {"num", gems}}}});
    return reply(Value::list(
        {Value{
             {"title", "规则"},
             {"content", "每天可以挑战五次，士兵在这里不会受伤。打过一场以后，每晚按排名领奖"},
             {"list", Value::list({titled("胜利", "+24积分"), titled("失败", "-6积分")})}},
         Value{{"title", "对手"}, {"content", "总有几位比你强，也总有一位能让你赢。来过竞技场的领主也会在这里相遇"}},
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
    server.on(serverApi::arena_index, [](Call& call) {
        settleLeftBattle(call);
        call.lord["arena"].set("entered", 1);  // from now on others may meet him here
        return page(call);
    });
    server.on(serverApi::arena_do_refresh_arena, refresh);
    server.on(serverApi::buy_arena_fight_once, buyOne);
    server.on(serverApi::fight_arena_fight, challenge);
    onReport(server, "arena", ended);
    server.on(serverApi::arena_team, lineupOf);
    server.on(serverApi::card_hero_info, heroOf);
    server.on(serverApi::top_rank_list, rankingList);
    server.on(serverApi::arena_arena_tips, rules);
    server.on(serverApi::show_arena_reset_time, [](Call& call) {
        if (call.lord["arena"]["rests"].num() <= call.now) return Value();  // over already
        const Value asked = askForGems(call, serverApi::show_arena_reset_time, kPriceOfRest, "马上再战");
        if (asked.present()) return asked;
        pay(call.lord, moneySys::kGems, kPriceOfRest);
        call.lord["arena"].erase("rests");
        return Value();
    });
}

}  // namespace qv
