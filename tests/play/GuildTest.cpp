// The guild, as its members live in it.
#include <doctest/doctest.h>

#include <algorithm>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/world.h"
#include "engine/Stage.h"
#include "play/AtOnce.h"
#include "play/Mates.h"
#include "play/OnScreen.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Rallies.h"

using namespace qv;

namespace {

constexpr const char* kOpen = "炊烟";  // a guild that anybody may join

void openList(Player& player) {
    pushScreen("UnionList");
    player.wait(0.5);
    player.tap("立即加入公会");
    REQUIRE(player.waitFor(kOpen));
}

// A member of this rank opens his guild's page.
Value enterGuild(Player& player, int rank) {
    gqvHttpRequestManager().send(0, serverApi::guild_join_guild, Value{{"gid", 1}});
    REQUIRE(player.waitFor("入会审核"));
    Value guild = player.server().world().guilds()["1"];
    guild["members"].set(player.server().lastLord()["userdata"]["uid"].text(), rank);
    return guild;
}

// Another lord on the same server, who plays without a screen.
struct Friend {
    explicit Friend(Player& player) : server(player.server()), lord(server.createLord("friend", "[img]晚风", 1, 102)) {
        Call call = server.callOf(lord);
        server.enter(call, randomToken());
        addMoney(lord, "3", 900);
    }

    Value ask(std::string_view path, const Value& parm = Value::record()) {
        Value answer;
        server.happen(lord, [&](Call& call) {
            for (const std::string& name : parm.keys()) call.parm.set(name, parm[name].text());
            return answer = server.passOn(path, call);
        });
        return answer;
    }
    Value guild() const { return server.world().guilds()[lord["userdata"]["gid"].text()]; }

    Server& server;
    Value lord;
};

void enter(Player& player, const char* field, const char* text) {
    player.fillIn(field, text);
    player.tap("确定");
    player.wait(0.3);
}

}  // namespace

TEST_CASE("who may not write to the whole guild keeps what he has written") {
    Player player;
    enterGuild(player, 1);
    player.tap("邮件");
    enter(player, "请输入内容", "今晚集合");
    player.tap("发送");
    CHECK(player.sees("才能给全体会员写信"));
    CHECK(player.sees("今晚集合"));
}

TEST_CASE("a guild is founded, and a new short name stands on its page at once") {
    Player player;
    Value lord = player.server().lastLord(), door = lord["homemap"]["22"];
    lord["userdata"].set("v_money3", 700);
    for (const bool open : {false, true}) {  // too early, no window stays
        door.set("is_open", open ? 1 : 0);
        pushScreen("UnionList");
        player.wait(0.5);
        player.tap("创建我的公会");
        CHECK((gqvLayerManager().findByName("UnionCreate") != nullptr) == open);
        if (open) continue;
        pushScreen("UnionCreate", Value{{"jump_type", 1}});
        player.tap("创 建");
        player.tap("加 入");  // it goes on here
        CHECK(player.sees("公会名称或简称"));
        player.tap("btn_close");
    }
    REQUIRE(player.waitFor("创建花费"));
    player.tap("创 建", 2);
    CHECK(player.sees("公会需要名称和简称"));
    CHECK(USER_DATA["gid"].num() == 0);
    player.wait(2);
    enter(player, "公会名称（", "晨星");
    enter(player, "公会缩写（", "CX");
    player.tap("创 建", 2);
    REQUIRE(player.waitFor("[CX]晨星"));

    player.tap("设 置");
    REQUIRE(player.waitFor("更改公会简称"));
    player.tap("更改公会简称");
    enter(player, "CX", "ZX");
    player.tap("更 改");
    player.tap("btn_close");
    CHECK(player.waitFor("[ZX]晨星"));

    Friend member(player);
    member.ask(serverApi::guild_join_guild, Value{{"gid", USER_DATA["gid"]}});
    CHECK(member.guild().present());
    player.wait(2);
    player.tap("设 置");
    REQUIRE(player.waitFor("解散公会"));
    player.tap("解散公会");
    REQUIRE(player.waitFor("确定要解散吗"));  // a slip costs nobody his guild
    player.tap("取 消");
    CHECK(USER_DATA["gid"].num() > 0);
    player.tap("解散公会");
    player.tap("解 散");
    player.wait(3);
    CHECK(gqvSceneManager().getCureSceneName() == "HomeScene");
    CHECK(member.lord["userdata"]["gid"].num() == 0);
}

