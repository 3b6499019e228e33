#include <functional>
#include <set>

#include "base/Entries.h"
#include "constant/serverApi/arena.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/award.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/recruit.h"
#include "constant/serverApi/shop.h"
#include "constant/serverApi/world.h"
#include "practice/Campaigner.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/campaign/Stages.h"

using namespace qv;

namespace {

Value id(int number) { return Value::record({{"id", number}}); }

// Few beat his heroes now.
void train(const Value& lord) {
    for (Value hero : entriesOf(lord["heroes"])) hero.set("level", 70);
}

}  // namespace

TEST_CASE("a new lord wins until infantry stands in his way, and then with a mage") {
    Campaigner player;
    player.settled = false;
    player.begin();
    const Value lord = player.server.world().lordNamed("云中客");
    CHECK(!player.ask(serverApi::fight_stage_normal, id(102))["ok"].is(1));  // not open yet
    // He gives his heroes the potions that he has won so far, and has them line up anew.
    const auto grow = [&](int level, std::vector<int> joining) {
        player.server.happen(lord, [&](Call& call) {
            for (const int hero : joining) addHero(call, hero);
            for (const std::string& bid : call.lord["heroes"].keys()) call.lord["heroes"][bid].set("level", level);
            for (const char* kind : {"101", "201"}) call.lord["troops"].set(kind, 20);
            call.lord["troops"].set("301", 5);
            call.lord["userdata"]["ap1"].set("value", 100);
            call.lord.erase("teams");
            if (call.lord["deeds"].present()) call.lord["deeds"].erase("lost 105");  // each try is the first one
            standUp(call);
            return Value();
        });
    };
    CHECK(player.conquer(101));
    grow(3, {});
    CHECK(player.conquer(102));
    CHECK(player.conquer(103));
    grow(4, {118});
    CHECK(player.conquer(104));
    for (int i = 0; i < 5; ++i) {
        grow(4, {});
        CHECK_FALSE(player.conquer(105));
    }
    grow(4, {120});
    for (int i = 0; i < 5; ++i) {
        grow(4, {});
        CHECK(player.conquer(105));
    }
}

TEST_CASE("who is asked before a fight has changed nothing yet, his line-up neither") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord["userdata"]["ap1"].set("value", 100);
    const Value team = lord["teams"]["1"];
    std::string men = "_0_0", why = "大半英雄没有带上士兵";
    SUBCASE("his hero goes alone") {}
    SUBCASE("he goes alone, as his men lie in all the beds") { lord.set("wounded", Value{{"101", 195}}); }
    SUBCASE("there are no beds for those who will be wounded") {
        lord.set("wounded", Value{{"101", 195}});
        men = "_" + team["1"].at(1).text() + "_1", why = "医疗所快住满了";
    }
    Value parm = id(101);
    parm.set("team_index", "5_" + team["1"].at(0).text() + men);
    const Value asked = player.ask(serverApi::fight_stage_normal, parm);
    CHECK(asked["msg"]["content"].text().starts_with(why));
    CHECK_FALSE(asked["fight"].present());
    CHECK(lord["userdata"]["ap1"]["value"].is(100));
    CHECK(lord["teams"]["1"].same(team));
    const Value yes = asked["msg"]["button"].at(0);
    CHECK(player.ask(yes["url"].text(), yes["parm"].copy())["fight"].present());
    CHECK(lord["teams"]["1"]["5"].present());
}

TEST_CASE("the exchange that the tutorial teaches is fought with, and lasts") {
    Campaigner player;
    player.settled = false;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    const Value first = lord["teams"]["1"]["1"], second = lord["teams"]["1"]["2"];
    lord.set("guide", Value::parse(R"({"newbie_guide": {"lineup": {"content": ""}}})").value());
    const Value team = player.battleOf(player.ask(serverApi::fight_stage_normal, id(101)))["team_l"];
    CHECK(lord["teams"]["1"]["2"].same(first));
    CHECK(lord["teams"]["1"]["4"].same(second));  // the archer has stepped back
    for (const Value& army : team.rows())
        if (army["position"].is(2)) CHECK(army["hero"]["role_type"].is(1));  // infantry, where the enemy comes from
}

