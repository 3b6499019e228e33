#include <doctest/doctest.h>

#include <algorithm>

#include "constant/serverApi/bag.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/shop.h"
#include "practice/Visitor.h"
#include "practice/server/worldmap/Marches.h"

using namespace qv;

TEST_CASE("who joins a guild profits from its sciences, and his donations buy goods") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    CHECK(!visitor.ask(serverApi::guild_index)["ok"].is(1));
    const Value guilds = visitor.ask(serverApi::guild_guild_list)["data"]["list"];
    REQUIRE(guilds.size() == 5);
    Value open;
    for (std::size_t i = 0; i < guilds.size(); ++i)
        if (guilds.at(i)["btn"].is(3)) open = guilds.at(i);
    const double before = lord["userdata"]["r_money9"]["spd"].num();
    CHECK(visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", open["gid"]}}))["userdata"]["gid"].same(
        open["gid"]));
    visitor.ask(serverApi::guild_index);
    const Value science = Value::record({{"sid", 1}});
    const Value donated = visitor.ask(serverApi::guild_do_guild_science_upgrade, science.copy());
    CHECK(donated["data"]["normal"]["value"].is(19));
    CHECK(donated["userdata"]["v_money50"].is(5));
    CHECK(lord["userdata"]["r_money9"]["spd"].num() > before);
    const Value wanted = Value::record({{"shop_id", 9002}, {"num", 1}, {"from", 15}});
    CHECK(!visitor.ask(serverApi::shop_buy, wanted.copy())["ok"].is(1));
    lord["userdata"].set("v_money50", 40);
    CHECK(visitor.ask(serverApi::shop_buy, wanted.copy())["userdata"]["v_money50"].is(0));

    lord["deeds"].set("honour", 60);
    visitor.ask(serverApi::guild_index);
    CHECK(visitor.server.world().guilds()[open["gid"].text()]["members"][lord["userdata"]["uid"].text()].is(2));

    const auto prizes = [&] {
        int letters = 0;
        for (const Value& letter : lord["mail"].rows()) letters += letter["title"].text() == "捐献排名奖励" ? 1 : 0;
        return letters;
    };
    SUBCASE("he stays") {}
    SUBCASE("he has left since") { visitor.ask(serverApi::guild_do_quit_guild, Value::record({{"sure", 1}})); }
    for (int day = 0; day < 15; ++day) {
        visitor.clock.advance(86400);
        visitor.ask(serverApi::main_index);
    }
    CHECK(prizes() == 1);  // for the one week in which he donated
}

TEST_CASE("a leader lets others in, fills the shop and wakes a guardian, all from what members gave") {
    Visitor visitor;
    visitor.begin();
    visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
    const Value lord = visitor.server.world().lordNamed("云中客");
    Value guild = visitor.server.world().guilds()["1"];
    const auto credit = [&] { return guild["credit"].num(); };
    const auto members = [&] { return visitor.ask(serverApi::guild_member_list)["data"]["list"]; };
    const Value provided = Value::record({{"shop_id", 9002}, {"num", 2}, {"from", 8}});
    CHECK(!visitor.ask(serverApi::shop_guild_shop_exec, provided.copy())["ok"].is(1));  // a newcomer may not
    guild["members"].set(lord["userdata"]["uid"].text(), 5);

    visitor.clock.advance(86400);
    const Value waiting = visitor.ask(serverApi::guild_apply_list)["data"]["list"];
    REQUIRE(waiting.size() > 1);
    const double newcomers = members().at(4)["num"].num();
    for (const int answer : {35, 36})
        visitor.ask(
            serverApi::guild_do_manager_apply,
            Value::record({{"type", answer}, {"to_uid", waiting.at(answer - 35)["uid"]}}));
    CHECK(members().at(4)["num"].is(newcomers + 1));
    CHECK(visitor.ask(serverApi::guild_apply_list)["data"]["list"].size() == waiting.size() - 2);

    const double before = credit();
    CHECK(visitor.ask(serverApi::shop_guild_shop_exec, provided.copy())["ok"].is(1));
    CHECK(credit() == before - 80);
    guild.set("credit", 2000);
    const Value panel = visitor.ask(serverApi::guild_guild_boss_science_pannel, Value::record({{"pos", 4}}))["data"];
    const Value button = panel["info"]["btn"];
    const double learned = lord["gains"]["research"].num();
    CHECK(
        visitor.ask(button["url"].text(), button["parm"].copy())["data"]["guild_boss_groove"].at(3)["show_spc"].is(1));
    CHECK(credit() == 0);
    visitor.ask(serverApi::randname);
    CHECK(lord["gains"]["research"].num() == doctest::Approx(learned + 0.015));
    CHECK(!visitor.ask(button["url"].text(), button["parm"].copy())["ok"].is(1));
}