TEST_CASE("who applies sees it; who joins stands in his guild") {
    Player player;
    openList(player);
    player.tap("申 请");
    CHECK(player.waitFor("已申请"));
    player.tap(kOpen);
    REQUIRE(player.waitFor("公会详情"));
    player.tap("加 入");
    CHECK(player.waitFor("入会审核"));
    CHECK(player.sees("[CY]炊烟"));
}

TEST_CASE("who is let in while he looks at the list of guilds stands in his guild") {
    Player player;
    openList(player);
    player.server().happen(
        player.server().lastLord(), [](Call& call) { return qv::enterGuild(call, guildOf(call, 2), 1), Value(); });
    CHECK(player.waitFor("入会审核"));
    CHECK(player.sees("[BJ]北境守望"));
}

TEST_CASE("an invitation leads from the letter into the guild; who is put out of it stands in his city") {
    Player player;
    Friend leader(player);
    leader.ask(serverApi::guild_create_guild, Value{{"name", "晨星"}, {"short_name", "CX"}});
    leader.ask(serverApi::guild_update_guild, Value{{"type", 8}, {"need_apply", 1}});
    const Value found = leader.ask(serverApi::guild_find_user, Value{{"name", "云中客"}})["data"]["list"].at(0);
    leader.ask(serverApi::guild_guild_invite_check, Value{{"uid", found["uid"]}});
    REQUIRE(player.waitFor("晨星寄来了邀请函"));
    pushScreen("EmailCtrl");
    REQUIRE(player.waitFor("加 入"));
    CHECK(player.sees("img晚风"));
    player.tap("加 入");
    player.tap("确 定");
    REQUIRE(player.waitFor("入会审核"));
    CHECK(player.sees("[CX]晨星"));
    leader.ask(serverApi::guild_send_mail, Value{{"type", 1}, {"title", "公会邮件"}, {"content", "今晚集合"}});
    CHECK(player.server().lastLord()["mail"].at(0).json().find("今晚集合") != std::string::npos);

    const Value actions = leader.ask(serverApi::guild_member_list)["data"]["btn"];
    leader.ask(actions["4"]["url"].text(), Value{{"to_uid", found["uid"]}, {"sure", 1}});
    player.wait(3);
    CHECK(gqvSceneManager().getCureSceneName() == "HomeScene");
}

TEST_CASE("only lords without a guild are proposed") {
    Player player;
    const Friend other(player);
    enterGuild(player, 5);
    player.tap("邀请");
    REQUIRE(player.waitFor("晚风"));
    player.tap("晚风");
    CHECK(player.waitFor("邀请函已经送出"));
    enter(player, "请点击输入", rivalsIn(player.server().world().guilds()["2"]).front().name.c_str());
    player.tap("查 找");
    CHECK(player.waitFor("这位领主已经有公会了"));
}