TEST_CASE("what is said before a battle is not said again to whoever has lost it") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord.set("campaign", Value::record());
    const auto isTold = [&] {
        return player.ask(serverApi::fight_stage_normal, id(101))["script"]["script1"].present();
    };
    CHECK(isTold());
    recordIn(lord, "deeds").set(lossesAt(101), 1);
    CHECK(!isTold());
}

TEST_CASE("the stars of a chapter open its boxes, once each, and the next chapter") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord.set("campaign", Value::record());
    for (int stage = 101; stage <= 108; ++stage) lord["campaign"].set(std::to_string(stage), 3);
    player.ask(serverApi::randname);
    const Value info = player.ask(serverApi::stage_index)["stagedata"];
    CHECK(info["normal_current"].is(1));
    CHECK(info["normal_info"]["1"]["next"].is(2));
    const Value box = Value::record({{"aid", 3}, {"id", 1}});
    CHECK(player.ask(serverApi::award_get_star_award, box.copy())["award"]["list"].size() == 3);
    CHECK(!player.ask(serverApi::award_get_star_award, box.copy())["ok"].is(1));
    for (int stage = 201; stage <= 208; ++stage) lord["campaign"].set(std::to_string(stage), 3);
    CHECK(!player.conquer(301));
}

TEST_CASE("soldiers hit harder with every level of the altar, as its rules say") {
    Campaigner player;
    player.begin();
    const auto hits = [&] {
        const Value team = player.battleOf(player.ask(serverApi::fight_stage_normal, id(101)))["team_l"];
        return team.at(0)["army"]["base"]["natk"].num();
    };
    const double before = hits();
    REQUIRE(before > 0);
    player.server.happen(player.server.world().lordNamed("云中客"), [](Call& call) {
        did(call, "wake", 45);
        return Value();
    });
    const Value levels = player.ask(serverApi::recruit_recruit_tips)["data"]["list"]["content"];
    CHECK(levels.at(9)["content"].text() == "+9%");
    CHECK(hits() == doctest::Approx(before * 1.09));
}

TEST_CASE("the book that a chapter promises stands in the library once the chapter is won") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord.set("campaign", Value::record());
    for (int chapter = 1; chapterOf(chapter).present(); ++chapter) {
        CAPTURE(chapter);
        lord["campaign"].set(std::to_string(chapter * 100 + 8), 1);
        const Value promised = player.ask(serverApi::stage_normal_sub_list, id(chapter))["data"]["magic"];
        const Value books = player.ask(serverApi::master_magic_panel)["data"]["magic"];
        bool stands = false;
        for (const Value& book : books.rows())
            stands = stands || (book["name"].sameText(promised["name"]) && book["light"].is(1));
        CHECK(stands);
    }
}

TEST_CASE("a battle counts once, and as the server has fought it, whatever its report says") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客"), stars = Value::record();
    for (int stage = 101; stage <= 1008; ++stage) stars.set(std::to_string(stage), 3);
    lord.set("campaign", stars);
    CHECK_FALSE(player.conquer(1008));

    train(lord);
    const Value battle = player.battleOf(player.ask(serverApi::fight_stage_normal, id(702)));
    const fight::Outcome outcome = player.fought(battle);
    REQUIRE(outcome.end == fight::Outcome::Won);
    REQUIRE_FALSE(outcome.dead.empty());
    Value other = battle.copy();
    other.set("flag", "1");
    CHECK_FALSE(player.report(other)["ok"].is(1));
    const double gold = moneyOf(lord, moneySys::kGold);
    const Value report = player.report(battle)["data"], won = report["result"];
    CHECK(report["award"].size() > 0);
    CHECK(won["win"].is(1));
    CHECK(won["star"].is(2));  // half of his army has come home
    CHECK(moneyOf(lord, moneySys::kGold) == gold + won["v_money1"].num());
    CHECK(player.report(battle)["data"]["result"]["win"].is(1));  // its answer was lost: it is told once more
    CHECK(moneyOf(lord, moneySys::kGold) == gold + won["v_money1"].num());

    // Some of the fallen need the infirmary, which sends them back.
    const Value ward = player.ask(serverApi::army_cure_panel)["data"]["armys_data"].at(0);
    const double soldiers = troopsHeld(lord, ward["bid"].integer()), wounded = ward["num"].num();
    REQUIRE(wounded > 0);
    player.ask(serverApi::do_army_cure, Value{{"cure_ids", ward["bid"].text() + ":" + ward["num"].text()}});
    player.clock.advance(600);
    player.ask(serverApi::main_index);
    CHECK(troopsHeld(lord, ward["bid"].integer()) == soldiers + wounded);
}