TEST_CASE("nobody puts out the members of another guild, nor those of his own who are no lower than he") {
    Visitor visitor;
    visitor.begin();
    SUBCASE("another's leader") {
        visitor.ask(serverApi::guild_create_guild, Value::record({{"name", "远山会"}, {"short_name", "YS"}}));
    }
    SUBCASE("a newcomer") { visitor.ask(serverApi::guild_join_guild, Value{{"gid", 1}}); }
    const auto members = [&] {
        double all = 0;
        for (const Value& guild : visitor.ask(serverApi::guild_guild_list)["data"]["list"].rows())
            all += guild["num"].num();
        return all;
    };
    const double before = members();
    for (int uid = 9001; uid <= 9200; ++uid)
        CHECK_FALSE(visitor.ask("/guild/expel", Value{{"to_uid", uid}, {"sure", 1}})["ok"].is(1));
    CHECK(members() == before);
}

TEST_CASE("a scroll is kept when the beast has woken meanwhile") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
    Value guild = visitor.server.world().guilds()["1"];
    const Value button = visitor.ask(serverApi::guild_guild_boss_info)["data"]["btn"];
    const std::string scroll = button["cid"].text(), offer = button["url"].text();
    lord["bag"].set(scroll, 2);
    CHECK(visitor.ask(offer)["ok"].is(1));
    CHECK(lord["bag"][scroll].is(1));
    guild.set("offered", 100);
    const Value page = visitor.ask(offer)["data"];
    CHECK(lord["bag"][scroll].is(1));
    CHECK(page["type"].is(2));  // it can be called
}

TEST_CASE("a beast that no lord may call is called by the others, near the lord who waits for it, and is theirs") {
    Visitor visitor;
    visitor.begin();
    visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
    Value guild = visitor.server.world().guilds()["1"];
    guild.set("offered", 100);
    visitor.ask(serverApi::guild_index);
    CHECK(guild["offered"].is(100));
    visitor.clock.advance(3600);
    visitor.ask(serverApi::guild_index);
    CHECK(guild["offered"].num() < 100);
    CHECK(guild["boss_rests"].num() > visitor.server.now());
    const Value lands = visitor.server.world().lands();
    const auto isBeast = [&](const std::string& place) { return lands[place]["boss"].present(); };
    const std::vector<std::string> places = lands.keys();
    const auto place = std::ranges::find_if(places, isBeast);
    REQUIRE(place != places.end());
    const auto mayHunt = [&] { return visitor.ask(kSetOut, Value{{"type", kHunting}, {"id", *place}})["ok"].is(1); };
    CHECK(mayHunt());
    visitor.begin("stranger", "晚风");
    CHECK_FALSE(mayHunt());
}

TEST_CASE("the guild's box opens when it is full, and then fills anew") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    lord["homemap"]["2"].set("level", 7);  // small castles hear of nothing but their own
    visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
    visitor.clock.advance(600);  // it fills from the beginning
    const Value box = visitor.ask(serverApi::guild_guild_box_award_pannel)["data"];
    CHECK(box["finish_time"].num() == box["wait_time"].num() - 600);
    CHECK(!visitor.ask(serverApi::guild_guild_send_box_award)["ok"].is(1));
    visitor.clock.advance(box["finish_time"].num() - 60);
    lord["bag"].set("9005", 1);  // eight hours, for a last minute
    const Value hourglass = Value::record({{"btn_type", 30}, {"bid", 9005}, {"num", 1}});
    CHECK(visitor.ask(serverApi::bag_opt_bag, hourglass.copy())["msg"]["button"].size() == 2);
    CHECK(lord["bag"]["9005"].is(1));
    visitor.clock.advance(60);
    const auto isTold = [&] {
        return visitor.ask(serverApi::main_index).json().find("宝箱装满了") != std::string::npos;
    };
    CHECK(isTold());
    CHECK_FALSE(isTold());
    const Value opened = visitor.ask(serverApi::guild_guild_send_box_award);
    CHECK(opened["award"]["list"].size() > 0);
    CHECK(opened["data"]["list"].at(0).text().find("云中客") != std::string::npos);
    CHECK(opened["data"]["finish_time"].same(box["wait_time"]));
}