TEST_CASE("a lord who applies waits for the leader, and is sent goods from the list of members") {
    Player player;
    const Value guild = enterGuild(player, 5);
    Value(guild).merge({{"open", 0}, {"waiting", Value::list()}});
    Friend newcomer(player);
    const Value fickle = player.server().createLord("fickle", "阿木", 1, 101);
    player.server().happen(fickle, [](Call& call) {
        call.parm = Value{{"gid", 1}};
        return call.server.passOn(serverApi::guild_apply_guild, call);
    });
    newcomer.ask(serverApi::guild_apply_guild, Value{{"gid", 1}});
    CHECK(player.waitFor("img晚风申请加入公会"));
    player.wait(90);
    newcomer.ask(serverApi::randname);
    CHECK(newcomer.lord["userdata"]["gid"].num() == 0);
    player.tap("入会审核");
    REQUIRE(player.waitFor("[img]晚风"));
    player.server().happen(fickle, [](Call& call) { return qv::enterGuild(call, guildOf(call, 2), 1), Value(); });
    pressOn(player, findOnScreen(Stage::get(), "同 意", Reach::Touchable).at(0).middle);
    CHECK_FALSE(player.sees("阿木"));
    CHECK(fickle["userdata"]["gid"].is(2));  // he has chosen another guild meanwhile
    CHECK(newcomer.lord["userdata"]["gid"].is(0));
    player.tap("同 意");
    CHECK(player.waitFor("暂无申请记录"));
    CHECK(newcomer.lord["userdata"]["gid"].is(1));
    player.tap("btn_close");

    player.tap("成 员");
    REQUIRE(player.waitFor("会员"));
    player.tap("会长");
    player.tap("会员");
    player.tap("[img]晚风");
    player.tap("援 助");
    REQUIRE(player.waitFor("发送资源"));
    CHECK(player.sees("[img]晚风"));
    for (int i = 0; i < 3; ++i) player.tap("btn_jia.png", 2);
    newcomer.lord.set("field", Value::record());  // nothing grows meanwhile
    newcomer.lord["userdata"]["r_money5"].set("spd", 0);
    const double before = moneyOf(newcomer.lord, "5");
    player.tap("出 发");
    const Value marches = player.server().lastLord()["marches"];
    REQUIRE(marches.size() == 1);
    player.wait(marches[marches.keys().front()]["time"].num() - player.server().now() + 60);
    CHECK(newcomer.lord["mail"].at(0)["title"].text() == "云中客送来了物资");
    CHECK(moneyOf(newcomer.lord, "5") == before + 2);  // three without the tax
}

TEST_CASE("the guilds stay until a search has been answered") {
    Player player;
    pushScreen("UnionList");
    player.net().delays = [] { return 5.0; };
    player.tap("立即加入公会");
    player.net().delays = {};
    player.tap("查 找");
    CHECK(player.waitFor("请输入查找公会的名称"));
    enter(player, "请点击输入", "没有这样的公会");
    player.server().trouble(serverApi::guild_find_guild, refuse("稍后再试"));
    player.tap("查 找");
    CHECK_FALSE(player.sees(kOpen));
    player.wait(5);
    player.server().trouble(serverApi::guild_find_guild, refuse("稍后再试"));
    player.tap("查 找");
    CHECK(player.sees(kOpen));
    player.wait(3);
    player.tap("查 找");
    CHECK(player.sees("没有找到这个公会"));
    CHECK_FALSE(player.sees(kOpen));
}

TEST_CASE("a member's name has its colours, and nothing else that could be written there") {
    Player player;
    enterGuild(player, 1);
    const Value member{{"nickname", "[color=#FF0000]红衣[/color]客[img=90*90]home/checked.png[/img]"}, {"uid", 7}};
    const Value rank{{"title", "会长"}, {"num", 1}, {"list", Value::list({member})}};
    player.server().trouble(serverApi::guild_member_list, Value{{"ok", 1}, {"data", {{"list", Value::list({rank})}}}});
    player.tap("成 员");
    for (const char* place : {"in the list", "on his card"}) {
        CAPTURE(place);
        REQUIRE(player.waitFor("红衣"));
        CHECK(player.screen().find(" | 红衣 | 客[img=90*90]") != std::string::npos);
        player.tap("红衣");
    }
}