TEST_CASE("a skipped battle costs its scroll, whichever of both requests comes first") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    const auto skipped = [&] {
        return player.report(player.battleOf(player.ask(serverApi::fight_stage_normal, id(101))), true)["ok"].is(1);
    };
    lord["bag"].set("9620", 1);
    CHECK_FALSE(skipped());  // he does not know it yet
    lord.set("campaign", Value{{"101", 3}});
    CHECK(skipped());
    CHECK(player.ask(serverApi::fight_skip)["ok"].is(1));
    CHECK(itemsOf(lord, 9620) == 0);
    CHECK_FALSE(skipped());
}

TEST_CASE("who skips a battle wins it, though it had been counted as lost") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord.set("campaign", Value{{"107", 3}, {"108", 3}});
    lord["bag"].set("9620", 1);
    const Value battle = player.battleOf(player.ask(serverApi::fight_stage_normal, id(108)));
    REQUIRE(player.fought(battle).end != fight::Outcome::Won);
    player.clock.advance(3);
    player.ask(serverApi::stage_index);
    CHECK(player.report(battle, true)["data"]["result"]["win"].is(1));
    CHECK(itemsOf(lord, 9620) == 0);
}

TEST_CASE("a battle that was left counts as lost, once its lord is elsewhere, and not before") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    const auto stamina = [&] { return lord["userdata"]["ap1"]["value"].num(); };
    const double before = stamina();
    const Value battle = player.battleOf(player.ask(serverApi::fight_stage_normal, id(101)));
    for (const std::string_view meanwhile :
         {serverApi::main_index, serverApi::roomlog, serverApi::fight_skip, serverApi::stage_index})
        player.ask(meanwhile);
    CHECK(stamina() < before);
    player.clock.advance(3);
    player.ask(serverApi::stage_index);
    CHECK(stamina() == before);
    CHECK(done(lord, lossesAt(101)) == 0);  // the foes are no weaker by it
    lord["userdata"]["ap1"].set("value", 0);
    for (int time = 0; time < 2; ++time)  // its answer came late, and he has fought it all the same
        CHECK(player.report(battle)["data"]["result"]["win"].is(1));
    CHECK(done(lord, "conquer") == 1);
    CHECK(stamina() < 0);  // also who has spent his strength meanwhile pays for it

    const Value page = player.ask(serverApi::arena_index)["data"];
    const int rival = page["list"].at(0)["id"].integer();
    const double score = page["arena_data"]["rank_score"].num();
    const auto challenge = [&] { return player.ask(serverApi::fight_arena_fight, id(rival)); };
    const std::function<void()> elsewhere[] = {
        [&] { player.ask(serverApi::arena_index); }, [&] { player.login(); },
        [&] { player.ask(serverApi::fight_stage_normal, id(101)); }, [&] { challenge(); }};
    double lost = 0;
    for (const auto& go : elsewhere) {
        REQUIRE(challenge()["fight"].present());
        CHECK(lord["arena"]["score"].num() == score - lost);
        player.clock.advance(3);
        go();
        lost += 6;
        CHECK(lord["arena"]["score"].num() == score - lost);
        CHECK(!challenge()["fight"].present());  // who has lost rests
        player.clock.advance(31);
    }

    for (Value hero : entriesOf(lord["heroes"])) hero.set("level", 60);
    lord["arena"].set("score", 2);  // more than these it cannot take
    const Value late = player.battleOf(challenge());
    player.clock.advance(3);
    CHECK(player.ask(serverApi::arena_index)["data"]["arena_data"]["rank_score"].is(0));
    player.report(late);
    CHECK(lord["arena"]["score"].is(2 + 24));  // the defeat is forgotten
}