TEST_CASE("a guild that asks for leave answers after a while; a founder leads his own") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    CHECK(visitor.ask(serverApi::guild_apply_guild, Value::record({{"gid", 2}}))["data"]["info"]["btn"].is(2));
    CHECK(lord["userdata"]["gid"].is(0));
    visitor.clock.advance(60);
    CHECK(visitor.ask(serverApi::randname)["userdata"]["gid"].is(2));
    visitor.ask(serverApi::guild_do_quit_guild, Value::record({{"sure", 1}}));
    const Value wanted = Value::record({{"name", "晨星"}, {"short_name", "CX"}, {"flag", 2}, {"logo", 3}});
    lord["userdata"].set("v_money3", 50);
    CHECK(!visitor.ask(serverApi::guild_create_guild, wanted.copy())["ok"].is(1));
    lord["userdata"].set("v_money3", 500);
    CHECK(visitor.ask(serverApi::guild_create_guild, wanted.copy())["data"]["fmt_name"].text() == "[CX]晨星");
    CHECK(visitor.ask(serverApi::guildinfo)["data"]["show_cont"].size() == 9);
    CHECK(visitor.ask(serverApi::guild_member_list)["data"]["list"].at(0)["num"].is(1));

    const double gems = lord["userdata"]["v_money3"].num();
    for (const char* name : {"", "银月"})
        CHECK(!visitor.ask(serverApi::guild_update_guild, Value::record({{"type", 1}, {"guild_name", name}}))["ok"].is(
            1));
    CHECK(lord["userdata"]["v_money3"].num() == gems);
    const Value invited = visitor.ask(serverApi::guild_guild_invite)["data"]["list"];
    for (const Value& rival : invited.rows())
        visitor.ask(serverApi::guild_guild_invite_check, Value::record({{"uid", rival["uid"]}}));
    visitor.clock.advance(86400);
    CHECK(visitor.ask(serverApi::guild_member_list)["data"]["list"].at(4)["num"].num() > 3);
}

TEST_CASE("a guild's name breaks no line, passes for no other, and costs nothing when it is refused") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    Value(lord["userdata"]).set("v_money3", 500);
    const std::pair<const char*, const char*> refused[] = {
        {"  ", "CX"},
        {"月", "CX"},
        {"晨\n星", "CX"},
        {"晨\u3000星", "CX"},
        {"系统公告", "CX"},
        {"银月 ", "CX"},
        {"晨星", "Bj"},
        {"晨星", ""},
        {"晨星", "晨"},
        {"[b]晨星", "CX"},
        {"一二三四五六七八九", "CX"},
    };
    const auto found = [&](const char* name, const char* shortName) {
        return visitor.ask(serverApi::guild_create_guild, Value::record({{"name", name}, {"short_name", shortName}}));
    };
    for (const auto& [name, shortName] : refused) {
        CAPTURE(name);
        CHECK(!found(name, shortName)["ok"].is(1));
    }
    CHECK(lord["userdata"]["v_money3"].is(500));
    CHECK(found(" 晨星 ", "CX")["data"]["fmt_name"].text() == "[CX]晨星");
    const auto change = [&](const char* field, const std::string& text) {
        return visitor.ask(serverApi::guild_update_guild, Value{{field, text}})["ok"].is(1);
    };
    CHECK_FALSE(change("grade_name", "王|相|将\n军|兵|民"));
    CHECK_FALSE(change("notice", std::string(151, 'a')));
    CHECK(change("notice", std::string(150, 'a')));
}

TEST_CASE("who applies to two guilds is heard by both") {
    Visitor visitor;
    visitor.begin();
    for (const int gid : {2, 5}) visitor.ask(serverApi::guild_apply_guild, Value::record({{"gid", gid}}));
    const Value guilds = visitor.server.world().guilds();
    for (const Value& row : visitor.ask(serverApi::guild_guild_list)["data"]["list"].rows())
        CHECK(row["btn"].is(2) == (row["gid"].is(2) || row["gid"].is(5)));
    const Value uid = visitor.server.lastLord()["userdata"]["uid"], waiting = guilds["2"]["waiting"];
    CHECK(waiting.at(waiting.size() - 1).same(uid));
    Value(guilds["2"]["members"]).set("1", 5);  // somebody who takes his time comes to its head
    visitor.clock.advance(60);
    CHECK(visitor.ask(serverApi::randname)["userdata"]["gid"].is(5));
}