TEST_CASE("a leader lets one in, raises him, and changes what the guild says of itself") {
    Player player;
    Value guild = enterGuild(player, 5);
    while (guild["waiting"].size() > 1) guild["waiting"].eraseAt(0);
    const int number = guild["waiting"].at(0).integer();
    const std::string newcomer = rivalOf(number).name;

    player.tap("入会审核");
    REQUIRE(player.waitFor(newcomer));
    player.tap("同 意");
    CHECK(player.waitFor("暂无申请记录"));
    player.tap("btn_close");
    player.tap("成 员");
    REQUIRE(player.waitFor("公会成员"));
    player.tap("会长");
    player.tap("会员");
    player.drag({400, 200}, {400, -900});
    player.wait(2);
    REQUIRE(player.sees(newcomer));
    player.tap(newcomer);
    player.tap("升 阶");
    CHECK_FALSE(player.sees("升 阶"));
    CHECK(rankOfRival(guild, rivalOf(number)) == 2);
    player.tap("btn_close");

    player.tap("公会信息");
    REQUIRE(player.waitFor("内部口号"));
    player.tap("btn_sz_5");
    player.type("！[do=1]来[/do]");
    player.tap("确定");
    player.tap("btn_close");
    CHECK(guild["notice"].text().ends_with("！[do=1]来[/do]"));
    CHECK(guild["slogan"].text() == "每晚八点，城门口集合");

    player.tap("设 置");
    player.tap("更改等阶称号");
    const auto field = [] { return findOnScreen(Stage::get(), "最多6个字符", Reach::Visible).at(0).middle; };
    const Vec2 before = field();
    player.drag(before, before + Vec2{0, 300});
    CHECK(field().y > before.y);

    player.net().delays = [] { return 1.5; };
    player.tap("更 改");
    player.tap("最多6个字符");
    player.type("骑士");
    player.wait(3);
    player.tap("确定");  // it has outlasted the answer
    CHECK(player.sees("骑士"));
}

TEST_CASE("one touch sends what a leader types, and his last choice stands though the answers overtake each other") {
    Player player;
    const Value guild = enterGuild(player, 5);
    player.tap("设 置");
    const auto edit = [&player](const char* section, const char* field, const char* text, const char* send) {
        player.tap(section);
        player.wait(1);  // all of it is in view, also the last one's button
        const Vec2 button = findOnScreen(Stage::get(), send, Reach::Touchable).at(0).middle;
        player.tap(field);
        player.type(text);
        player.wait(1);
        player.tap(button);
        player.drag({600, 150}, {600, -150});
        player.wait(1);
        player.tap(section);
        player.wait(1);
    };
    edit("更改等阶称号", "最多6个字符", "骑士", "更 改");
    CHECK(guild["titles"].json().find("骑士") != std::string::npos);
    edit("更改内部口号", "btn_sz_5", "！速来", "编 辑");
    CHECK(guild["slogan"].text().ends_with("！速来"));

    player.tap("更改招募设置");
    const auto boxes = findOnScreen(Stage::get(), "shop_back", Reach::Touchable);
    REQUIRE(boxes.size() == 2);
    const auto marked = [] { return findOnScreen(Stage::get(), "home/checked", Reach::Visible).at(0).middle.x; };
    const float before = marked();
    double late = 2;
    player.net().delays = [&late] { return std::exchange(late, 0); };
    const int now = before > (boxes[0].middle.x + boxes[1].middle.x) / 2 ? 1 : 0;
    player.tap(boxes[1 - now].middle);
    player.tap(boxes[now].middle);
    player.wait(4);
    CHECK(marked() == before);
}

TEST_CASE("a slip puts nobody out of his guild") {
    Player player;
    const Value guild = enterGuild(player, 5);
    const std::vector<Rival> members = rivalsIn(guild);
    const Rival last = *std::ranges::find(members, 1, [&](const Rival& rival) { return rankOfRival(guild, rival); });
    player.tap("成 员");
    REQUIRE(player.waitFor("公会成员"));
    player.tap("会长");
    player.tap("会员");
    REQUIRE(player.waitFor(last.name));
    player.tap(last.name);
    for (const char* answer : {"取消", "确定"}) {
        CHECK(isIn(guild, last.number));
        REQUIRE(player.waitFor("踢 出"));
        player.tap("踢 出");
        REQUIRE(player.waitFor("确定要把" + last.name + "请出公会吗"));
        player.net().latency = 1;
        player.tap(answer);
    }
    for (int i = 0; i < 2; ++i) player.tap("btn_close");  // question and card, before the answer
    player.wait(2);
    CHECK_FALSE(isIn(guild, last.number));
    CHECK_FALSE(player.sees(last.name));
}