TEST_CASE("boxes are those of their own campaign") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord.set("campaign", Value{{"10103", 3}, {"108", 3}});
    for (const char* chapter : {"101", "99999999999999", "-5", "0"})
        CHECK(!player.ask(serverApi::award_get_star_award, Value{{"id", chapter}, {"aid", 1}})["ok"].is(1));
    for (const char* chapter : {"1", "99999999999999"})
        CHECK(!player.ask(serverApi::award_get_copy_award_once, Value{{"id", chapter}})["ok"].is(1));
    CHECK(player.ask(serverApi::award_get_copy_award_once, Value{{"id", 101}})["ok"].is(1));
}

TEST_CASE("each ranking of the arena is sorted by its own value, and tells a lord his own place in it") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    const std::pair<int, const char*> tabs[] = {{1, "rank_score"}, {2, "t_atk"}, {3, "kill_nums"}};
    for (const auto& [type, field] : tabs) {
        CAPTURE(type);
        const Value data = player.ask(serverApi::top_rank_list, Value{{"type", type}})["data"];
        const Value list = data["list"];
        REQUIRE(list.size() == 30);
        for (std::size_t i = 1; i < list.size(); ++i) CHECK(list.at(i - 1)[field].num() >= list.at(i)[field].num());
        CHECK(data["arena_data"][field].num() < list.at(29)[field].num());
        CHECK(data["arena_data"]["my_rank"].num() != 31);
        for (const Value& row : list.rows()) CHECK_FALSE(row["isme"].present());
        const Value seen = player.ask(serverApi::world_datainfo, Value{{"uid", list.at(0)["uid"]}})["data"];
        const Value honours = seen["attr"].at(2)["content"];  // his power and his score
        if (type < 3) CHECK(honours.at(type == 2 ? 0 : 1)["content"].num() == list.at(0)[field].num());
    }
    REQUIRE(player.conquer(101));
    CHECK(player.ask(serverApi::top_rank_list, Value{{"type", 3}})["data"]["arena_data"]["kill_nums"].num() > 0);
    lord["arena"].set("score", 100000);
    const Value best = player.ask(serverApi::top_rank_list, Value{{"type", 1}})["data"];
    CHECK(best["list"].at(0)["isme"].is(1));
    CHECK(best["arena_data"]["my_rank"].is(1));

    player.begin("equal", "晚风");
    player.server.world().lordNamed("晚风")["arena"].set("score", 100000);
    CHECK(player.ask(serverApi::top_rank_list, Value{{"type", 1}})["data"]["arena_data"]["my_rank"].is(2));
}

TEST_CASE("on every stage each foe stands once and in a place of his own, and nobody stands alone for long") {
    for (const int chapter : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 101, 102, 103, 104, 105})
        for (int place = 1; place <= (chapter > 100 ? 3 : kStages); ++place) {
            const std::vector<Fighter> foes = foesOf(stageOf(chapter * 100 + place));
            CAPTURE(chapter);
            CAPTURE(place);
            CHECK(foes.size() >= (chapter == 1 && place < 4 ? 1 : 2));
            std::set<int> heroes, cells;
            for (const Fighter& foe : foes) {
                heroes.insert(foe.hero["cid"].integer());
                cells.insert(foe.cell);
            }
            CHECK(heroes.size() == foes.size());
            CHECK(cells.size() == foes.size());
        }
}