TEST_CASE("a leader who stays away hands over to the lord next to him") {
    Visitor visitor;
    visitor.begin();
    visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
    const Value lord = visitor.server.world().lordNamed("云中客");
    Value ranks = visitor.server.world().guilds()["1"]["members"];
    ranks.set(lord["userdata"]["uid"].text(), 4);
    Value leader = visitor.server.createLord("friend", "晚风", 1, 102);
    leader.set("came", visitor.server.now());
    ranks.set(leader["userdata"]["uid"].text(), 5);
    visitor.clock.advance(71 * 3600);
    visitor.ask(serverApi::guild_index);
    CHECK(ranks[lord["userdata"]["uid"].text()].is(4));
    visitor.clock.advance(2 * 3600);
    visitor.ask(serverApi::guild_index);
    CHECK(ranks[lord["userdata"]["uid"].text()].is(5));
    CHECK(ranks[leader["userdata"]["uid"].text()].is(4));
}

TEST_CASE("a spell helps for its time, and then rests") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const auto speed = [&] {
        Value food = lord["userdata"]["r_money9"];
        food.set("value", 0);  // a full store stands still
        visitor.ask(serverApi::randname);
        return food["spd"].num();
    };
    const double before = speed();
    const Value spells = Value::record({{"type", 103}});
    const Value cast = visitor.ask(serverApi::master_magic_panel, spells.copy())["data"]["magic"].at(0)["btn"];
    const Value used = visitor.ask(cast["url"].text(), cast["parm"].copy())["data"]["magic"].at(0);
    CHECK(used["status"].text().find("生效至") != std::string::npos);
    CHECK(speed() == doctest::Approx(before * 1.2).epsilon(0.001));
    CHECK(!visitor.ask(cast["url"].text(), cast["parm"].copy())["ok"].is(1));
    visitor.clock.advance(7200);
    visitor.ask(serverApi::randname);
    CHECK(speed() == before);
    CHECK(visitor.ask(serverApi::master_magic_panel, spells.copy())["data"]["magic"].at(0)["remain_cd"].num() > 0);
}

TEST_CASE("every shop takes its own money") {
    Visitor visitor;
    visitor.begin();
    Value user = visitor.server.world().lordNamed("云中客")["userdata"];
    user.set("v_money4", 30);
    const double gems = user["v_money3"].num();
    const Value wanted = Value::record({{"from", 5}, {"shop_id", 9610}, {"num", 1}});
    CHECK(visitor.ask(serverApi::shop_info, wanted.copy())["data"]["info"]["money"]["type"].text() == "4");
    CHECK(visitor.ask(serverApi::shop_buy, wanted.copy())["userdata"]["v_money4"].is(10));
    CHECK(!visitor.ask(serverApi::shop_buy, wanted.copy())["ok"].is(1));
    CHECK(user["v_money3"].num() == gems);
}

TEST_CASE("whoever buys for many gems at once is asked first") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.lastLord(), order{{"from", 1}, {"shop_id", 9506}, {"num", 99}};  // 900 each
    Value user = lord["userdata"];
    user.set("v_money3", 100000);
    const Value asked = visitor.ask(serverApi::shop_buy, order.copy())["msg"];
    CHECK(asked["content"].text().find("89100") != std::string::npos);
    CHECK(user["v_money3"].is(100000));
    const Value yes = asked["button"].at(0);
    visitor.ask(yes["url"].text(), yes["parm"].copy());
    CHECK(user["v_money3"].is(10900));
}

TEST_CASE("what costs gems is paid each time, and asked for once a visit") {
    Visitor visitor;
    visitor.begin();
    Value user = visitor.server.lastLord()["userdata"];
    user.set("v_money3", 1000);
    const auto buy = [&] { return visitor.ask(serverApi::buy_arena_fight_once)["msg"]["button"].at(0); };
    const Value yes = buy();
    visitor.ask(yes["url"].text(), yes["parm"].copy());
    CHECK(user["v_money3"].is(980));
    CHECK_FALSE(buy().present());
    CHECK(user["v_money3"].is(960));
    visitor.login();
    CHECK(buy().present());
    CHECK(user["v_money3"].is(960));
}