TEST_CASE("gifts make a science grow, and honour and the guild's credit fill and empty the shop") {
    Player player;
    enterGuild(player, 5).set("exp", 2 * kGuildStep - 1);
    player.tap("home_button_15");
    REQUIRE(player.waitFor("公会科技"));
    player.tap("btn_y_1", 1);
    CHECK(player.waitFor("19/20"));
    CHECK(USER_DATA["v_money50"].num() == 5);
    CHECK(player.sees("宝箱Lv3"));
    player.tap("star_2");
    CHECK(player.waitFor("本周优先：公会农法"));
    player.tap("公会石作");
    player.net().latency = 1;
    player.tap("人 族");
    gqvHttpRequestManager().takePush(Value{{"userdata", {{"guild_news", -1}}}});  // others give, too
    player.wait(3);
    CHECK(player.sees("人族全军攻击"));
    player.tap("人 族");
    player.tap("其 他");
    player.wait(3);
    CHECK(player.sees("军医轮值"));
    CHECK_FALSE(player.sees("同袍之剑"));
    player.tap("btn_close");

    player.tap("home_button_16");
    player.wait(2);
    CHECK(player.sees("我的荣誉"));
    player.tap("购买记录");
    player.wait(2);
    CHECK(player.sees("使用公会荣誉购买了"));
    player.tap("btn_close");
    player.tap("购买记录");
    player.tap("兑 换");  // before the answer
    player.wait(2);
    CHECK_FALSE(player.sees("使用公会荣誉购买了"));
    player.tap("商 店");
    player.wait(2);

    player.tap("加速5分钟");
    REQUIRE(player.waitFor("购买数量"));
    player.tap("购 买");
    REQUIRE(player.waitFor("捐 献"));  // he has too little honour
    player.tap("捐 献");
    REQUIRE(player.waitFor("公会科技"));
    player.tap("btn_close");
    CHECK_FALSE(player.sees("我的荣誉"));  // as it was before
    player.tap("home_button_16");
    REQUIRE(player.waitFor("加速5分钟"));
    player.server().lastLord()["userdata"].set("v_money50", 100);
    player.tap("加速5分钟");
    player.wait(3);
    player.tap("购 买");
    player.wait(3);
    CHECK(USER_DATA["v_money50"].num() == 60);
}

TEST_CASE("leading members fill the guild's shop, and see what there is to spend") {
    Player player;
    Value guild = enterGuild(player, 1);
    guild.set("credit", 1880);
    const auto exchange = [&player] {
        player.tap("home_button_16");
        player.tap("兑 换");
        player.tap("加速5分钟");
        player.wait(1);
    };
    exchange();
    player.tap("兑 换");
    CHECK(player.waitFor("需要副会长以上会员"));
    player.tap("btn_close");
    player.tap("btn_close");
    guild["members"].set(player.server().lastLord()["userdata"]["uid"].text(), 4);
    exchange();
    REQUIRE(player.sees("购买数量"));
    CHECK(USER_DATA["v_money51"].num() == 1880);
}

TEST_CASE("the guild's box is opened when its time is over, and hurried by what the lord has") {
    Player player;
    enterGuild(player, 1);
    player.tap("宝箱Lv");
    REQUIRE(player.waitFor("礼包记录"));
    player.wait(1.5);
    CHECK(player.sees("03:59"));
    player.server().happen(player.server().lastLord(), [](Call& call) {
        addItems(call.lord, 9503, 9);
        return Value();
    });
    player.tap("加 速");
    REQUIRE(player.waitFor("加速礼包"));
    player.tap("使 用");
    CHECK(player.sees("03:58"));
    player.tap("使 用");
    CHECK(player.sees("03:57"));
    player.tap("btn_close");
    player.tap("btn_close");
    Value lord = player.server().lastLord();
    lord.set("guild_box", player.server().now() + 3);
    player.tap("宝箱Lv");
    player.wait(6);
    CHECK(player.sees("云中客"));
    CHECK(player.sees("03:59"));
}