TEST_CASE("three stars let a stage be swept for stamina and scrolls") {
    Campaigner player;
    player.begin();
    const Value wanted = Value::record({{"id", 101}, {"diff", 0}});
    CHECK(!player.ask(serverApi::fight_sweep_normal, wanted.copy())["ok"].is(1));
    REQUIRE(player.conquer(101));
    const Value swept = player.ask(serverApi::fight_sweep_normal, wanted.copy());
    CHECK(swept["data"]["result"]["win"].is(1));
    CHECK(swept["data"]["skip_fight"].is(4));
    const Value many = Value::record({{"id", 101}, {"diff", 1}});  // ten times, or as often as there are scrolls
    const Value asked = player.ask(serverApi::fight_sweep_normal, many.copy());
    CHECK(asked["msg"]["content"].text().starts_with("跳过卷轴只够扫荡4次"));
    Value stamina = player.server.world().lordNamed("云中客")["userdata"]["ap1"];
    stamina.set("value", 3);  // not enough for one
    CHECK(player.ask(serverApi::fight_sweep_normal, many.copy())["msg"]["content"].text().starts_with("体力不足"));
    stamina.set("value", 100);
    const Value sure = asked["msg"]["button"].at(0)["parm"];
    CHECK(player.ask(serverApi::fight_sweep_normal, sure.copy())["data"]["award"].size() == 4);
    CHECK(!player.ask(serverApi::fight_sweep_normal, sure.copy())["ok"].is(1));
}

TEST_CASE("an elite stage brings what its page tells, also to who comes back late, and as much when it is swept") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord.set("campaign", Value::record());
    for (int stage = 101; stage <= 808; ++stage) lord["campaign"].set(std::to_string(stage), 3);
    train(lord);
    lord["bag"].set("9620", 10);
    const Value page = player.ask(serverApi::stage_copy_sub_list, id(101))["data"]["list"].at(0);
    const double told = page["v_money1"].num();
    CHECK(told > 0);
    const Value battle = player.battleOf(player.ask(serverApi::fight_stage_copy, Value::record({{"stage_id", 10101}})));
    CHECK(player.report(battle)["data"]["result"]["v_money1"].num() == told);
    const Value swept = player.ask(serverApi::fight_sweep_copy, Value::record({{"stage_id", 10101}}));
    const Value spoils = swept["data"]["award"];
    CHECK(spoils.at(spoils.size() - 1)["num"].num() == told);
}

TEST_CASE("an elite stage is swept three times a day, however it is asked for") {
    Campaigner player;
    player.begin();
    Value lord = player.server.world().lordNamed("云中客");
    lord.set("campaign", Value{{"10101", 3}});
    lord["bag"].set("9620", 100);
    for (int time = 1; time <= 4; ++time) {
        CAPTURE(time);
        lord["userdata"]["ap1"].set("value", 100);
        CHECK(player.ask(serverApi::fight_sweep_normal, id(10101))["ok"].is(1) == (time <= 3));
    }
}

TEST_CASE("a won challenge lifts a lord on the arena's ladder and costs one of the day's fights") {
    Campaigner player;
    player.begin();
    train(player.server.lastLord());
    const Value page = player.ask(serverApi::arena_index)["data"];
    REQUIRE(page["list"].size() == 5);
    const Value weakest = page["list"].at(0);
    CHECK(weakest["rank_score"].num() < page["arena_data"]["rank_score"].num());
    const Value team = player.ask(serverApi::arena_team, Value::record({{"uid", weakest["uid"]}}))["data"]["team_data"];
    CHECK(team.size() == 9);
    const Value answer = player.ask(serverApi::fight_arena_fight, id(static_cast<int>(weakest["id"].num())));
    CHECK(answer["data"]["fight_times"].num() == page["arena_data"]["fight_times"].num() - 1);
    CHECK(player.report(player.battleOf(answer))["data"]["stage_type"].is(4));
    const Value after = player.ask(serverApi::arena_index)["data"];
    CHECK(after["arena_data"]["rank_score"].num() > page["arena_data"]["rank_score"].num());
    CHECK(after["list"].at(0)["status"].is(1));
}