TEST_CASE("the guardian whose emblem was tapped last is woken") {
    Player player;
    Value guild = enterGuild(player, 5);
    guild.set("credit", 5000);
    player.net().latency = 1;
    player.tap("mg_c1");
    player.tap("mg_c3");  // before the answer
    player.wait(3);
    player.tap("唤 醒");
    player.wait(2);
    CHECK(guild["guardians"]["3"].num() == 1);
    CHECK_FALSE(player.sees("唤 醒"));
}

TEST_CASE("a guild that has gathered enough calls its beast onto the map") {
    Player player;
    Value guild = enterGuild(player, 5);
    guild.set("offered", 90);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord.set("knows_world", 1);
        addItems(call.lord, 9610, 1);
        return Value();
    });
    player.tap("home_button_13");
    REQUIRE(player.waitFor("90/100"));
    player.tap("献 上");
    REQUIRE(player.waitFor("前往召唤"));
    player.tap("前往召唤");
    REQUIRE(player.waitFor("生命值"));
    player.net().latency = 1;
    player.tap("召 唤");
    player.tap("熔岩巨龙");  // before the answer
    player.wait(5);
    REQUIRE(player.sees("生命值"));
    player.net().latency = 0.05;
    player.tap("召 唤");
    REQUIRE(player.waitFor("召唤", 15));
    CHECK(gqvSceneManager().getCureSceneName() == "WorldScene");
    CHECK(guild["offered"].num() == 100);  // not lost if he turns back
    CHECK_FALSE(player.sees("home_btn_5"));
    for (int tries = 0; tries < 12 && guild["offered"].num() > 0; ++tries) {
        player.drag({839, 290}, {tries % 2 ? 700.0f : 640.0f, 360});
        player.tap("召唤");
    }
    CHECK(guild["offered"].num() == 0);
    player.wait(1);
    CHECK(player.sees("home_btn_5"));  // all buttons are back

    int place = 0;
    for (const std::string& land : player.server().world().lands().keys())
        if (player.server().world().lands()[land]["boss"].present()) place = std::stoi(land);
    for (const double share : {0.3, 0.8})
        player.server().happen(
            player.server().lastLord(), [&](Call& call) { return hurtBoss(call, place, share), Value(); });
    const Value lord = player.server().lastLord();
    CHECK_FALSE(player.server().world().lands()[std::to_string(place)].present());
    CHECK(lord["mail"].at(0)["title"].text() == "讨伐奖励");
    CHECK(lord["mail"].at(0)["award"].size() > 0);

    Friend other(player);  // calls the next one, and everybody sees it come
    other.ask(serverApi::guild_join_guild, Value{{"gid", 1}});
    guild["members"].set(other.lord["userdata"]["uid"].text(), 4);
    guild.merge({{"offered", 100}, {"boss_rests", 0}});
    other.ask(serverApi::guildboss_call, Value{{"card_id", 6005}, {"id", place}});
    CHECK(player.waitFor("熔岩巨龙"));
    const std::string told = other.ask(serverApi::guild_guild_boss_info)["data"]["info_1"].text();
    CHECK(told.starts_with("熔岩巨龙就在世界地图的"));
}

TEST_CASE("who lacks what his guild's beast is woken with buys it, and sees that he has it") {
    Player player;
    enterGuild(player, 1);
    addItems(player.server().lastLord(), 9610, -itemsOf(player.server().lastLord(), 9610));
    player.tap("home_button_13");
    player.tap("献 上");
    player.tap("去购买");
    player.tap("刷新卷轴");
    player.tap("购 买");
    player.tap(Vec2{20, 20});  // past the award
    for (int windows = 0; windows < 2; ++windows) player.tap("btn_close");
    CHECK(player.sees("你有1张刷新卷轴"));
}

TEST_CASE("an open page of the guild follows what others give") {
    Player player;
    enterGuild(player, 1);
    const Value friendly = addMate(player.server(), 5);
    player.tap("home_button_15");
    REQUIRE(player.waitFor("本周优先"));
    const auto asks = [&](std::string_view path, const Value& parm) {
        player.server().happen(friendly, [&](Call& there) {
            there.parm = parm;
            return there.server.passOn(path, there);
        });
        player.wait(1);
    };
    asks(serverApi::guild_do_mark_guild_scince, Value{{"sid", 2}});
    CHECK_FALSE(player.sees("本周优先：随意"));
    addMoney(friendly, moneySys::kGold, 10000);
    REQUIRE(player.sees("0/60"));
    asks(serverApi::guild_do_guild_science_upgrade, Value{{"sid", 1}});
    CHECK(player.sees("5/60"));
    player.tap("公会石作");
    player.net().delays = [] { return 1.0; };
    player.tap("其 他");
    player.net().delays = {};
    asks(serverApi::guild_do_mark_guild_scince, Value{{"sid", 1}});
    player.wait(1);
    CHECK(player.sees("当前等级"));  // of the only science there
}

TEST_CASE("who joins a rally stands in its list at once, also before the eyes of others") {
    Player player;
    Value guild = enterGuild(player, 1);
    player.server().happen(
        player.server().lastLord(), [](Call& call) { return call.lord.set("knows_world", 1), Value(); });
    player.tap("home_button_14");
    for (int i = 0; i < 20 && !player.sees("号召会友集结"); ++i) player.wait(30);
    REQUIRE(player.sees("号召会友集结"));
    player.tap("btn_nextpage");
    REQUIRE(player.waitFor("集结详情"));
    const Value rally = guild["rallies"][guild["rallies"].keys().front()];

    const Value friendly = addMate(player.server());
    player.server().happen(friendly, [&](Call& call) {
        const Value hero = addHero(call, heroKinds(false).front());
        sendMarch(call, kHunting, rally["place"].integer(), {Band{hero, {}}});
        joinRally(call, rally["number"]);
        return Value();
    });
    CHECK(player.waitFor("5/6"));  // without opening anything anew

    player.tap("加 入");
    REQUIRE(player.waitFor("快速选择"));
    player.tap("快速选择");
    player.tap("集 结");
    CHECK(player.waitFor("6/6"));
    CHECK(player.sees("集结详情"));
    CHECK(ridersOf(player.server().callOf(friendly), rally["number"]).size() == 2);

    const Value marches = player.server().lastLord()["marches"];
    REQUIRE(marches.size() == 1);
    const Value march = marches[marches.keys().front()];
    CHECK(march["status"].is(kWaiting));
    for (int i = 0; i < 10 && march["status"].is(kWaiting); ++i) player.wait(60);
    CHECK(player.waitFor("这次集结已经结束", 600));
    CHECK(march["friends"].num() > 0);  // who has joined goes with the others, and fights beside them
}

TEST_CASE("the time until somebody arrives at a rally runs on when his row is touched") {
    Player player;
    const Value place{{"no", 1},     {"name", "晚风"},          {"queue_id", 7},
                      {"status", 1}, {"status_show", "行军中"}, {"use_time", 600}};
    player.server().trouble(
        serverApi::world_war_mass_list, Value{{"ok", 1}, {"data", {{"list", Value::list({place})}}}});
    pushScreen("UnionWarDetail", Value{{"queue_id", 3}});
    REQUIRE(player.waitFor("10:00"));
    player.wait(125);
    player.server().trouble(serverApi::world_war_mass_member_info, Value{{"ok", 1}, {"data", Value::record()}});
    player.tap("晚风");
    CHECK(player.sees("07:5"));
}

TEST_CASE("who writes to a leader finishes his letter before he stands in the guild that lets him in") {
    Player player;
    openList(player);
    player.tap("北境守望");
    REQUIRE(player.waitFor("公会详情"));
    player.tap("联系会长");
    player.fillIn("请输入内容", "我会守夜");
    player.tap("确定");
    player.server().happen(
        player.server().lastLord(), [](Call& call) { return qv::enterGuild(call, guildOf(call, 2), 1), Value(); });
    player.wait(3);
    REQUIRE(player.sees("我会守夜"));
    player.tap("发送");
    player.tap("btn_close");
    CHECK(player.waitFor("入会审核"));
}