TEST_CASE("who has lost in the arena rests before his next fight, and not after the last one of the day") {
    Campaigner player;
    player.begin();
    for (int left = 4; left >= 0; --left) {
        const Value page = player.ask(serverApi::arena_index)["data"];
        const Value answer = player.ask(serverApi::fight_arena_fight, id(page["list"].at(4)["id"].integer()));
        REQUIRE(answer["data"]["fight_times"].is(left));
        const Value lost = player.report(player.battleOf(answer));
        CHECK(lost["data"]["award"].at(0)["num"].text() == "-6");
        const Value rests = player.ask(serverApi::arena_index)["data"]["arena_data"]["lock_time"];
        CHECK((rests.num() > 0) == (left > 0));
        player.clock.advance(60);
    }
}

TEST_CASE("lords who have been in the arena meet there, and look at each other's heroes") {
    Campaigner player;
    player.begin("first", "北地狼");
    player.begin("second", "云中客");
    Value other = player.server.world().lordNamed("北地狼"), lord = player.server.world().lordNamed("云中客");
    const Value uid = other["userdata"]["uid"];
    const auto met = [&] {
        lord["userdata"].set("v_money1", 1000);
        for (const Value& rival : player.ask(serverApi::arena_do_refresh_arena)["data"]["list"].rows())
            if (rival["uid"].same(uid)) return rival;
        return Value();
    };
    CHECK_FALSE(met().present());
    other["arena"].set("entered", 1);
    train(lord);
    const Value rival = met();
    REQUIRE(rival["nickname"].text() == "北地狼");
    const Value team = player.ask(serverApi::arena_team, Value::record({{"uid", uid}}))["data"]["team_data"];
    Value hero;
    for (const Value& cell : team.rows())
        if (cell["bid"].present()) hero = cell;
    const Value card = player.ask(serverApi::card_hero_info, Value::record({{"uid", uid}, {"bid", hero["bid"]}}));
    CHECK(card["data"]["card_info"]["cid"].same(hero["cid"]));

    const Value battle = player.battleOf(player.ask(serverApi::fight_arena_fight, id(rival["id"].integer())));
    CHECK(battle["info"]["name_r"].text() == "北地狼");
    player.report(battle);
    for (const Value& row : player.ask(serverApi::arena_index)["data"]["list"].rows())
        CHECK(row["status"].is(1) == row["uid"].same(uid));
}

TEST_CASE("the arena pays its best every evening, for a week at most, and nobody who has never fought there") {
    Campaigner player;
    player.begin();
    player.server.lastLord()["arena"].set("score", 99999);
    const auto gemsAfter = [&](int days) {
        Value lord = player.server.lastLord();
        lord.set("mail", Value::list());
        player.server.world().skip(days * 86400);
        player.ask(serverApi::arena_index);
        std::size_t prizes = 0;
        for (const Value& letter : lord["mail"].rows()) prizes += letter["award"].at(0).at(1).is(200) ? 1 : 0;
        return prizes;
    };
    CHECK(gemsAfter(1) == 0);
    player.ask(serverApi::fight_arena_fight, id(player.server.lastLord()["arena"]["rivals"].at(0)["id"].integer()));
    CHECK(gemsAfter(0) == 0);
    CHECK(gemsAfter(1) == 1);
    CHECK(gemsAfter(30) == 7);
}

TEST_CASE("whoever leads the arena meets five rivals, none of them twice") {
    Campaigner player;
    player.begin();
    for (int draw = 0; draw < 5; ++draw) {
        player.server.lastLord()["arena"].set("score", 99999);
        player.server.lastLord()["userdata"].set("v_money1", 1000);
        std::set<int> rivals;
        for (const Value& rival : player.ask(serverApi::arena_do_refresh_arena)["data"]["list"].rows())
            rivals.insert(rival["id"].integer());
        CHECK(rivals.size() == 5);
    }
}
